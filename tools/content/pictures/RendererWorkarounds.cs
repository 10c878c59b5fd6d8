using System.Globalization;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>Works around faults of the renderer, which shows some things wrongly and draws others slowly.</summary>
static class RendererWorkarounds
{
    static readonly HashSet<string> shapes = ["path", "rect", "circle", "ellipse", "line", "polyline", "polygon"];

    /// <summary>Changes what the renderer would draw wrongly or slowly.</summary>
    public static void Apply(XElement root)
    {
        // Transparent shapes can be drawn faster if they have only a fill or only a stroke. If a group has a stroke, its shapes may get
        // that stroke too. Then we can't tell which shapes have one, so none is changed.
        bool groupsHaveStrokes = root.Descendants().Any(e => e.Attribute("stroke") != null && !shapes.Contains(e.Name.LocalName));
        foreach (var element in root.Descendants())
        {
            if (element.Name.LocalName == "feColorMatrix") CorrectColourMatrix(element);
            else if (shapes.Contains(element.Name.LocalName) && !groupsHaveStrokes) SpeedUpOpacity(element);
        }
    }

    /// <summary>
    /// Divides the fifth column of a colour matrix by 255, because the renderer multiplies it by that. Without this, pictures of the
    /// evening and the night would get white edges.
    /// </summary>
    static void CorrectColourMatrix(XElement matrix)
    {
        var type = matrix.Attribute("type");
        if (type != null && type.Value != "matrix") return;
        var values = matrix.Attribute("values");
        if (values == null) return;
        double[] numbers = Drawings.ParseNumbers(values.Value);
        for (int i = 4; i < numbers.Length; i += 5) numbers[i] /= 255;
        values.Value = string.Join(' ', numbers.Select(Format));
    }

    /// <summary>
    /// PERF: for a shape with <c>opacity</c>, the renderer mixes a layer as large as the whole picture. If the shape has only a fill or
    /// only a stroke, <c>fill-opacity</c> or <c>stroke-opacity</c> looks the same and is much faster.
    /// </summary>
    static void SpeedUpOpacity(XElement shape)
    {
        var opacity = shape.Attribute("opacity");
        if (opacity == null) return;
        // The new attribute would be applied before a filter, not after it, which looks different. And a style would override it.
        if (shape.Attribute("filter") != null || shape.Attribute("style") != null) return;
        string fill = shape.Attribute("fill")?.Value ?? "black";  // the default in SVG
        string stroke = shape.Attribute("stroke")?.Value ?? "none";  // the default in SVG
        bool hasFill = fill != "none";
        bool hasStroke = stroke != "none";
        if (hasFill == hasStroke) return;
        string newAttribute = hasFill ? "fill-opacity" : "stroke-opacity";
        double[] before = Drawings.ParseNumbers(shape.Attribute(newAttribute)?.Value);
        double factor = before.Length == 1 ? before[0] : 1;
        shape.SetAttributeValue(newAttribute, Format(factor * Drawings.ParseNumbers(opacity.Value)[0]));
        opacity.Remove();
    }

    static string Format(double number) => number.ToString("0.#########", CultureInfo.InvariantCulture);
}
