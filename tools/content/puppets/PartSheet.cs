using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Cuts drawings into parts, for puppets and for the particles of bursts. There are two kinds of drawings. In a puppet's own drawing, every
/// outermost shape is a part, and <c>eyes.closed</c> is another look of <c>eyes</c>. In a picture of the game, the groups with an id are
/// parts, even inside one another.
/// </summary>
sealed partial class PartSheet(BuildContext context)
{
    /// <summary>The name of the part that gets all shapes outside of the groups with an id.</summary>
    const string Whole = "whole";

    readonly List<DrawnPart> parts = [];
    readonly HashSet<string> looksOfWholePuppet = [];
    readonly List<string> sources = [];

    /// <summary>How many pixels one unit of the current drawing has.</summary>
    Vector2 pixelsPerUnit = Vector2.One;

    /// <summary>The place in <see cref="parts"/> at which the next new part of the current picture is inserted.</summary>
    int nextIndex;

    /// <summary>All parts, in the order in which they are drawn.</summary>
    public IReadOnlyList<DrawnPart> Parts => parts;

    /// <summary>The text of each drawing that was added.</summary>
    public IReadOnlyList<string> Sources => sources;

    /// <summary>The size of the first drawing, in pixels.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Whether the look is a picture of the whole puppet, and not only of some parts.</summary>
    public bool ShowsWholePuppet(string look) => looksOfWholePuppet.Contains(look);

    /// <summary>Adds the parts of a puppet's own drawing, or of the drawing of all particles.</summary>
    public void AddDrawing(string file)
    {
        var root = Parse(file);
        if (root == null) return;
        foreach (var shape in ShapesAndGroupsIn(root))
        {
            string? id = shape.Attribute("id")?.Value;
            if (id == null)
            {
                int line = ((IXmlLineInfo)shape).LineNumber;
                context.AddMistake(file, line, "this shape has no id: every outermost shape is a part and needs a name");
                continue;
            }
            string[] nameAndLook = id.Split('.', 2);
            string name = nameAndLook[0];
            string look = nameAndLook.Length > 1 ? nameAndLook[1] : "";
            var part = parts.Find(known => known.Name == name);
            if (part == null)
            {
                part = new(name, Pivot: null, Parent: "");
                parts.Add(part);
            }
            part.SvgByLook[look] = SvgWithOnly([shape]);
        }
    }

    /// <summary>
    /// Adds the parts of a picture of the game. If an earlier picture had a part of the same name, that part gets another look.
    /// </summary>
    /// <param name="look">The name of the look that this picture gives to its parts. Empty for the normal look.</param>
    /// <param name="prefix">
    /// Is put before the names of the parts, to keep them apart from parts of other pictures with the same names.
    /// </param>
    public void AddPicture(string file, string look, string prefix = "")
    {
        var root = Parse(file);
        if (root == null) return;
        looksOfWholePuppet.Add(look);
        nextIndex = 0;
        AddGroup(root, new(Whole, Pivot: null, Parent: ""), look, prefix);
    }

    /// <summary>
    /// Adds all shapes of a group, from back to front. If another part is drawn between them, they become several layers. For example, a
    /// body has one layer behind its arm, and another one in front of the arm.
    /// </summary>
    /// <param name="outerPart">The part in which the group is drawn.</param>
    /// <param name="look">The look that this drawing gives to its parts. Other drawings give other looks to the same parts.</param>
    /// <param name="prefix">Is put before the ids of groups to make the names of their parts.</param>
    void AddGroup(XElement group, DrawnPart outerPart, string look, string prefix)
    {
        // Each group with an id is a part. Any other group belongs to the part around it.
        var part = IsGroupWithId(group) ? ReadPart(group, outerPart, prefix) : outerPart;
        var layer = new List<XElement>();
        foreach (var child in ShapesAndGroupsIn(group))
        {
            bool isOrContainsPart = child.DescendantsAndSelf().Any(IsGroupWithId);
            if (!isOrContainsPart)
            {
                layer.Add(child);
                continue;
            }
            AddLayer(part, look, layer);
            layer.Clear();
            AddGroup(child, part, look, prefix);
        }
        AddLayer(part, look, layer);
    }

    /// <summary>
    /// Adds some shapes of a part as a new layer. A part needs several layers if another part is drawn between them. For example, a body
    /// has one layer behind its arm, and another one in front of the arm.
    /// </summary>
    /// <param name="look">Which look of the part the shapes show, for example "open". Empty for the normal look.</param>
    void AddLayer(DrawnPart part, string look, List<XElement> shapes)
    {
        if (shapes.Count == 0) return;

        // Each layer is stored as a part of its own. The layers of a body are called "body", "body~", "body~~" and so on.
        string name = part.Name;
        while (HasLayer(look, name)) name += "~";

        // Create the layer, unless it was already created for another look.
        int index = parts.FindIndex(layer => layer.Name == name);
        if (index < 0)
        {
            index = nextIndex;
            parts.Insert(index, new(name, part.Pivot, part.Parent));
        }
        parts[index].SvgByLook[look] = SvgWithOnly(shapes);
        nextIndex = index + 1;  // the next new layer is drawn in front of this one
    }

