using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// Lets a lamp, a fire or a string of lanterns shine at night. The light is drawn over the <see cref="Veil"/>. By day nothing is drawn.
/// </summary>
/// <param name="part">The shining part of a picture.</param>
sealed class NightLight(PicturePart part) : Drawable
{
    /// <summary>The light's halo is HaloScale times as large as the shining part, but at least MinHaloSize pixels.</summary>
    const float HaloScale = 1.5f, MinHaloSize = 210;

    static readonly SKColor haloColour = new(0xFFFFA83C), lampColour = new(0xFFFFE0A0);

    readonly MapVeils veils = Run.Current.Get<MapVeils>();
    readonly Picture halo = Run.Current.Get<Pictures>().Of("fx-glow");

    protected override void Paint(Painter p)
    {
        float darkness = veils.Darkness;
        if (darkness <= 0) return;

        var area = part.Picture.DrawnArea;
        var haloSize = Vector2.Max(new(MinHaloSize), new Vector2(area.Width, area.Height) * HaloScale);
        var haloScale = haloSize / new Vector2(halo.Width, halo.Height);
        var middle = new Vector2(area.MidX, area.MidY) - part.Picture.Anchor;

        // The halo stays still while the part itself sways or flickers, so it doesn't use the part's transform.
        var haloTransform =
            Matrix3x2.CreateTranslation(-halo.Anchor) * Matrix3x2.CreateScale(haloScale) * Matrix3x2.CreateTranslation(middle);
        p.Picture(halo, haloTransform, haloColour, alpha: darkness * .4f, glows: true);
        p.Picture(part.Picture, part.Transform, lampColour, alpha: darkness * .75f, glows: true);
    }
}
