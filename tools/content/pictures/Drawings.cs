using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Wemble.ContentBuilder;

/// <summary>
/// Prepares drawings for the renderer. A drawing can contain other pictures, with <c>href="picture:NAME"</c>: these are inserted. Colours
/// of swatches are applied, and faults of the renderer are worked around.
/// </summary>
sealed partial class Drawings
{
    static readonly XNamespace svg = "http://www.w3.org/2000/svg";
    static readonly XName oldHref = XNamespace.Get("http://www.w3.org/1999/xlink") + "href";

    readonly record struct Source(string File, string Text);

    /// <summary>
    /// The size of a drawing in pixels, and its <c>viewBox</c>: the area that it shows, measured in the units of its shapes.
    /// </summary>
    sealed record Frame(double ViewBoxX, double ViewBoxY, double ViewBoxWidth, double ViewBoxHeight, double PixelWidth, double PixelHeight);

    readonly BuildContext context;
    readonly Swatches swatches;
    readonly Dictionary<string, Source> sourcesByName = [];

    public Drawings(BuildContext context)
    {
        this.context = context;
        swatches = Swatches.Of(context);
        foreach (string file in (string[])[.. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.svg")])
            sourcesByName.TryAdd(Path.GetFileNameWithoutExtension(file), new(file, context.Read(file)));
    }

    /// <summary>
    /// Returns everything that decides how the drawing looks: its text, and the texts of all pictures in it. If these are unchanged, the
    /// rendered picture can be taken from the cache.
    /// </summary>
    /// <returns>Null if a picture is missing or contains itself. Both are reported as mistakes.</returns>
    public List<string>? InputsOf(PictureJob job)
    {
        var inputs = new List<string> { job.Swatch, job.Part };
        bool isComplete = CollectInputs(new(job.File, job.Svg), job.Swatch, inputs, [], [job.Name]);
        return isComplete ? inputs : null;
    }

    /// <summary>
    /// Adds the texts of this drawing and of all pictures in it to the inputs, from which the key in the cache is made.
    /// </summary>
    /// <param name="seen">The names of the pictures that were already followed.</param>
    /// <param name="path">The pictures that lead to this drawing: each contains the next, and the last one is this drawing.</param>
    /// <returns>False if a picture is missing or contains itself. Both are reported as mistakes.</returns>
    bool CollectInputs(Source source, string swatch, List<string> inputs, HashSet<string> seen, string[] path)
    {
        bool isComplete = true;
        inputs.Add(swatches.Apply(source.Text, swatch));
        foreach (Match reference in PictureReference().Matches(source.Text))
        {
            string name = reference.Groups[1].Value;
            if (path.Contains(name))
            {
                AddMistake(source, reference.Index, $"the picture '{name}' places itself, by way of {string.Join(" > ", path)}");
                return false;
            }
            if (!seen.Add(name)) continue;
            var inserted = FindSource(name);
            if (inserted == null)
            {
                AddMistake(source, reference.Index, $"there is no picture '{name}'{Spelling.Suggest(name, sourcesByName.Keys)}");
                isComplete = false;
                continue;
            }
            if (!CollectInputs(inserted.Value, swatch, inputs, seen, [.. path, name])) isComplete = false;
        }
        return isComplete;
    }

    /// <param name="picture">A picture like <c>rocket</c>, or a group in it, like <c>rocket#body</c>.</param>
    Source? FindSource(string picture) => sourcesByName.TryGetValue(picture.Split('#')[0], out var source) ? source : null;

    void AddMistake(Source source, int position, string message)
    {
        int line = source.Text.AsSpan(0, position).Count('\n') + 1;
        context.AddMistake(source.File, line, message);
    }

    /// <summary>Returns the drawing as the renderer needs it, or null after a mistake.</summary>
    public Drawing? Assemble(PictureJob job)
    {
        var root = Parse(new(job.File, job.Svg), job.Swatch);
        if (root == null) return null;
        if (!CheckElements(root, job.File)) return null;
        var frame = ReadFrame(root);
        if (frame == null)
        {
            context.AddMistake(job.File, 1, "the drawing has no size: write width and height, or viewBox");
            return null;
        }
        string? missingPart = DrawingParts.KeepOnly(root, job.Part);
        if (missingPart != null)
        {
            context.AddMistake(job.File, 1, $"the first line names a part '{missingPart}', but nothing in the drawing has that id");
            return null;
        }

        var definitions = new XElement(svg + "defs");
        if (!InsertPicturesUsedIn(root, job.File, job.Swatch, definitions)) return null;
        root.AddFirst(definitions);

        bool overflows = root.Attribute("overflow")?.Value == "visible";
        // The margin is a quarter of the longer side, as an even number.
        int margin = overflows ? (int)Math.Max(frame.PixelWidth, frame.PixelHeight) / 8 * 2 : 0;
        AddMargin(root, frame, margin);
        RendererWorkarounds.Apply(root);

        string text = root.ToString(SaveOptions.DisableFormatting);
        var drawing = new Drawing(text, (float)frame.PixelWidth, (float)frame.PixelHeight) { Margin = margin };
        double[] anchor = ParseNumbers(root.Attribute("data-anchor")?.Value);
        if (anchor.Length != 2) return drawing;
        double anchorX = (anchor[0] - frame.ViewBoxX) * frame.PixelWidth / frame.ViewBoxWidth;
        double anchorY = (anchor[1] - frame.ViewBoxY) * frame.PixelHeight / frame.ViewBoxHeight;
        return drawing with { Anchor = new((float)anchorX, (float)anchorY) };
    }

    /// <summary>
    /// Reports elements that can't be used: text, because it depends on the fonts of the machine, and references that the renderer would
    /// leave out.
    /// </summary>
    /// <returns>False if there was a mistake.</returns>
    bool CheckElements(XElement root, string file)
    {
        int mistakesBefore = context.Mistakes.Count;
        foreach (var text in root.Descendants(svg + "text"))
        {
            context.AddMistake(
                file, LineOf(text),
                "a drawing holds no text: the game writes words itself, and letters of a logo are paths");
        }
        foreach (var use in root.Descendants(svg + "use"))
        {
            string target = (use.Attribute("href") ?? use.Attribute(oldHref))?.Value ?? "";
            if (!target.StartsWith('#') && !target.StartsWith("picture:", StringComparison.Ordinal))
                context.AddMistake(file, LineOf(use), $"'{target}' can't be placed: write href=\"picture:NAME\"");
        }
        return context.Mistakes.Count == mistakesBefore;
    }

    static int LineOf(XElement element) => ((IXmlLineInfo)element).LineNumber;

    /// <summary>Adds a margin of this many pixels to each side of the drawing.</summary>
    static void AddMargin(XElement root, Frame frame, int margin)
    {
        // The viewBox has units of its own, which may be larger or smaller than pixels.
        double marginX = margin * frame.ViewBoxWidth / frame.PixelWidth;
        double marginY = margin * frame.ViewBoxHeight / frame.PixelHeight;
        double left = frame.ViewBoxX - marginX, top = frame.ViewBoxY - marginY;
        root.SetAttributeValue("width", frame.PixelWidth + margin * 2);
        root.SetAttributeValue("height", frame.PixelHeight + margin * 2);
        root.SetAttributeValue("viewBox", string.Create(
            CultureInfo.InvariantCulture,
            $"{left} {top} {frame.ViewBoxWidth + marginX * 2} {frame.ViewBoxHeight + marginY * 2}"));
    }

    /// <summary>Gives the drawing the colours of the swatch, and reads it.</summary>
    /// <returns>Null if it is no valid XML. That is reported as a mistake.</returns>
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

    /// <summary>
    /// Adds each picture that the drawing uses to the definitions, only once, and lets every <c>use</c> element refer to it there.
    /// </summary>
    /// <param name="swatch">The name of the set of colours that the pictures get.</param>
    /// <returns>False if a picture is missing. That is reported as a mistake.</returns>
    bool InsertPicturesUsedIn(XElement root, string file, string swatch, XElement definitions)
    {
        foreach (var use in root.Descendants(svg + "use").ToList())
        {
            string? target = use.Attribute("href")?.Value ?? use.Attribute(oldHref)?.Value;
            var reference = PictureReference().Match($"\"{target}\"");  // the pattern includes the quotation marks around an attribute
            if (!reference.Success) continue;
            string name = reference.Groups[1].Value;
            string id = $"picture-{name}";
            var picture = definitions.Elements().FirstOrDefault(e => e.Attribute("id")!.Value == id);
            picture ??= DefinePicture(name, id, swatch, definitions);
            if (picture == null)
            {
                context.AddMistake(file, LineOf(use), $"there is no picture '{name}'{Spelling.Suggest(name, sourcesByName.Keys)}");
                return false;
            }
            PlacePicture(use, picture, id);
        }
        return true;
    }

    /// <summary>Adds a picture to the definitions, as a group with this id.</summary>
    /// <param name="name">The picture's name. <c>rocket#body</c> stands for the group <c>body</c> of the picture <c>rocket</c>.</param>
    /// <param name="swatch">The name of the set of colours that the picture gets.</param>
    /// <returns>Null if the picture is missing or faulty.</returns>
    XElement? DefinePicture(string name, string id, string swatch, XElement definitions)
    {
        string[] nameAndGroup = name.Split('#');
        var source = sourcesByName.GetValueOrDefault(nameAndGroup[0]);
        if (string.IsNullOrEmpty(source.Text)) return null;  // there is no such picture
        var root = Parse(source, swatch);
        if (root == null) return null;
        var frame = ReadFrame(root);
        if (frame == null) return null;
        if (nameAndGroup.Length == 2 && !KeepOnlyGroup(nameAndGroup[1], root)) return null;
        PrefixIds(root, id);
        if (!InsertPicturesUsedIn(root, source.File, swatch, definitions)) return null;
        var group = new XElement(svg + "g", new XAttribute("id", id), root.Nodes());
        group.AddAnnotation(frame);  // for PlacePicture, which scales the group
        definitions.Add(group);
        return group;
    }

    /// <returns>False if the drawing has no such group.</returns>
    static bool KeepOnlyGroup(string id, XElement root)
    {
        if (!root.Elements().Any(e => e.Attribute("id")?.Value == id)) return false;
        root.Elements().Where(e => e.Name != svg + "defs" && e.Attribute("id")?.Value != id).Remove();
        return true;
    }

    /// <summary>
    /// Lets a <c>use</c> element show the picture. The picture is scaled to fit into the element's width and height, and centred there.
    /// </summary>
    static void PlacePicture(XElement use, XElement picture, string id)
    {
        var frame = picture.Annotation<Frame>()!;
        double width = Number("width", otherwise: frame.PixelWidth);
        double height = Number("height", otherwise: frame.PixelHeight);
        double scale = Math.Min(width / frame.ViewBoxWidth, height / frame.ViewBoxHeight);

        double emptyLeft = (width - frame.ViewBoxWidth * scale) / 2;
        double emptyTop = (height - frame.ViewBoxHeight * scale) / 2;
        double left = Number("x", otherwise: 0) + emptyLeft;
        double top = Number("y", otherwise: 0) + emptyTop;

        // Inside the picture, the coordinates of the top left corner are ViewBoxX and ViewBoxY, which needn't be 0.
        double moveX = left - frame.ViewBoxX * scale;
        double moveY = top - frame.ViewBoxY * scale;

        // The transform takes the place of the old position and size.
        foreach (var name in (XName[])["x", "y", "width", "height", "href", oldHref]) use.Attribute(name)?.Remove();
        use.SetAttributeValue("href", $"#{id}");
        string? oldTransform = use.Attribute("transform")?.Value;
        string transform = string.Create(
            CultureInfo.InvariantCulture,
            $"{oldTransform} translate({moveX:0.####} {moveY:0.####}) scale({scale:0.######})");
        use.SetAttributeValue("transform", transform.Trim());

        double Number(string attribute, double otherwise)
        {
            double[] numbers = ParseNumbers(use.Attribute(attribute)?.Value);
            return numbers.Length > 0 ? numbers[0] : otherwise;
        }
    }

    /// <summary>Adds a prefix to all ids and to the references to them, because several pictures may use the same ids.</summary>
    static void PrefixIds(XElement root, string prefix)
    {
        foreach (var attribute in root.DescendantsAndSelf().Attributes())
        {
            string value = attribute.Value;
            bool isReference = attribute.Name.LocalName == "href" && value.StartsWith('#');
            if (attribute.Name == "id") attribute.Value = $"{prefix}.{value}";
            else if (isReference) attribute.Value = $"#{prefix}.{value[1..]}";
            else if (value.Contains("url(#")) attribute.Value = value.Replace("url(#", $"url(#{prefix}.");
        }
    }

    /// <summary>
    /// Returns null if the drawing has neither a <c>viewBox</c> nor a size. If it has only one of them, that one is used for both.
    /// </summary>
    static Frame? ReadFrame(XElement root)
    {
        double[] view = ParseNumbers(root.Attribute("viewBox")?.Value);
        double[] width = ParseNumbers(root.Attribute("width")?.Value);
        double[] height = ParseNumbers(root.Attribute("height")?.Value);
        if (view.Length != 4)
        {
            if (width.Length == 0 || height.Length == 0) return null;
            view = [0, 0, width[0], height[0]];
        }
        double pixelWidth = width.Length > 0 ? width[0] : view[2];
        double pixelHeight = height.Length > 0 ? height[0] : view[3];
        return new(view[0], view[1], view[2], view[3], pixelWidth, pixelHeight);
    }

    /// <summary>Finds all numbers in the text of an attribute.</summary>
    internal static double[] ParseNumbers(string? text) =>
        text == null ? [] : [.. NumberPattern().Matches(text).Select(match => double.Parse(match.Value, CultureInfo.InvariantCulture))];

    [GeneratedRegex(@"[-+]?([0-9]+\.?[0-9]*|\.[0-9]+)([eE][-+]?[0-9]+)?")] private static partial Regex NumberPattern();
    [GeneratedRegex("\"picture:([^\"]+)\"")] private static partial Regex PictureReference();
}
