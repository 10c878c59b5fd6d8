using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Splits a drawing into several pictures, so that the game can move them one by one. The first line of the drawing lists the ids of their
/// groups. Those in <c>data-parts="front"</c> become pictures of their own, such as <c>splash#front</c>. Those in <c>data-living="cast"</c>
/// are left out, because the game shows puppets in their places. All that remains is the picture <c>splash#rest</c>.
/// </summary>
static partial class DrawingParts
{
    const string Rest = "rest";

    /// <summary>Returns a job for each part of the drawing, or the same job if the drawing has no parts.</summary>
    public static IEnumerable<PictureJob> Split(PictureJob job)
    {
        var lists = PartList().Matches(job.Svg);
        if (lists.Count == 0) return [job];
        var parts = lists.Where(list => list.Groups[1].Value == "parts").SelectMany(list => list.Groups[2].Value.Split(' '));
        return parts.Append(Rest).Select(part => job with { Name = $"{job.Name}#{part}", Part = part });
    }

    /// <summary>Removes everything from the drawing that doesn't belong to the part.</summary>
    /// <param name="part">
    /// The id of a group that the game shows separately, or <see cref="Rest"/> for the drawing without all these groups. Empty to keep the
    /// whole drawing.
    /// </param>
    /// <returns>The id of a group that is missing in the drawing, or null.</returns>
    public static string? KeepOnly(XElement root, string part)
    {
        if (part == "") return null;
        string[] separateIds = ReadSeparateIds(root);
        if (part == Rest)
        {
            string? missing = Array.Find(separateIds, id => FindById(root, id) == null);
            if (missing == null) RemoveGroupsInside(root, separateIds);
            return missing;
        }

        var kept = FindById(root, part);
        if (kept == null) return part;
        RemoveEverythingBeside(kept);
        RemoveGroupsInside(kept, separateIds);  // a part can contain other parts

        // The pivot of a part takes the place of the whole drawing's anchor.
        var pivot = kept.Attribute("data-pivot");
        if (pivot != null) root.SetAttributeValue("data-anchor", pivot.Value);
        return null;
    }

    /// <summary>Removes the groups with these ids, as far as they lie inside the element.</summary>
    static void RemoveGroupsInside(XElement element, string[] ids)
    {
        foreach (string id in ids) FindById(element, id)?.Remove();
    }

    /// <summary>Removes all of the drawing but this group, the groups around it, and definitions.</summary>
    static void RemoveEverythingBeside(XElement group)
    {
        for (var element = group; element.Parent != null; element = element.Parent)
            element.Parent.Elements().Where(sibling => sibling != element && sibling.Name.LocalName != "defs").Remove();
    }

    /// <summary>The ids of the groups that the game shows separately. The first line of the drawing lists them.</summary>
    static string[] ReadSeparateIds(XElement root) =>
        [.. root.Attributes().Where(a => a.Name.LocalName is "data-parts" or "data-living").SelectMany(a => a.Value.Split(' '))];

    static XElement? FindById(XElement root, string id) => root.Descendants().FirstOrDefault(e => e.Attribute("id")?.Value == id);

    [GeneratedRegex("data-(parts|living)=\"([^\"]+)\"")] private static partial Regex PartList();
}
