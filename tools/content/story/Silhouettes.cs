using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Which pixels of the map's pictures hide what lies behind them.</summary>
sealed class Silhouettes(BuildContext context)
{
    // The smallest of the stored sizes, and an alpha that shadows don't reach.
    const int Density = 0, Solid = 200;

    readonly Dictionary<string, string> files = context.Files("pictures", "*.svg").DistinctBy(Path.GetFileNameWithoutExtension)
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file));
    readonly Dictionary<string, (RenderedPicture Picture, byte[] Pixels)?> drawn = [];
    readonly Drawings drawings = new(context);

    /// <param name="away">Pixels from the picture's anchor.</param>
    public bool Covers(string name, Vector2 away)
    {
        if (!drawn.TryGetValue(name, out var known)) drawn[name] = known = Draw(name);
        if (known is not var (picture, pixels)) return false;
        var size = picture.Size(Density);
        var at = (away + picture.Anchor - new Vector2(picture.DrawnArea.Left, picture.DrawnArea.Top)) * Host.PictureTable.Densities[Density];
        return at.X >= 0 && at.Y >= 0 && at.X < size.Width && at.Y < size.Height && pixels[((int)at.Y * size.Width + (int)at.X) * 4 + 3] >= Solid;
    }

    (RenderedPicture, byte[])? Draw(string name) =>
        files.TryGetValue(name, out string? file) && PictureStep.Draw(new(name, "", context.Read(file), file), drawings, context) is { Pixels: var picture }
            ? (picture, picture.Unpack(Density)) : null;
}
