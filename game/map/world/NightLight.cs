using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>The shine of a lamp, a fire or a string of lanterns, over the veil. By day there is none.</summary>
sealed class NightLight(PicturePart part) : Drawable
{
    const float LeastHalo = 210, HaloShare = 1.5f;

    readonly Nightfall night = Run.Current.Get<Nightfall>();
    readonly Picture halo = Run.Current.Get<Pictures>().Of("fx-glow");

    protected override void Paint(Painter p)
    {
        if (night.Darkness is not (> 0 and var darkness)) return;
        var lit = part.Picture.DrawnArea;
        var size = Vector2.Max(new(LeastHalo), new Vector2(lit.Width, lit.Height) * HaloShare) / new Vector2(halo.Width, halo.Height);
        var middle = new Vector2(lit.MidX, lit.MidY) - part.Picture.Anchor;
        p.Picture(halo, Matrix3x2.CreateTranslation(-halo.Anchor) * Matrix3x2.CreateScale(size) * Matrix3x2.CreateTranslation(middle),
            new(0xFFFFA83C), darkness * .4f, glows: true);
        p.Picture(part.Picture, part.Placed, new SKColor(0xFFFFE0A0), darkness * .75f, glows: true);
    }
}
