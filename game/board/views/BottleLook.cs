using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>A bottle with its drink up to some height. The drink lies between the back of the glass and its front.</summary>
sealed class BottleLook : Drawable
{
    const float Foam = 7;
    static readonly SKColor light = SKColors.White.WithAlpha(120);

    Picture back = null!, drink = null!, front = null!;

    /// <summary>Null once it has flown off.</summary>
    public Picture? Cork { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Level { get; set; }

    public void Show(string name)
    {
        var pictures = Run.Get<Pictures>();
        (back, drink, front, Cork) = (pictures.Of($"{name}#back"), pictures.Of($"{name}#liquid"), pictures.Of($"{name}#rest"), pictures.Of($"{name}#cork"));
    }

    protected override void Paint(Painter p)
    {
        PaintWhole(p, back);
        if (Level > 0) PaintDrink(p);
        if (Cork is { } cork) PaintWhole(p, cork);
        PaintWhole(p, front);
    }

    static void PaintWhole(Painter p, Picture picture) => p.Picture(picture, Matrix3x2.CreateTranslation(Middle(picture)), SKColors.White);

    /// <summary>Its upper edge is lit, as wide as the glass is there.</summary>
    void PaintDrink(Painter p)
    {
        var full = drink.DrawnArea;
        float top = full.Bottom - full.Height * Level, below = Math.Min(top + Foam, full.Bottom);
        PaintBand(p, top, below, light);
        PaintBand(p, below, full.Bottom, default);
    }

    void PaintBand(Painter p, float top, float bottom, SKColor wash)
    {
        if (bottom <= top) return;
        var band = new SKRect(drink.DrawnArea.Left, top, drink.DrawnArea.Right, bottom);
        p.PartOf(drink, band, Matrix3x2.CreateTranslation(Middle(drink) + new Vector2(band.Left, band.Top)), wash);
    }

    static Vector2 Middle(Picture picture) => new(-picture.Width / 2, -picture.Height / 2);
}
