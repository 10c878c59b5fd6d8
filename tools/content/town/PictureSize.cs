using System.Globalization;
using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>How large a drawing of the town is and where it stands, from its first line.</summary>
readonly partial record struct PictureSize(double Width, double Height, double AnchorX, double AnchorY)
{
    [GeneratedRegex(@"viewBox=""0 0 ([\d.]+) ([\d.]+)"" data-anchor=""([\d.]+) ([\d.]+)""")] private static partial Regex FirstLine();

    public static PictureSize Read(string svg)
    {
        var groups = FirstLine().Match(svg).Groups;
        double Number(int i) => double.Parse(groups[i].Value, CultureInfo.InvariantCulture);
        return groups[0].Success ? new(Number(1), Number(2), Number(3), Number(4)) : default;
    }
}
