namespace Wemble.LocalServices;

/// <summary>How long the words of a team may be.</summary>
static class TeamWords
{
    const int ShortestName = 3, LongestName = 20;

    public static string Cut(string text, int most)
    {
        string clean = PlayersWords.Clean(text);
        return clean.Length <= most ? clean : clean[..(char.IsHighSurrogate(clean[most - 1]) ? most - 1 : most)].TrimEnd();
    }

    public static string Within(string text, int most) => PlayersWords.Clean(text) is var clean && clean.Length <= most ? clean : throw TeaHouse.No(400, "TooLong");

    public static string TeamName(string? text) =>
        text?.Trim() is { Length: >= ShortestName and <= LongestName } name && name.All(letter => letter == ' ' || char.IsLetterOrDigit(letter))
            ? name : throw TeaHouse.No(400, "BadName");
}
