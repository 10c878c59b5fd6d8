/*
 * Builds the ground once, on creation, as a list of pictures with fixed places, which each paint
 * draws from first to last. The paved tiles are collected before any is laid, since a tile's
 * pictures depend on its neighbours. Then each tile that is near gets lawn or path, and the
 * channels follow. The order of laying is the order of drawing, so whatever must lie on top is
 * laid later.
 */
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Lawn, paths and water: the tiles under everything else.</summary>
sealed class TownGround(TownPlan plan, Func<float, float, bool> isNear) : Seen
{
    readonly List<(Picture Picture, Matrix3x2 Place)> tiles = [];
    HashSet<(int X, int Y)> paved = [];

    protected override void Created()
    {
        paved = PavedTiles();
        for (int y = -60; y < 60; y++)
            for (int x = -60; x < 60; x++)
                if (isNear(x + .5f, y + .5f)) LayTile(x, y);
        foreach (var channel in plan.Ground.Channels) LayChannel(channel);
    }

    HashSet<(int, int)> PavedTiles()
    {
        var tiles = new HashSet<(int, int)>();
        foreach (int[] path in plan.Ground.Paths)
            for (int x = path[0]; x < path[2]; x++)
                for (int y = path[1]; y < path[3]; y++)
                {
                    // The end values are exclusive. A fifth number, whatever its value, leaves out
                    // the four corners: [0, 0, 3, 2, 1] paves only (1, 0) and (1, 1).
                    bool isCorner = (x == path[0] || x == path[2] - 1) && (y == path[1] || y == path[3] - 1);
                    if (path.Length < 5 || !isCorner) tiles.Add((x, y));
                }
        return tiles;
    }

    void LayTile(int x, int y)
    {
        if (!paved.Contains((x, y))) LayLawn(x, y);
        else if (RoundedCorner(x, y) is { } corner)
        {
            LayLawn(x, y);
            Lay($"path-corner-{corner.Side}", x, y);
            // The tile across lies diagonally between the two paved sides. If it is open, the path
            // bends here one tile wide and needs its inner corner too.
            if (!paved.Contains((x + corner.Dx, y + corner.Dy))) Lay($"path-inner-{corner.Opposite}", x, y);
        }
        else LayPath(x, y);
    }

    void LayLawn(int x, int y)
    {
        Lay((x + y) % 2 == 0 ? "ground-grass" : "ground-grass-2", x, y);
        // Depends on the position alone: (1, 8) gives 119 = 7 × 17 and has flowers, (1, 0) gives 7
        // and has none.
        if (HasFlowers(x, y)) Lay("ground-flowers", x, y);
    }

    /// <summary>Here and there, but the same in each run.</summary>
    static bool HasFlowers(int x, int y) => (x * 7 + y * 13 + x * y) % 17 == 0;

    bool IsOpen(int x, int y) => !paved.Contains((x, y));

    /// <summary>Where two neighbouring sides are open the path is rounded. The way leads to the tile across.</summary>
    (char Side, char Opposite, int Dx, int Dy)? RoundedCorner(int x, int y) =>
        (IsOpen(x, y - 1), IsOpen(x - 1, y), IsOpen(x + 1, y), IsOpen(x, y + 1)) switch
        {
            (true, true, false, false) => ('n', 's', 1, 1),
            (true, false, true, false) => ('e', 'w', -1, 1),
            (false, false, true, true) => ('s', 'n', -1, -1),
            (false, true, false, true) => ('w', 'e', 1, -1),
            _ => null,
        };

    void LayPath(int x, int y)
    {
        bool ne = IsOpen(x, y - 1), nw = IsOpen(x - 1, y), se = IsOpen(x + 1, y), sw = IsOpen(x, y + 1);
        Lay("ground-path", x, y);
        if (ne) Lay("path-edge-ne", x, y);
        if (nw) Lay("path-edge-nw", x, y);
        if (se) Lay("path-edge-se", x, y);
        if (sw) Lay("path-edge-sw", x, y);
        // An inner corner is needed only where both adjoining sides are paved and the diagonal
        // tile is open; an open side already has its edge.
        if (!ne && !nw && IsOpen(x - 1, y - 1)) Lay("path-inner-n", x, y);
        if (!ne && !se && IsOpen(x + 1, y - 1)) Lay("path-inner-e", x, y);
        if (!se && !sw && IsOpen(x + 1, y + 1)) Lay("path-inner-s", x, y);
        if (!sw && !nw && IsOpen(x - 1, y + 1)) Lay("path-inner-w", x, y);
    }

    void LayChannel(TownChannel channel)
    {
        bool isAlongX = channel.File.EndsWith("-x", StringComparison.Ordinal);
        for (int i = 0; i < channel.Pieces; i++)
        {
            // Channel positions are used as they stand, without the half tile that Lay adds to
            // reach a tile's middle.
            float x = channel.X + (isAlongX ? i : 0), y = channel.Y + (isAlongX ? 0 : i);
            if (isNear(x, y)) LayAt(channel.File, x, y);
        }
    }

    void Lay(string picture, int x, int y) => LayAt(picture, x + .5f, y + .5f);

    void LayAt(string name, float x, float y)
    {
        var picture = Run.Get<Pictures>().Of(name);
        tiles.Add((picture, Matrix3x2.CreateTranslation(Town.ToPixels(x, y) - picture.Anchor)));
    }

    protected override void Paint(Painter p)
    {
        foreach (var (picture, place) in tiles) p.Picture(picture, place, SKColors.White);
    }
}
