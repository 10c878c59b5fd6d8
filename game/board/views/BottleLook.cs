using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>Draws a bottle that is partly filled. The drink is drawn between the back and the front of the glass.</summary>
sealed class BottleLook : Drawable
{
    const float FoamHeight = 7;
    static readonly SKColor foamColour = SKColors.White.WithAlpha(120);

    Picture back = null!, drink = null!, front = null!;

    /// <summary>Null after the cork has flown off.</summary>
    public Picture? Cork { get; set; }

    /// <summary>How full the bottle is, from 0 to 1.</summary>
    public float FillLevel { get; set; }

    /// <param name="name">A picture that consists of the parts back, liquid, rest and cork.</param>
    public void Show(string name)
    {
        var pictures = Run.Get<Pictures>();
        back = pictures.Of($"{name}#back");
        drink = pictures.Of($"{name}#liquid");
        front = pictures.Of($"{name}#rest");
        Cork = pictures.Of($"{name}#cork");
    }

    protected override void Paint(Painter p)
    {
        PaintWhole(p, back);
        if (FillLevel > 0) PaintDrink(p);
        if (Cork != null) PaintWhole(p, Cork);
        PaintWhole(p, front);
    }

    static void PaintWhole(Painter p, Picture picture) =>
        p.DrawPicture(picture, Matrix3x2.CreateTranslation(UpperLeftCorner(picture)), SKColors.White);

    /// <summary>Paints the lower part of the drink's picture, with a bright strip of foam at its upper edge.</summary>
    void PaintDrink(Painter p)
    {
        var full = drink.DrawnArea;
        float top = full.Bottom - full.Height * FillLevel;
        float foamBottom = Math.Min(top + FoamHeight, full.Bottom);
        PaintBand(p, top, foamBottom, overlay: foamColour);
        PaintBand(p, foamBottom, full.Bottom, overlay: default);
    }

    void PaintBand(Painter p, float top, float bottom, SKColor overlay)
    {
        if (bottom <= top) return;
        var band = new SKRect(drink.DrawnArea.Left, top, drink.DrawnArea.Right, bottom);
        p.DrawPart(drink, band, Matrix3x2.CreateTranslation(UpperLeftCorner(drink) + new Vector2(band.Left, band.Top)), overlay);
    }

    /// <summary>Where the picture's corner is if its centre is at the origin.</summary>
    static Vector2 UpperLeftCorner(Picture picture) => new(-picture.Width / 2, -picture.Height / 2);
}
