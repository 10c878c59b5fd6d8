using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>Bobs over the thing that a lesson speaks of.</summary>
sealed class PointingArrow : Drawable
{
    const float Size = .6f, Bob = 12;

    readonly Picture arrow = Run.Current.Get<Pictures>().Of("hint-arrow");

    protected override void Paint(Painter p) => p.Picture(arrow, Matrix3x2.CreateTranslation(-arrow.Width / 2, -arrow.Height)
        * Matrix3x2.CreateScale(Size) * Matrix3x2.CreateTranslation(0, -Bob * Math.Abs((float)Math.Sin(Clock.Time * 4))), SKColors.White);
}
