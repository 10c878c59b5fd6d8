using SkiaSharp;

namespace Wemble.Host;

/// <summary>Native filters for tinted pictures, kept: most tints come again in the next frame.</summary>
sealed class ColourFilters : IDisposable
{
    const int Most = 512;
    readonly Dictionary<(uint Tint, uint Wash), SKColorFilter> known = [];

    public SKColorFilter? Of(SKColor tint, SKColor wash)
    {
        // Fading washes would fill the store with steps that nobody can tell apart.
        wash = wash.Alpha == 0 ? SKColors.Empty : wash.WithAlpha((byte)(wash.Alpha | 7));
        tint = tint.WithAlpha(255);
        if (tint == SKColors.White && wash == SKColors.Empty) return null;
        if (known.TryGetValue(((uint)tint, (uint)wash), out var there)) return there;
        if (known.Count >= Most) Dispose();
        return known[((uint)tint, (uint)wash)] = Make(tint, wash);
    }

    static SKColorFilter Make(SKColor tint, SKColor wash)
    {
        if (wash == SKColors.Empty) return SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        var cover = SKColorFilter.CreateBlendMode(wash, SKBlendMode.SrcATop);
        if (tint == SKColors.White) return cover;
        using (cover)
        using (var multiply = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate))
            return SKColorFilter.CreateCompose(cover, multiply);
    }

    public void Dispose()
    {
        foreach (var filter in known.Values) filter.Dispose();
        known.Clear();
    }
}
