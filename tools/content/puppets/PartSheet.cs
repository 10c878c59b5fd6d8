using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// A drawing cut into its parts. Either the puppet's own, where every outermost shape is a part and <c>eyes.closed</c> another
/// look of <c>eyes</c>; or pictures of the board, where groups with an <c>id</c> are the parts, also inside one another.
/// </summary>
sealed partial class PartSheet(BuildContext context)
{
    readonly List<DrawnPart> parts = [];
    readonly HashSet<string> wholeLooks = [];
    Vector2 pixelsPerUnit = Vector2.One;  // of the drawing that is read

    /// <summary>In the order in which they are drawn.</summary>
    public IReadOnlyList<DrawnPart> Parts => parts;
    public Vector2 Size { get; private set; }

    /// <summary>A look that is a whole picture: a part that it does not draw is not to be seen.</summary>
    public bool IsWhole(string look) => wholeLooks.Contains(look);

    public void AddDrawing(string file)
    {
        if (Parse(file) is not { } root) return;
        foreach (var shape in Shapes(root))
        {
            if (shape.Attribute("id")?.Value is not { } id)
            {
                Wrong(file, shape, "this shape has no id: every outermost shape is a part and needs a name");
                continue;
            }
            string[] names = id.Split('.', 2);
            Add(new(names[0], null, ""), names.Length > 1 ? names[1] : "", Cut(root, [], [shape]), parts.Count);
        }
    }

    /// <param name="look">Its name among the looks; the plain one has none.</param>
    /// <param name="prefix">Set before the names of its parts, where they are not the same things as those of the other pictures.</param>
    public void AddPicture(string file, string look, string prefix = "")
    {
        if (Parse(file) is not { } root) return;
        wholeLooks.Add(look);
        int after = 0;
        AddGroup(root, root, [], new("whole", null, ""), look, prefix, ref after);
    }

    /// <summary>Shapes without a name belong to their group; those above a named one become a part of their own, to lie there.</summary>
    void AddGroup(XElement root, XElement group, XElement[] around, DrawnPart own, string look, string prefix, ref int after)
    {
        var loose = new List<XElement>();
        string name = own.Name;
        foreach (var shape in Shapes(group))
        {
            bool isNamed = shape.Attribute("id") != null, holdsNamed = !isNamed && shape.Descendants().Any(e => e.Attribute("id") != null);
            if (!isNamed && !holdsNamed)
            {
                loose.Add(shape);
                continue;
            }
            Flush(ref after);
            XElement[] inside = [.. around, shape];
            if (isNamed) AddGroup(root, shape, inside, Named(shape, own, prefix), look, prefix, ref after);
            else AddGroup(root, shape, inside, own, look, prefix, ref after);
        }
        Flush(ref after);

        void Flush(ref int after)
        {
            if (loose.Count == 0) return;
            after = Add(new(name, own.Pivot, own.Inside), look, Cut(root, around, loose), after) + 1;
            name += "~";
            loose.Clear();
        }
    }

    DrawnPart Named(XElement group, DrawnPart around, string prefix)
    {
        string id = group.Attribute("id")!.Value;
        return new(id == "shadow" ? id : prefix + id, Numbers.ParsePoint(group.Attribute("data-pivot")?.Value) * pixelsPerUnit, around.Name == "whole" ? "" : around.Name);
    }

    int Add(DrawnPart part, string look, string svg, int at)
    {
        int known = parts.FindIndex(p => p.Name == part.Name);
        if (known < 0) parts.Insert(known = Math.Min(at, parts.Count), part);
        parts[known].Looks[look] = svg;
        return known;
    }

    XElement? Parse(string file)
    {
        try
        {
            var root = XDocument.Parse(context.Read(file), LoadOptions.SetLineInfo).Root!;
            var view = root.Attribute("viewBox")?.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) ?? ["0", "0", "0", "0"];
            double Side(string name, int i) => Numbers.TryParse(root.Attribute(name)?.Value ?? view[i], out double side) ? side : 0;
            var size = new Vector2((float)Side("width", 2), (float)Side("height", 3));
            if (Size == default) Size = size;
            pixelsPerUnit = Numbers.TryParse(view[2], out double wide) && Numbers.TryParse(view[3], out double high) && wide * high > 0 ? size / new Vector2((float)wide, (float)high) : Vector2.One;
            return root;
        }
        catch (XmlException e)
        {
            context.AddMistake(file, e.LineNumber, e.Message);
            return null;
        }
    }

    static IEnumerable<XElement> Shapes(XElement group) => group.Elements().Where(e => e.Name.LocalName is not ("defs" or "title" or "desc"));

    /// <summary>The same drawing with nothing but these shapes, and of the definitions only those that they use.</summary>
    static string Cut(XElement root, XElement[] around, IReadOnlyList<XElement> shapes)
    {
        var content = new XElement(root.Name, root.Attributes());
        var inner = content;
        foreach (var group in around)
        {
            var copy = new XElement(group.Name, group.Attributes().Where(a => a.Name != "id" && !a.Name.LocalName.StartsWith("data-")));
            if (copy.HasAttributes)
            {
                inner.Add(copy);
                inner = copy;
            }
        }
        foreach (var shape in shapes)
        {
            var copy = new XElement(shape);
            copy.Attribute("display")?.Remove();
            copy.Attribute("id")?.Remove();
            inner.Add(copy);
        }
        content.AddFirst(Definitions(root, content));
        return content.ToString(SaveOptions.DisableFormatting);
    }

    static XElement? Definitions(XElement root, XElement content)
    {
        var known = root.Descendants().Where(e => e.Parent!.Name.LocalName == "defs" && e.Attribute("id") != null).ToDictionary(e => e.Attribute("id")!.Value);
        var used = new List<XElement>();
        var open = new Queue<string>([content.ToString()]);
        while (open.TryDequeue(out string? text))
            foreach (Match match in Reference().Matches(text))
                if (known.Remove(match.Groups[1].Value, out var definition))
                {
                    used.Add(definition);
                    open.Enqueue(definition.ToString());
                }
        return used.Count == 0 ? null : new XElement(root.Name.Namespace + "defs", used.OrderBy(e => e.ElementsBeforeSelf().Count()));
    }

    void Wrong(string file, XElement at, string message) => context.AddMistake(file, ((IXmlLineInfo)at).LineNumber, message);

    [GeneratedRegex("""(?:url\(#|href="#)([^)"]+)""")] private static partial Regex Reference();
}
