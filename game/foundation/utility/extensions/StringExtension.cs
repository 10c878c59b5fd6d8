using System.Globalization;
using System.Text.RegularExpressions;

namespace Tavrin.Base.Utility.Extensions;

public static partial class StringExtension
{
    public static int ToInt(this string? text, int defaultValue = 0) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.CurrentCulture, out int number) ? number : defaultValue;

    public static float ToFloat(this string? text, float defaultValue = 0)
    {
        const NumberStyles style = NumberStyles.Float | NumberStyles.AllowThousands;
        return float.TryParse(text, style, CultureInfo.CurrentCulture, out float number) ? number : defaultValue;
    }

    /// <summary>Separates the words of a camel-case name: "ForbiddenActionError" becomes "Forbidden Action Error".</summary>
    public static string ToSplitCamelCase(this string text)
    {
        string withSplitAcronyms = AcronymEnd().Replace(text, "$1 $2");
        return WordEnd().Replace(withSplitAcronyms, "$1 $2").FirstCharToUpper();
    }

    public static string FirstCharToUpper(this string? text) =>
        string.IsNullOrEmpty(text) ? "" : char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..];

    /// <summary>The end of several capitals before the next word, such as "P" and "Re" in "HTTPRequest".</summary>
    [GeneratedRegex(@"(\P{Ll})(\P{Ll}\p{Ll})")]
    private static partial Regex AcronymEnd();

    /// <summary>A small letter before a capital, such as "n" and "A" in "ForbiddenAction".</summary>
    [GeneratedRegex(@"(\p{Ll})(\P{Ll})")]
    private static partial Regex WordEnd();
}
