using System.Globalization;

namespace Wemble.Foundation;

public static class StringUtility
{
    /// <summary>Removes emojis, and also marks above and below letters, such as Persian vowel marks.</summary>
    public static string RemoveEmojis(string? text) => string.Concat((text ?? "").Where(c => char.GetUnicodeCategory(c) is not
        (UnicodeCategory.NonSpacingMark or UnicodeCategory.Surrogate or UnicodeCategory.ModifierSymbol or UnicodeCategory.OtherSymbol)));
}
