using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// The renderer's filters for pictures in other colours. PERF: filters are kept, because most colours are needed again in the next frame.
/// </summary>
sealed class ColourFilters : IDisposable
{
    const int MaxCount = 512;
    readonly Dictionary<(uint Tint, uint Overlay), SKColorFilter> known = [];

    /// <param name="tint">The picture's colours are multiplied with it.</param>
    /// <param name="overlay">This colour covers the picture, as strongly as its alpha says.</param>
    /// <returns>Null if the colours stay as they are.</returns>
    public SKColorFilter? Of(SKColor tint, SKColor overlay)
    {
        // A fading overlay would need a filter for each alpha. Eight neighbouring alphas look the same, so they share a filter.
        overlay = overlay.Alpha == 0 ? SKColors.Empty : overlay.WithAlpha((byte)(overlay.Alpha | 7));
        tint = tint.WithAlpha(255);  // the renderer gives the tint's alpha to its paint, not to the filter
        if (tint == SKColors.White && overlay == SKColors.Empty) return null;
        var key = ((uint)tint, (uint)overlay);
        if (known.TryGetValue(key, out var filter)) return filter;
        if (known.Count >= MaxCount) FreeAll();
        filter = Make(tint, overlay);
        known[key] = filter;
        return filter;
    }

    /// <summary>The filter first multiplies the picture with the tint, and then lays the overlay over it.</summary>
    static SKColorFilter Make(SKColor tint, SKColor overlay)
    {
        if (overlay == SKColors.Empty) return SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        var cover = SKColorFilter.CreateBlendMode(overlay, SKBlendMode.SrcATop);  // transparent pixels stay transparent
        if (tint == SKColors.White) return cover;
        using (cover)
        using (var multiply = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate))
            return SKColorFilter.CreateCompose(outer: cover, inner: multiply);
    }

    public void Dispose() => FreeAll();

    void FreeAll()
    {
        foreach (var filter in known.Values) filter.Dispose();
        known.Clear();
    }
}
