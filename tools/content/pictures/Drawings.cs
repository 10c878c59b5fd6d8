using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Puts whole drawings together: other pictures in their places, swatches applied, and the renderer's weak points worked around.
/// </summary>
sealed partial class Drawings
{
    static readonly XNamespace svg = "http://www.w3.org/2000/svg";
    static readonly XName oldHref = XNamespace.Get("http://www.w3.org/1999/xlink") + "href";

    readonly record struct Source(string File, string Text);

    readonly BuildContext context;
    readonly Swatches swatches;
    readonly Dictionary<string, Source> byName = [];

    public Drawings(BuildContext context)
    {
        this.context = context;
        swatches = Swatches.Of(context);
        foreach (string file in (string[])[.. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.svg")])
            byName.TryAdd(Path.GetFileNameWithoutExtension(file), new(file, context.Read(file)));
    }

    /// <summary>Everything that decides how a drawing looks; null after a mistake.</summary>
    public List<string>? MadeOf(PictureJob job)
    {
        var parts = new List<string> { job.Swatch, job.Part };
        var seen = new HashSet<string>();
        return Collect(new(job.File, job.Svg), job.Swatch, parts, seen, [job.Name]) ? parts : null;
    }

    bool Collect(Source source, string swatch, List<string> parts, HashSet<string> seen, string[] inside)
    {
        bool sound = true;
        parts.Add(swatches.Apply(source.Text, swatch));
        foreach (Match match in Reference().Matches(source.Text))
        {
            string name = match.Groups[1].Value;
            if (inside.Contains(name))
            {
                AddMistake(source, match.Index, $"the picture '{name}' places itself, by way of {string.Join(" > ", inside)}");
                return false;
            }
            if (!seen.Add(match.Value)) continue;
            if (byName.TryGetValue(name.Split('#')[0], out var placed)) sound &= Collect(placed, swatch, parts, seen, [.. inside, name]);
            else
            {
                AddMistake(source, match.Index, $"there is no picture '{name}'{Spelling.Suggest(name, byName.Keys)}");
                sound = false;
            }
        }
        return sound;
    }

    void AddMistake(Source source, int at, string message) => context.AddMistake(source.File, source.Text.AsSpan(0, at).Count('\n') + 1, message);

    /// <summary>The drawing as the renderer gets it; null after a mistake.</summary>
    public Drawing? Assemble(PictureJob job)
    {
        if (Parse(new(job.File, job.Svg), job.Swatch) is not { } root || !IsDrawn(root, job.File)) return null;
        if (Box(root) is not { } box)
        {
            context.AddMistake(job.File, 1, "the drawing has no size: write width and height, or viewBox");
            return null;
        }
        if (DrawingParts.Keep(root, job.Part) is { } missing)
        {
            context.AddMistake(job.File, 1, $"the first line names a part '{missing}', but nothing in the drawing has that id");
            return null;
        }
        var placed = new XElement(svg + "defs");
        if (!Place(root, job.File, job.Swatch, placed)) return null;
        root.AddFirst(placed);
        int margin = root.Attribute("overflow")?.Value == "visible" ? (int)Math.Max(box.Width, box.Height) / 8 * 2 : 0;
        Widen(root, box, margin);
        RendererMends.Apply(root);
        var anchor = Numbers(root.Attribute("data-anchor")?.Value);
        return new(root.ToString(SaveOptions.DisableFormatting), (float)box.Width, (float)box.Height)
        {
            Anchor = anchor.Length == 2 ? new((float)((anchor[0] - box.X) * box.Width / box.ViewWidth), (float)((anchor[1] - box.Y) * box.Height / box.ViewHeight)) : null,
            Margin = margin,
        };
    }

    /// <summary>What the renderer would leave out, or show otherwise on another machine.</summary>
    bool IsDrawn(XElement root, string file)
    {
        int before = context.Mistakes.Count;
        foreach (var text in root.Descendants(svg + "text"))
            context.AddMistake(file, ((IXmlLineInfo)text).LineNumber, "a drawing holds no text: the game writes words itself, and letters of a logo are paths");
        foreach (var use in root.Descendants(svg + "use"))
        {
            string target = (use.Attribute("href") ?? use.Attribute(oldHref))?.Value ?? "";
            if (!target.StartsWith('#') && !target.StartsWith("picture:", StringComparison.Ordinal))
                context.AddMistake(file, ((IXmlLineInfo)use).LineNumber, $"'{target}' can't be placed: write href=\"picture:NAME\"");
        }
        return context.Mistakes.Count == before;
    }

    static void Widen(XElement root, Frame box, int margin)
    {
        double across = margin * box.ViewWidth / box.Width, down = margin * box.ViewHeight / box.Height;
        root.SetAttributeValue("width", box.Width + margin * 2);
        root.SetAttributeValue("height", box.Height + margin * 2);
        root.SetAttributeValue("viewBox", string.Create(CultureInfo.InvariantCulture, $"{box.X - across} {box.Y - down} {box.ViewWidth + across * 2} {box.ViewHeight + down * 2}"));
    }

    XElement? Parse(Source source, string swatch)
    {
        try
        {
            return XDocument.Parse(swatches.Apply(source.Text, swatch), LoadOptions.SetLineInfo | LoadOptions.PreserveWhitespace).Root;
        }
        catch (XmlException e)
        {
            context.AddMistake(source.File, e.LineNumber, e.Message);
            return null;
        }
    }

    /// <summary>Draws each placed thing once, among the definitions, and lets every place use it.</summary>
    bool Place(XElement root, string file, string swatch, XElement placed)
    {
        foreach (var use in root.Descendants(svg + "use").ToList())
        {
            var match = Reference().Match($"\"{use.Attribute("href")?.Value ?? use.Attribute(oldHref)?.Value}\"");
            if (!match.Success) continue;
            string name = match.Groups[1].Value, id = $"picture-{name}";
            var thing = placed.Elements().FirstOrDefault(e => e.Attribute("id")!.Value == id) ?? Define(name, id, swatch, placed);
            if (thing == null)
            {
                context.AddMistake(file, ((IXmlLineInfo)use).LineNumber, $"there is no picture '{name}'{Spelling.Suggest(name, byName.Keys)}");
                return false;
            }
            Fit(use, thing, id);
        }
        return true;
    }

    XElement? Define(string name, string id, string swatch, XElement placed)
    {
        var source = byName.GetValueOrDefault(name.Split('#')[0]);
        if (string.IsNullOrEmpty(source.Text) || Parse(source, swatch) is not { } root || Box(root) is not { } box) return null;
        if (name.Split('#') is [_, var part] && !KeepOnly(part, root)) return null;
        PrefixIds(root, id);
        if (!Place(root, source.File, swatch, placed)) return null;
        var thing = new XElement(svg + "g", new XAttribute("id", id), root.Nodes());
        thing.AddAnnotation(box);
        placed.Add(thing);
        return thing;
    }

    /// <summary><c>picture:rocket#body</c> places a named group without the rest of the picture.</summary>
    static bool KeepOnly(string part, XElement root)
    {
        if (!root.Elements().Any(e => e.Attribute("id")?.Value == part)) return false;
        root.Elements().Where(e => e.Name != svg + "defs" && e.Attribute("id")?.Value != part).Remove();
        return true;
    }

    static void Fit(XElement use, XElement thing, string id)
    {
        var box = thing.Annotation<Frame>()!;
        double Asked(string name, double otherwise) => Numbers(use.Attribute(name)?.Value) is [var value, ..] ? value : otherwise;
        double width = Asked("width", box.Width), height = Asked("height", box.Height);
        double scale = Math.Min(width / box.ViewWidth, height / box.ViewHeight);
        double x = Asked("x", 0) + (width - box.ViewWidth * scale) / 2 - box.X * scale;
        double y = Asked("y", 0) + (height - box.ViewHeight * scale) / 2 - box.Y * scale;
        foreach (string name in (string[])["x", "y", "width", "height", "href"]) use.Attribute(name)?.Remove();
        use.Attribute(oldHref)?.Remove();
        use.SetAttributeValue("href", $"#{id}");
        use.SetAttributeValue("transform", string.Create(CultureInfo.InvariantCulture, $"{use.Attribute("transform")?.Value} translate({x:0.####} {y:0.####}) scale({scale:0.######})").Trim());
    }

    static void PrefixIds(XElement root, string prefix)
    {
        foreach (var attribute in root.DescendantsAndSelf().Attributes())
        {
            if (attribute.Name == "id") attribute.Value = $"{prefix}.{attribute.Value}";
            else if (attribute.Name.LocalName == "href" && attribute.Value.StartsWith('#')) attribute.Value = $"#{prefix}.{attribute.Value[1..]}";
            else if (attribute.Value.Contains("url(#")) attribute.Value = attribute.Value.Replace("url(#", $"url(#{prefix}.");
        }
    }

    /// <summary>A drawing's size in reference pixels and the window it opens on its own units.</summary>
    sealed record Frame(double X, double Y, double ViewWidth, double ViewHeight, double Width, double Height);

    static Frame? Box(XElement root)
    {
        double[] view = Numbers(root.Attribute("viewBox")?.Value), width = Numbers(root.Attribute("width")?.Value), height = Numbers(root.Attribute("height")?.Value);
        if (view.Length != 4 && (width.Length == 0 || height.Length == 0)) return null;
        if (view.Length != 4) view = [0, 0, width[0], height[0]];
        return new(view[0], view[1], view[2], view[3], width.Length > 0 ? width[0] : view[2], height.Length > 0 ? height[0] : view[3]);
    }

    internal static double[] Numbers(string? text) =>
        text == null ? [] : [.. Number().Matches(text).Select(m => double.Parse(m.Value, CultureInfo.InvariantCulture))];

    [GeneratedRegex(@"[-+]?([0-9]+\.?[0-9]*|\.[0-9]+)([eE][-+]?[0-9]+)?")] private static partial Regex Number();
    [GeneratedRegex("\"picture:([^\"]+)\"")] private static partial Regex Reference();
}
