using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Tells which pixels of a picture on the map are solid, so that they hide what stands behind them.</summary>
sealed class Silhouettes(BuildContext context)
{
    /// <summary>Pictures are stored in several sizes. The smallest one is enough here.</summary>
    const int SmallestSize = 0;

    /// <summary>The least alpha of a solid pixel. Shadows have less.</summary>
    const int SolidAlpha = 200;

    readonly Dictionary<string, string> files = context.Files("pictures", "*.svg").DistinctBy(Path.GetFileNameWithoutExtension)
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file));

    /// <summary>The pictures that were asked for so far, by their names. Null if there is no such picture.</summary>
    readonly Dictionary<string, (RenderedPicture Picture, byte[] Pixels)?> renderedPictures = [];
    readonly Drawings drawings = new(context);

    /// <summary>Whether a picture hides what lies behind it at this point.</summary>
    /// <returns>False also if there is no such picture.</returns>
    /// <param name="fromAnchor">The point, in pixels from the picture's anchor.</param>
    public bool Covers(string pictureName, Vector2 fromAnchor)
    {
        if (!renderedPictures.TryGetValue(pictureName, out var rendered))
        {
            rendered = Render(pictureName);
            renderedPictures[pictureName] = rendered;
        }
        if (rendered == null) return false;
        var (picture, pixels) = rendered.Value;
        // The stored pixels are only those of the drawn area, which begins somewhere inside the picture.
        var fromPictureCorner = fromAnchor + picture.Anchor;
        var fromDrawnArea = fromPictureCorner - new Vector2(picture.DrawnArea.Left, picture.DrawnArea.Top);
        var point = fromDrawnArea * PictureTable.Densities[SmallestSize];  // in pixels of the small picture
        var drawnSize = picture.DrawnSize(SmallestSize);
        bool isInside = point.X >= 0 && point.Y >= 0 && point.X < drawnSize.Width && point.Y < drawnSize.Height;
        if (!isInside) return false;
        int pixel = (int)point.Y * drawnSize.Width + (int)point.X;
        return pixels[pixel * 4 + 3] >= SolidAlpha;  // four bytes a pixel, the last one is alpha
    }

    (RenderedPicture, byte[])? Render(string pictureName)
    {
        if (!files.TryGetValue(pictureName, out string? file)) return null;
        var job = new PictureJob(pictureName, Group: "", context.Read(file), file);  // the group only matters for packing
        var picture = PictureStep.Render(job, drawings, context)?.Rendered;
        if (picture == null) return null;
        return (picture, picture.ReadPixels(SmallestSize));
    }
}
