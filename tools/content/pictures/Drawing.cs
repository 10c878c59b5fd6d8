using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>An SVG drawing that is ready for the renderer, with its size in pixels of a 1920 x 1080 screen.</summary>
sealed record Drawing(string Svg, float Width, float Height)
{
    /// <summary>The point at which the game places the picture. If null, it is the middle.</summary>
    public Vector2? Anchor { get; init; }

    /// <summary>
    /// How many pixels are rendered beyond each side. It is 0 unless the drawing says <c>overflow="visible"</c>, because something in it is
    /// larger than its size.
    /// </summary>
    public int Margin { get; init; }
}
