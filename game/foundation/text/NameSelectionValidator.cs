namespace Wemble.Foundation;

/// <summary>Which names a team may have: it is found by typing them.</summary>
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
