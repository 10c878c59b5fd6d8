using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Takes a scene apart. Its first line says <c>data-parts="front"</c> for groups that move on their own and <c>data-living="cast"</c> for
/// figures whose puppets take their places. The game then finds <c>splash#front</c> and, without all of these, <c>splash#rest</c>.
/// </summary>
static partial class DrawingParts
{
    const string Rest = "rest";

    /// <summary>The whole drawing, or its parts if it has any.</summary>
    public static IEnumerable<PictureJob> Of(PictureJob whole)
    {
        var lists = List().Matches(whole.Svg);
        if (lists.Count == 0) return [whole];
        var parts = lists.Where(l => l.Groups[1].Value == "parts").SelectMany(l => l.Groups[2].Value.Split(' '));
        return parts.Append(Rest).Select(part => whole with { Name = $"{whole.Name}#{part}", Part = part });
    }

    /// <summary>Leaves only the part in the drawing; the name of what is missing, or null.</summary>
    public static string? Keep(XElement root, string part)
    {
        if (part == "") return null;
        var kept = part == Rest ? root : Find(root, part);
        if (kept == null) return part;
        foreach (var inside in kept.AncestorsAndSelf().Where(e => e != root).ToList())
            inside.Parent!.Elements().Where(e => e != inside && e.Name.LocalName != "defs").Remove();
        var others = Others(root).Where(o => o != part).Select(o => (Name: o, Element: Find(kept, o))).ToList();
        if (part == Rest && others.Find(o => o.Element == null).Name is { } missing) return missing;
        foreach (var (_, taken) in others)
            if (taken?.Parent != null) taken.Remove();
        if (kept.Attribute("data-pivot") is { } pivot) root.SetAttributeValue("data-anchor", pivot.Value);
        return null;
    }

    static IEnumerable<string> Others(XElement root) =>
        root.Attributes().Where(a => a.Name.LocalName is "data-parts" or "data-living").SelectMany(a => a.Value.Split(' '));

    static XElement? Find(XElement root, string id) => root.Descendants().FirstOrDefault(e => e.Attribute("id")?.Value == id);

    [GeneratedRegex("data-(parts|living)=\"([^\"]+)\"")] private static partial Regex List();
}
