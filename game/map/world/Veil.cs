using SkiaSharp;
using Wemble.Host;

namespace Wemble.Map;

/// <summary>Dusk or night over the whole map. It is fixed to the world, so that dragging paints nothing anew.</summary>
sealed class Veil(SKColor colour) : Seen
{
    const float Reach = 4096;

    public static Veil Of(string look) => new(new SKColor(look == "night" ? 0x80161A52u : 0x48B8483Cu)) { Order = MapOrders.Veil };

    protected override void Paint(Painter p) => p.Area(new(-Reach, -Reach, Reach, Reach), colour);
}
