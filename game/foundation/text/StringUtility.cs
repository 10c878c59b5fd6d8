using System.Globalization;

namespace Wemble.Foundation;

public static class StringUtility
{
    /// <summary>Also takes away marks above and below letters, Persian vowel marks among them.</summary>
    public static string RemoveEmojis(string? text) => string.Concat((text ?? "").Where(c => char.GetUnicodeCategory(c) is not
        (UnicodeCategory.NonSpacingMark or UnicodeCategory.Surrogate or UnicodeCategory.ModifierSymbol or UnicodeCategory.OtherSymbol)));
}
