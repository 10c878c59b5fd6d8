using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>The only way to the screen: game code never holds a native drawing object.</summary>
public sealed class Painter
{
    /// <summary>Draws a picture whose upper left corner lies at the origin of <paramref name="at"/>.</summary>
    /// <param name="at">From picture pixels to the pixels of what is painted.</param>
    /// <param name="glows">Adds its light instead of covering.</param>
    public void Picture(Picture picture, in Matrix3x2 at, SKColor tint, float alpha = 1, bool glows = false) =>
        throw new NotImplementedException("The painter draws with its first screen.");
}
