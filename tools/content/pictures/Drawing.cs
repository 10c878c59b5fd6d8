using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>A drawing put together, ready for the renderer, with its size in reference pixels.</summary>
sealed record Drawing(string Svg, float Width, float Height)
{
    public Vector2? Anchor { get; init; }

    /// <summary>Drawn on all sides beyond the size, for what reaches out of it: <c>overflow="visible"</c>.</summary>
    public int Margin { get; init; }
}
