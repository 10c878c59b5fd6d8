namespace Wemble.Host;

/// <summary>
/// How a panel, button or ribbon grows: its ends keep their shape, the middle stretches. In the picture's own pixels.
/// </summary>
/// <param name="Top">0 with <paramref name="Bottom"/> 0: it stretches sideways only; scale it to its height first.</param>
public sealed record PictureStretch(float Left, float Top, float Right, float Bottom)
{
    /// <summary>The rows between which the thing itself lies; around them is air, gloss or shadow.</summary>
    public float UsedTop { get; init; }
    public float UsedBottom { get; init; }
}
