using System.Globalization;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>Cleans texts that players write and other players read, such as names and chat messages.</summary>
static class PlayersWords
{
    const int ZeroWidthNonJoiner = 0x200C, ZeroWidthJoiner = 0x200D;

    /// <summary>
    /// Makes the text a single line, and removes invisible characters. One of them marks the texts of the server's own computer players
    /// ("residents"), so a real player can't pretend to be one.
    /// </summary>
    public static string Clean(string text)
    {
        var clean = new StringBuilder();
        foreach (var letter in text.EnumerateRunes())
        {
            bool isLineBreakOrTab = letter.Value is '\n' or '\t' or 0x2028 or 0x2029;
            if (isLineBreakOrTab) clean.Append(' ');
            else if (IsAllowed(letter)) clean.Append(letter.ToString());
        }
        return clean.ToString().Trim();
    }

    static bool IsAllowed(Rune letter)
    {
        // Persian words need the non-joiner, and some emoji the joiner.
        if (letter.Value is ZeroWidthNonJoiner or ZeroWidthJoiner) return true;
        if (letter.Value == Residents.Mark) return false;
        return Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format);
    }
}
