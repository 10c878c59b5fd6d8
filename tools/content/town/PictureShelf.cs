using System.Numerics;
using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>A picture or a puppet of the map, as far as its first lines tell.</summary>
/// <param name="Anchor">From the upper left.</param>
/// <param name="Parts">What moves by itself, in the order of drawing.</param>
sealed record MapPicture(Vector2 Size, Vector2 Anchor, MapPicturePart[] Parts);

/// <param name="Slant">Of the wall that it turns on.</param>
sealed record MapPicturePart(string Name, float Slant);

/// <summary>Finds pictures and puppets by their names, without drawing them.</summary>
sealed partial class PictureShelf(BuildContext context)
{
    readonly Dictionary<string, string> drawings = ByName([.. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.svg")]);
    readonly Dictionary<string, string> puppets = ByName(context.Files("puppets", "*.puppet"));
    readonly Dictionary<string, MapPicture?> read = [];

    static Dictionary<string, string> ByName(string[] files) =>
        files.DistinctBy(Path.GetFileNameWithoutExtension).ToDictionary(f => Path.GetFileNameWithoutExtension(f), f => f);

    public IEnumerable<string> Pictures => drawings.Keys;
    public IEnumerable<string> Puppets => puppets.Keys;

    public MapPicture? Picture(string name)
    {
        if (read.TryGetValue(name, out var known)) return known;
        return read[name] = drawings.TryGetValue(name, out string? file) ? Read(context.Read(file)) : null;
    }

    static MapPicture Read(string svg)
    {
        string head = Head().Match(svg).Value;
        float[] view = Numbers(head, "viewBox"), width = Numbers(head, "width"), height = Numbers(head, "height");
        Vector2 size = width is [var w] && height is [var h] ? new(w, h) : new(view[2], view[3]);
        var parts = Attribute(head, "data-parts").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part =>
            new MapPicturePart(part, Numbers(Regex.Match(svg, $"<g id=\"{part}\"[^>]*").Value, "data-plane") is [_, var slant, ..] ? slant : 0));
        return new(size, Numbers(head, "data-anchor") is [var x, var y] ? new(x, y) : size / 2, [.. parts]);
    }

    static string Attribute(string tag, string name) => Regex.Match(tag, $" {name}=\"([^\"]*)\"").Groups[1].Value;
    static float[] Numbers(string tag, string name) => [.. Drawings.Numbers(Attribute(tag, name)).Select(n => (float)n)];

    /// <summary>In the puppet's own order; null when there is no such puppet.</summary>
    public (string Name, float Seconds)[]? AnimationsOf(string puppet) => !puppets.TryGetValue(puppet, out string? file) ? null
        : [.. Animation().Matches(context.Read(file)).Select(m => (m.Groups[1].Value, (float)Drawings.Numbers(m.Groups[2].Value).FirstOrDefault()))];

    [GeneratedRegex("<svg[^>]*")] private static partial Regex Head();
    [GeneratedRegex(@"^animation +(\S+) *(\S*)", RegexOptions.Multiline)] private static partial Regex Animation();
}
