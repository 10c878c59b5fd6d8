using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// The world's pixels are divided into square cells. If something has changed, only the cells that it touches are drawn again.
/// </summary>
static class Cells
{
    const int SideBits = 6;

    /// <summary>The width and height of a cell in pixels.</summary>
    public const int Side = 1 << SideBits;

    /// <summary>Returns the columns and rows of the cells that an area of pixels touches.</summary>
    public static SKRectI Around(SKRectI pixels) => new(
        pixels.Left >> SideBits, pixels.Top >> SideBits,
        pixels.Right + Side - 1 >> SideBits, pixels.Bottom + Side - 1 >> SideBits);  // rounded up

    public static SKRectI ToPixels(SKRectI cells) => new(cells.Left * Side, cells.Top * Side, cells.Right * Side, cells.Bottom * Side);

    /// <summary>Returns what two rectangles have in common. Unlike SKRectI.Intersect, it returns Empty if they only touch.</summary>
    public static SKRectI Intersection(in SKRectI a, in SKRectI b)
    {
        var shared = new SKRectI(
            Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top),
            Math.Min(a.Right, b.Right), Math.Min(a.Bottom, b.Bottom));
        return shared.Right > shared.Left && shared.Bottom > shared.Top ? shared : SKRectI.Empty;
    }
}
