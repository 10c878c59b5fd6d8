namespace Wemble.Foundation;

/// <summary>
/// Checks the names of new teams. Only letters, digits and spaces are allowed, because players find a team by typing its name.
/// </summary>
public static class NameSelectionValidator
{
    public const int DefaultMinimumValidLength = 3;

    public static bool IsSelectedNameValid(string? name, int minimumValidLength = DefaultMinimumValidLength)
    {
        if (name == null) return false;
        string clean = name.Trim().CleanFromCode().CleanForPersian();
        return clean.HasContent(minimumValidLength) && clean.IsLetterOrDigit();
    }
}
