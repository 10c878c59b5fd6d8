using System.Globalization;
using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Reads and writes numbers as they stand in content files.</summary>
static class Numbers
{
    const double Max = 1e7;

    /// <summary>Refuses exponents, NaN, infinity, and numbers so large that they must be mistakes.</summary>
    public static bool TryParse(string text, out double number)
    {
        const NumberStyles style = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
        return double.TryParse(text, style, CultureInfo.InvariantCulture, out number) && Math.Abs(number) < Max;
    }

    public static string Format(double number) => number.ToString("0.###", CultureInfo.InvariantCulture);

    /// <summary>Reads numbers with commas between them.</summary>
    /// <returns>Null if one of them isn't a number.</returns>
    public static float[]? ParseList(string text)
    {
        var numbers = text.Split(',').Select(word => TryParse(word, out double number) ? (float)number : float.NaN).ToArray();
        return numbers.Any(float.IsNaN) ? null : numbers;
    }

    /// <summary>Reads two numbers with a comma or a space between them.</summary>
    /// <returns>Null if the text is anything else.</returns>
    public static Vector2? ParsePoint(string? text)
    {
        if (text?.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries) is not [var first, var second]) return null;
        if (!TryParse(first, out double x) || !TryParse(second, out double y)) return null;
        return new((float)x, (float)y);
    }
}
