using System.Globalization;
using System.Text.RegularExpressions;

namespace Tavrin.Base.Utility.Extensions;

public static partial class StringExtension
{
    public static int ToInt(this string? text, int otherwise = 0) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.CurrentCulture, out int number) ? number : otherwise;

    public static float ToFloat(this string? text, float otherwise = 0) =>
        float.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out float number) ? number : otherwise;

    /// <summary>ForbiddenActionError becomes "Forbidden Action Error": names from the server, for people to read.</summary>
    public static string ToSplitCamelCase(this string text) => WordEnd().Replace(LastCapital().Replace(text, "$1 $2"), "$1 $2").FirstCharToUpper();

    public static string FirstCharToUpper(this string? text) => string.IsNullOrEmpty(text) ? "" : char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..];

    [GeneratedRegex(@"(\P{Ll})(\P{Ll}\p{Ll})")]
    private static partial Regex LastCapital();

    [GeneratedRegex(@"(\p{Ll})(\P{Ll})")]
    private static partial Regex WordEnd();
}
