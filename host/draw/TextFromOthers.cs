using System.Globalization;
using System.Text;

namespace Wemble.Host;

/// <summary>Words that others wrote: names, chat, what a server says.</summary>
public static class TextFromOthers
{
    // More marks than these pile up beyond the line. More letters than these fit on no screen.
    const int MostMarks = 3, MostLetters = 4000;

    /// <summary>Without what turns the direction of reading or steers a terminal. Joiners stay: Persian and emoji need them.</summary>
    public static string Clean(string text, bool keepsLines = false)
    {
        var clean = new StringBuilder();
        int marks = 0;
        foreach (var letter in text.EnumerateRunes())
        {
            if (clean.Length >= MostLetters) break;
            if (letter.Value is '\n' or '\t' or 0x2028 or 0x2029) clean.Append(keepsLines && letter.Value != '\t' ? '\n' : ' ');
            else if (!Rune.IsControl(letter) && !TurnsDirection(letter))
            {
                marks = Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
                if (marks <= MostMarks) clean.Append(letter.ToString());
            }
        }
        return clean.ToString();
    }

    static bool TurnsDirection(Rune letter) => letter.Value is 0x061C or 0x200E or 0x200F or >= 0x202A and <= 0x202E or >= 0x2066 and <= 0x2069;
}
