using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>Numbers as content files write them.</summary>
static class Numbers
{
    const double Most = 1e7;

    /// <summary>No exponents, and nothing that is no amount of anything.</summary>
    public static bool Read(string text, out double number) =>
        double.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out number) && Math.Abs(number) < Most;

    public static string Say(double number) => number.ToString("0.###", CultureInfo.InvariantCulture);

    /// <summary>Reads numbers with commas between them. Null if one of them isn't a number.</summary>
    public static float[]? List(string text)
    {
        var numbers = text.Split(',').Select(one => Read(one, out double number) ? (float)number : float.NaN).ToArray();
        return numbers.Any(float.IsNaN) ? null : numbers;
    }

    /// <summary>Two numbers with a comma, or in an SVG file with a space, between them.</summary>
    public static System.Numerics.Vector2? Point(string? text) =>
        text?.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries) is [var x, var y] && Read(x, out double a) && Read(y, out double b) ? new((float)a, (float)b) : null;
}
