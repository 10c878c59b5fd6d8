using System.Globalization;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>What players write for others to read.</summary>
static class PlayersWords
{
    const int HalfSpace = 0x200C, Joiner = 0x200D;

    /// <summary>One trimmed line that neither steers a display nor poses as a resident's.</summary>
    public static string Clean(string text)
    {
        var clean = new StringBuilder();
        foreach (var letter in text.EnumerateRunes())
            if (letter.Value is '\n' or '\t' or 0x2028 or 0x2029) clean.Append(' ');
            else if (IsSeen(letter)) clean.Append(letter.ToString());
        return clean.ToString().Trim();
    }

    /// <summary>Persian needs the half space, and emoji the joiner.</summary>
    static bool IsSeen(Rune letter) => letter.Value is HalfSpace or Joiner
        || letter.Value != Residents.Mark && Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format);
}
