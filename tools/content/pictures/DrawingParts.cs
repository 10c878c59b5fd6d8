using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Takes a scene apart: with <c>data-parts="cast front"</c> on its first line, the game also finds <c>splash#cast</c>, <c>splash#front</c>
/// and, without both, <c>splash#rest</c>. Drawn at one place they make the whole; living figures can stand in between.
/// </summary>
static class DrawingParts
{
    const string Rest = "rest";

    /// <summary>The whole drawing and its parts.</summary>
    public static IEnumerable<PictureJob> Of(PictureJob whole)
    {
        yield return whole;
        int start = whole.Svg.IndexOf("data-parts=\"", StringComparison.Ordinal);
        if (start < 0) yield break;
        start += "data-parts=\"".Length;
        string list = whole.Svg[start..whole.Svg.IndexOf('"', start)];
        foreach (string part in (string[])[.. list.Split(' '), Rest])
            yield return whole with { Name = $"{whole.Name}#{part}", Part = part };
    }

    /// <summary>Leaves only the part in the drawing; false when there is none of that name.</summary>
    public static bool Keep(XElement root, string part)
    {
        if (part == "") return true;
        var kept = part == Rest ? root : Find(root, part);
        if (kept == null) return false;
        foreach (var inside in kept.AncestorsAndSelf().Where(e => e != root).ToList())
            inside.Parent!.Elements().Where(e => e != inside && e.Name.LocalName != "defs").Remove();
        foreach (string other in root.Attribute("data-parts")!.Value.Split(' '))
            if (other != part) Find(kept, other)?.Remove();
        if (kept.Attribute("data-pivot") is { } pivot) root.SetAttributeValue("data-anchor", pivot.Value);
        return true;
    }

    static XElement? Find(XElement root, string id) => root.Descendants().FirstOrDefault(e => e.Attribute("id")?.Value == id);
}
