using System.Globalization;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>Says the same in other words where the renderer is wrong or slow.</summary>
static class RendererMends
{
    static readonly HashSet<string> shapes = ["path", "rect", "circle", "ellipse", "line", "polyline", "polygon"];

    public static void Apply(XElement root)
    {
        bool strokesAreInherited = root.Descendants().Any(e => e.Attribute("stroke") != null && !shapes.Contains(e.Name.LocalName));
        foreach (var element in root.Descendants())
        {
            if (element.Name.LocalName == "feColorMatrix") MendColourMatrix(element);
            else if (shapes.Contains(element.Name.LocalName) && !strokesAreInherited) SpareLayer(element);
        }
    }

    /// <summary>The renderer takes the fifth column 255 times too strong: evening and night would get white rims.</summary>
    static void MendColourMatrix(XElement matrix)
    {
        if (matrix.Attribute("type") is { Value: not "matrix" } || matrix.Attribute("values") is not { } values) return;
        double[] numbers = Drawings.Numbers(values.Value);
        for (int i = 4; i < numbers.Length; i += 5) numbers[i] /= 255;
        values.Value = string.Join(' ', numbers.Select(Text));
    }

    /// <summary>
    /// PERF: opacity makes the renderer mix a layer as large as the whole picture; for a single colour, the colour's own opacity looks the same.
    /// </summary>
    static void SpareLayer(XElement shape)
    {
        if (shape.Attribute("opacity") is not { } opacity || shape.Attribute("filter") != null || shape.Attribute("style") != null) return;
        bool isFilled = shape.Attribute("fill")?.Value != "none", isStroked = shape.Attribute("stroke") is { Value: not "none" };
        if (isFilled == isStroked) return;
        string own = isFilled ? "fill-opacity" : "stroke-opacity";
        double before = Drawings.Numbers(shape.Attribute(own)?.Value) is [var value] ? value : 1;
        shape.SetAttributeValue(own, Text(before * Drawings.Numbers(opacity.Value)[0]));
        opacity.Remove();
    }

    static string Text(double number) => number.ToString("0.#########", CultureInfo.InvariantCulture);
}
