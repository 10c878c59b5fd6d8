namespace Wemble.LocalServices;

/// <summary>How long the words of a team may be.</summary>
static class TeamWords
{
    const int ShortestName = 3, LongestName = 20;

    public static string Cut(string text, int most)
    {
        string clean = PlayersWords.Clean(text);
        if (clean.Length <= most) return clean;
        bool wouldSplitLetter = char.IsHighSurrogate(clean[most - 1]);
        return clean[..(wouldSplitLetter ? most - 1 : most)].TrimEnd();
    }

    /// <summary>Refuses a longer text.</summary>
    public static string Within(string text, int most)
    {
        string clean = PlayersWords.Clean(text);
        return clean.Length <= most ? clean : throw TeaHouse.No(400, "TooLong");
    }

    public static string TeamName(string? text)
    {
        string name = text?.Trim() ?? "";
        bool isValid = name.Length is >= ShortestName and <= LongestName
            && name.All(letter => letter == ' ' || char.IsLetterOrDigit(letter));
        return isValid ? name : throw TeaHouse.No(400, "BadName");
    }
}
