using System.Numerics;

namespace Wemble.Host;

/// <summary>Makes a sprite as large as its layout allows, in the picture's own proportions.</summary>
/// <param name="longerSide">The desired length of the picture's longer side. Null for the picture's own size.</param>
sealed class PictureFit(Sprite sprite, float? longerSide) : Component, IMeasured
{
    public Vector2 Measure(AvailableSpace space)
    {
        var size = PictureSize;
        return longerSide is { } side ? size * (side / Math.Max(size.X, size.Y)) : size;
    }

    public void Arrange(Vector2 size)
    {
        var pictureSize = PictureSize;
        sprite.Pivot = new(.5f, .5f);
        sprite.Size = pictureSize * Math.Min(size.X / pictureSize.X, size.Y / pictureSize.Y);
    }

    Vector2 PictureSize => sprite.Picture is { } p ? new(p.Width, p.Height) : Vector2.One;
}
