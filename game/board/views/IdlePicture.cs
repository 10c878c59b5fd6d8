using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>A picture that nods or breathes for ever. PERF: it is only worked out where it is painted.</summary>
sealed class IdlePicture(Picture picture, double seconds) : Drawable
{
    /// <summary>How far it moves, in picture pixels, y down.</summary>
    public Vector2 Nod { get; init; }

    /// <summary>How much larger it gets.</summary>
    public float Swell { get; init; }

    /// <summary>Seconds by which it is ahead of its like.</summary>
    public double Ahead { get; init; }

    protected override void Paint(Painter p)
    {
        float way = .5f - .5f * (float)Math.Cos((Clock.Time + Ahead) / seconds * Math.Tau);
        p.Picture(picture, Matrix3x2.CreateTranslation(-picture.Anchor) * Matrix3x2.CreateScale(1 + Swell * way) * Matrix3x2.CreateTranslation(Nod * way), SKColors.White);
    }
}
