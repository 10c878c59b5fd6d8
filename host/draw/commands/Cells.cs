using SkiaSharp;

namespace Wemble.Host;

/// <summary>The squares of the world's pixels by which changes are noticed.</summary>
static class Cells
{
    const int Shift = 6;
    public const int Side = 1 << Shift;

    /// <summary>The columns and rows that these pixels touch.</summary>
    public static SKRectI Around(SKRectI pixels) =>
        new(pixels.Left >> Shift, pixels.Top >> Shift, pixels.Right + Side - 1 >> Shift, pixels.Bottom + Side - 1 >> Shift);

    public static SKRectI ToPixels(SKRectI cells) => new(cells.Left * Side, cells.Top * Side, cells.Right * Side, cells.Bottom * Side);

    /// <summary>Empty also where the two only touch.</summary>
    public static SKRectI Shared(in SKRectI a, in SKRectI b)
    {
        var both = new SKRectI(Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top), Math.Min(a.Right, b.Right), Math.Min(a.Bottom, b.Bottom));
        return both.Right > both.Left && both.Bottom > both.Top ? both : SKRectI.Empty;
    }
}
