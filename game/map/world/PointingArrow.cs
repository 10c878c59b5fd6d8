using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>An arrow that moves up and down over an element during a tutorial.</summary>
sealed class PointingArrow : Drawable
{
    const float Scale = .6f, HopHeight = 12;

    readonly Picture arrow = Run.Current.Get<Pictures>().Of("hint-arrow");

    protected override void Paint(Painter p)
    {
        float hop = HopHeight * Math.Abs((float)Math.Sin(Clock.Time * 4));

        // The arrow's tip points to the object's place.
        var tipToOrigin = Matrix3x2.CreateTranslation(-arrow.Width / 2, -arrow.Height);
        p.DrawPicture(arrow, tipToOrigin * Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateTranslation(0, -hop), SKColors.White);
    }
}
