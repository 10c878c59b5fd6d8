using System.Numerics;
using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>The size of a picture and its moving parts, as written in its SVG.</summary>
/// <param name="Anchor">The point of the picture that is placed on a tile, from the upper left corner.</param>
/// <param name="Parts">The groups that move by themselves, in the order in which they are drawn.</param>
sealed record MapPicture(Vector2 Size, Vector2 Anchor, MapPicturePart[] Parts);

/// <param name="Slant">The slant of the wall on which the part turns. 0 if it isn't on a wall.</param>
sealed record MapPicturePart(string Name, float Slant);

/// <summary>Tells which pictures and puppets exist, and what the builder must know of them without drawing them.</summary>
sealed partial class ArtIndex(BuildContext context)
{
    readonly Dictionary<string, string> pictureFiles =
        FilesByName([.. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.svg")]);
    readonly Dictionary<string, string> puppetFiles = FilesByName(context.Files("puppets", "*.puppet"));
    readonly Dictionary<string, MapPicture?> knownPictures = [];

    static Dictionary<string, string> FilesByName(string[] files) =>
        files.DistinctBy(Path.GetFileNameWithoutExtension).ToDictionary(file => Path.GetFileNameWithoutExtension(file), file => file);

    /// <summary>The names of all pictures.</summary>
    public IEnumerable<string> Pictures => pictureFiles.Keys;

    /// <summary>The names of all puppets.</summary>
    public IEnumerable<string> Puppets => puppetFiles.Keys;

    /// <returns>Null if there is no such picture.</returns>
    public MapPicture? Picture(string name)
    {
        if (knownPictures.TryGetValue(name, out var known)) return known;
        var picture = pictureFiles.TryGetValue(name, out string? file) ? ReadPicture(context.Read(file)) : null;
        knownPictures[name] = picture;
        return picture;
    }

    /// <summary>Reads a picture's size and anchor, and the parts of it that the game moves.</summary>
    static MapPicture ReadPicture(string svg)
    {
        string svgTag = SvgTag().Match(svg).Value;
        float[] viewBox = NumbersIn(svgTag, "viewBox"), width = NumbersIn(svgTag, "width"), height = NumbersIn(svgTag, "height");
        bool hasOwnSize = width.Length == 1 && height.Length == 1;
        Vector2 size = hasOwnSize ? new(width[0], height[0]) : new(viewBox[2], viewBox[3]);
        Vector2 anchor = NumbersIn(svgTag, "data-anchor") is [var x, var y] ? new(x, y) : size / 2;
        string[] partNames = AttributeOf(svgTag, "data-parts").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(size, anchor, [.. partNames.Select(name => new MapPicturePart(name, SlantOf(name, svg)))]);
    }

    static float SlantOf(string partName, string svg)
    {
        string groupTag = Regex.Match(svg, $"<g id=\"{partName}\"[^>]*").Value;
        return NumbersIn(groupTag, "data-plane") is [_, var slant, ..] ? slant : 0;
    }

    static string AttributeOf(string tag, string name) => Regex.Match(tag, $" {name}=\"([^\"]*)\"").Groups[1].Value;
    static float[] NumbersIn(string tag, string attribute) =>
        [.. Drawings.ParseNumbers(AttributeOf(tag, attribute)).Select(number => (float)number)];

    /// <returns>The animations of a puppet with their lengths, in the order of its file. Null if there is no such puppet.</returns>
    public (string Name, float Seconds)[]? AnimationsOf(string puppet)
    {
        if (!puppetFiles.TryGetValue(puppet, out string? file)) return null;
        return [.. AnimationLine().Matches(context.Read(file)).Select(match => (match.Groups[1].Value, SecondsIn(match.Groups[2].Value)))];

        static float SecondsIn(string text) => (float)Drawings.ParseNumbers(text).FirstOrDefault();
    }

    [GeneratedRegex("<svg[^>]*")] private static partial Regex SvgTag();
    [GeneratedRegex(@"^animation +(\S+) *(\S*)", RegexOptions.Multiline)] private static partial Regex AnimationLine();
}