    static bool IsGroupWithId(XElement element) => element.Name.LocalName == "g" && element.Attribute("id") != null;

    /// <summary>Reads the name and the pivot of a part from its group. The part has no looks yet.</summary>
    DrawnPart ReadPart(XElement group, DrawnPart parent, string prefix)
    {
        string id = group.Attribute("id")!.Value;
        string name = id == "shadow" ? id : prefix + id;  // all pictures share one shadow
        var pivot = Numbers.ParsePoint(group.Attribute("data-pivot")?.Value) * pixelsPerUnit;
        return new(name, pivot, parent.Name == Whole ? "" : parent.Name);
    }

    /// <summary>Whether a look has a layer with this name.</summary>
    bool HasLayer(string look, string name) => parts.Exists(part => part.Name == name && part.SvgByLook.ContainsKey(look));

    /// <summary>
    /// Reads a drawing, and sets <see cref="Size"/> and <see cref="pixelsPerUnit"/>. Returns null if it is no valid XML, which is reported
    /// as a mistake.
    /// </summary>
    XElement? Parse(string file)
    {
        string text = context.Read(file);
        sources.Add(text);
        XElement root;
        try
        {
            root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            context.AddMistake(file, e.LineNumber, e.Message);
            return null;
        }
        // A viewBox has four numbers: x, y, width and height.
        string[] view = root.Attribute("viewBox")?.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) ?? ["0", "0", "0", "0"];
        float width = ReadNumber(root.Attribute("width")?.Value ?? view[2]);
        float height = ReadNumber(root.Attribute("height")?.Value ?? view[3]);
        var drawingSize = new Vector2(width, height);
        if (Size == default) Size = drawingSize;  // the first drawing decides
        float viewWidth = ReadNumber(view[2]), viewHeight = ReadNumber(view[3]);
        pixelsPerUnit = viewWidth * viewHeight > 0 ? drawingSize / new Vector2(viewWidth, viewHeight) : Vector2.One;
        return root;

        static float ReadNumber(string text) => Numbers.TryParse(text, out double number) ? (float)number : 0;
    }

    static IEnumerable<XElement> ShapesAndGroupsIn(XElement group) =>
        group.Elements().Where(e => e.Name.LocalName is not ("defs" or "title" or "desc"));

    /// <summary>Returns the drawing with only these shapes and the definitions that they use.</summary>
    /// <param name="shapes">At least one shape. All are in the same group.</param>
    static string SvgWithOnly(IReadOnlyList<XElement> shapes)
    {
        var root = shapes[0].Document!.Root!;
        var drawing = new XElement(root.Name, root.Attributes());

        // Keep the groups around the shapes, from the outside to the inside, because they can move or colour the shapes.
        var innermost = drawing;
        var outerGroups = shapes[0].Ancestors().TakeWhile(group => group != root).Reverse();
        foreach (var group in outerGroups)
        {
            var attributes = group.Attributes().Where(a => a.Name != "id" && !a.Name.LocalName.StartsWith("data-"));
            var copy = new XElement(group.Name, attributes);
            if (!copy.HasAttributes) continue;  // such a group changes nothing
            innermost.Add(copy);
            innermost = copy;
        }
        foreach (var shape in shapes)
        {
            var copy = new XElement(shape);
            copy.Attribute("display")?.Remove();  // shows shapes that are hidden in the drawing, such as closed eyes
            copy.Attribute("id")?.Remove();
            innermost.Add(copy);
        }
        drawing.AddFirst(UsedDefinitions(root, drawing));
        return drawing.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>Returns the definitions that the drawing uses, directly or through other definitions. Null if there are none.</summary>
    static XElement? UsedDefinitions(XElement root, XElement drawing)
    {
        var unused = root.Descendants()
            .Where(e => e.Parent!.Name.LocalName == "defs" && e.Attribute("id") != null)
            .ToDictionary(e => e.Attribute("id")!.Value);
        var used = new List<XElement>();
        var textsToSearch = new Queue<string>([drawing.ToString()]);
        while (textsToSearch.TryDequeue(out string? text))
        {
            foreach (Match reference in Reference().Matches(text))
            {
                if (!unused.Remove(reference.Groups[1].Value, out var definition)) continue;
                used.Add(definition);
                textsToSearch.Enqueue(definition.ToString());
            }
        }
        if (used.Count == 0) return null;
        var inOldOrder = used.OrderBy(definition => definition.ElementsBeforeSelf().Count());
        return new XElement(root.Name.Namespace + "defs", inOldOrder);
    }

    [GeneratedRegex("""(?:url\(#|href="#)([^)"]+)""")] private static partial Regex Reference();
}
