using System.Globalization;
using System.Text;

namespace Wemble.Host;

/// <summary>Cleans texts that were written by other players or servers, such as names and chat messages.</summary>
public static class TextFromOthers
{
    /// <summary>How many accents a letter may have. More of them would cover the lines above and below.</summary>
    const int MaxAccents = 3;

    /// <summary>Longer texts fit on no screen.</summary>
    const int MaxLength = 4000;

    /// <summary>
    /// Removes control characters, marks that change the reading direction, and piles of accents, which would cover other lines. Joiners
    /// stay, because Persian words and emoji need them.
    /// </summary>
    /// <param name="keepsLines">Whether line breaks stay. Otherwise they become spaces.</param>
    public static string Clean(string text, bool keepsLines = false)
    {
        var clean = new StringBuilder();
        int accents = 0;
        foreach (var character in text.EnumerateRunes())
        {
            if (clean.Length >= MaxLength) break;
            if (character.Value == '\t')
            {
                clean.Append(' ');
                continue;
            }
            if (IsLineBreak(character))
            {
                clean.Append(keepsLines ? '\n' : ' ');
                continue;
            }
            if (Rune.IsControl(character) || ChangesDirection(character)) continue;
            accents = IsAccent(character) ? accents + 1 : 0;
            if (accents <= MaxAccents) clean.Append(character.ToString());
        }
        return clean.ToString();
    }

    static bool IsLineBreak(Rune character) => character.Value is '\n' or 0x2028 or 0x2029;

    static bool IsAccent(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    static bool ChangesDirection(Rune character) =>
        character.Value is 0x061C or 0x200E or 0x200F or >= 0x202A and <= 0x202E or >= 0x2066 and <= 0x2069;
}
