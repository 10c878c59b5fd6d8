using System.Text;

namespace Wemble.LocalServices;

/// <summary>What players write for others to read.</summary>
static class TeamWords
{
    const int ShortestName = 3, LongestName = 20;
    const char HalfSpace = '\u200C';

    /// <summary>One trimmed line, without what steers a display or marks a resident.</summary>
    public static string Clean(string text)
    {
        var clean = new StringBuilder();
        foreach (var letter in Residents.WithoutMark(text).EnumerateRunes())
            if (letter.Value is '\n' or '\t' or 0x2028 or 0x2029) clean.Append(' ');
            else if (!Rune.IsControl(letter) && letter.Value is not (0x061C or 0x200E or 0x200F or >= 0x202A and <= 0x202E or >= 0x2066 and <= 0x2069)) clean.Append(letter.ToString());
        return clean.ToString().Trim();
    }

    public static string Cut(string text, int most)
    {
        string clean = Clean(text);
        return clean.Length <= most ? clean : clean[..(char.IsHighSurrogate(clean[most - 1]) ? most - 1 : most)].TrimEnd();
    }

    public static string Within(string text, int most) => Clean(text) is var clean && clean.Length <= most ? clean : throw TeaHouse.No(400, "TooLong");

    public static string TeamName(string? text) =>
        text?.Trim() is { Length: >= ShortestName and <= LongestName } name && name.All(letter => letter == ' ' || char.IsLetterOrDigit(letter))
            ? name : throw TeaHouse.No(400, "BadName");

    /// <summary>The same for names that read the same, whatever keyboard they were typed on.</summary>
    public static string Folded(string text) => string.Concat(text.Where(letter => !char.IsWhiteSpace(letter) && letter != HalfSpace).Select(letter => letter switch
    {
        'ي' or 'ى' => 'ی',
        'ك' => 'ک',
        _ => char.IsDigit(letter) ? (char)('0' + char.GetNumericValue(letter)) : char.ToLowerInvariant(letter),
    }));
}
