namespace Wemble.LocalServices;

/// <summary>Removes invisible characters from the texts that players write in teams, and checks or shortens these texts.</summary>
static class TeamWords
{
    const int MinNameLength = 3, MaxNameLength = 20;

    public static string CleanAndShorten(string text, int maxLength)
    {
        string clean = PlayersWords.Clean(text);
        if (clean.Length <= maxLength) return clean;
        // Some letters, such as emojis, consist of two characters.
        bool wouldSplitLetter = char.IsHighSurrogate(clean[maxLength - 1]);
        return clean[..(wouldSplitLetter ? maxLength - 1 : maxLength)].TrimEnd();
    }

    /// <summary>Refuses a text that is too long.</summary>
    public static string CleanAndCheckLength(string text, int maxLength)
    {
        string clean = PlayersWords.Clean(text);
        return clean.Length <= maxLength ? clean : throw TeamContext.NewRefusal(400, "TooLong");
    }

    public static string CheckTeamName(string? text)
    {
        string name = text?.Trim() ?? "";
        bool isValid = name.Length is >= MinNameLength and <= MaxNameLength
            && name.All(letter => letter == ' ' || char.IsLetterOrDigit(letter));
        return isValid ? name : throw TeamContext.NewRefusal(400, "BadName");
    }
}
