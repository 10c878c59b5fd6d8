using System.Numerics;

namespace Wemble.Host;

/// <summary>Draws a picture as large as its seat, in its own proportions.</summary>
sealed class PictureFit(Sprite sprite, float? longerSide) : Component, IMeasured
{
    public Vector2 Measure(AvailableSpace room)
    {
        var own = Own;
        return longerSide is { } side ? own * (side / Math.Max(own.X, own.Y)) : own;
    }

    public void Arrange(Vector2 size)
    {
        var own = Own;
        sprite.Pivot = new(.5f, .5f);
        sprite.Size = own * Math.Min(size.X / own.X, size.Y / own.Y);
    }

    Vector2 Own => sprite.Picture is { } p ? new(p.Width, p.Height) : Vector2.One;
}
