using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// A picture that moves or swells back and forth all the time. PERF: the movement is only calculated when the picture is painted.
/// </summary>
/// <param name="seconds">How long one movement there and back takes.</param>
sealed class IdlePicture(Picture picture, double seconds) : Drawable
{
    /// <summary>How far the picture moves, in picture pixels. Y grows downwards.</summary>
    public Vector2 Bounce { get; init; }

    /// <summary>How much larger the picture gets. .1 is ten percent.</summary>
    public float Growth { get; init; }

    /// <summary>Starts the movement at a later point, so that equal pictures don't all move in step.</summary>
    public double SecondsAhead { get; init; }

    protected override void Paint(Painter p)
    {
        float progress = .5f - .5f * (float)Math.Cos((Clock.Time + SecondsAhead) / seconds * Math.Tau);
        var matrix = Matrix3x2.CreateTranslation(-picture.Anchor)
            * Matrix3x2.CreateScale(1 + Growth * progress)
            * Matrix3x2.CreateTranslation(Bounce * progress);
        p.DrawPicture(picture, matrix, SKColors.White);
    }
}
