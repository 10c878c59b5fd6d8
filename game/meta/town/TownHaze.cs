using SkiaSharp;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Bright air over the land behind the old walls: it lies far away, and the garden stands out.</summary>
sealed class TownHaze : Seen
{
    const float WallsAt = -9, Far = 60;
    static readonly SKColor air = new(0x80EAF6DC);

    /// <summary>Lies on the ground: a tile's square turned by 45 degrees and half as high.</summary>
    public static void Lay(SceneObject town, int order)
    {
        var flat = new SceneObject("haze", town) { Scale = new(1, .5f, 1) };
        new SceneObject("air", flat) { Angle = -45 }.Add(new TownHaze { Order = order });
    }

    protected override void Paint(Painter p)
    {
        float tile = Town.TileWidth / MathF.Sqrt(2);
        p.Area(new(-Far * tile, -Far * tile, Far * tile, WallsAt * tile), air);
        p.Area(new(-Far * tile, WallsAt * tile, WallsAt * tile, Far * tile), air);
    }
}
