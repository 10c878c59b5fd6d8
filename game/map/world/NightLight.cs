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
        float townDarkness = veils.Darkness;
        if (townDarkness <= 0) return;

        var lamp = part.Picture.DrawnArea;

        // The lamp's anchor lies at (0, 0) when the lamp is drawn.
        var lampMiddle = new Vector2(lamp.MidX, lamp.MidY) - part.Picture.Anchor;
        var haloSize = Vector2.Max(new(MinHaloSize), new Vector2(lamp.Width, lamp.Height) * HaloScale);

        // Move the halo's middle to (0, 0), scale the halo, then move its middle to the lamp's middle. The halo stays still, even if the
        // lamp sways.
        var pictureSize = new Vector2(halo.Width, halo.Height);
        var haloTransform = Matrix3x2.CreateTranslation(-pictureSize / 2);
        haloTransform *= Matrix3x2.CreateScale(haloSize / pictureSize);
        haloTransform *= Matrix3x2.CreateTranslation(lampMiddle);
        p.DrawPicture(halo, haloTransform, haloColour, alpha: townDarkness * .4f, glows: true);
        p.DrawPicture(part.Picture, part.Transform, lampColour, alpha: townDarkness * .75f, glows: true);
    }
}
