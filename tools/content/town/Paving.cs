namespace Wemble.ContentBuilder;

/// <summary>Decides which pictures make up each tile of the ground: lawn, or a path with edges and rounded corners.</summary>
sealed class Paving
{
    readonly HashSet<(int X, int Y)> pavedTiles = [];
    readonly bool isDry;

    /// <summary>The beginning of the names of all pictures of path edges.</summary>
    readonly string edgePicture;

    /// <param name="paths">Rectangles: left, top, right and bottom. A path with a fifth number has no tiles in its four corners.</param>
    /// <param name="isDry">True for the ground before an area is restored, with dry grass and worn stones.</param>
    public Paving(int[][] paths, bool isDry)
    {
        this.isDry = isDry;
        edgePicture = isDry ? "path-worn" : "path";
        foreach (int[] path in paths)
        {
            int left = path[0], top = path[1], right = path[2], bottom = path[3];
            bool lacksCorners = path.Length >= 5;
            for (int x = left; x < right; x++)
            {
                for (int y = top; y < bottom; y++)
                {
                    bool isCorner = (x == left || x == right - 1) && (y == top || y == bottom - 1);
                    if (!(isCorner && lacksCorners)) pavedTiles.Add((x, y));
                }
            }
        }
    }

    public bool IsPaved(int x, int y) => pavedTiles.Contains((x, y));

    /// <summary>The pictures of a tile, from the lowest to the uppermost.</summary>
    public IEnumerable<string> PicturesOf(int x, int y)
    {
        if (!IsPaved(x, y)) return [Lawn(x, y)];
        string[]? corner = RoundedCorner(x, y);
        return corner != null ? [Lawn(x, y), .. corner] : PathWithEdges(x, y);
    }

    /// <summary>
    /// Whether there are flowers on this tile. They are separate pictures over the lawn. If they were painted into the ground, large parts
    /// of plain lawn couldn't share one picture any more.
    /// </summary>
    public bool HasFlowers(int x, int y) => !isDry && !IsPaved(x, y) && (x * 7 + y * 13 + x * y) % 17 == 0;

    /// <summary>Two pictures take turns, like on a chessboard.</summary>
    string Lawn(int x, int y)
    {
        string grass = isDry ? "ground-dry" : "ground-grass";
        return (x + y) % 2 == 0 ? grass : $"{grass}-2";
    }

    /// <returns>
    /// The pictures of a tile where a path turns: it has lawn on two neighbouring sides, and the corner between them is rounded. If the
    /// path is narrow, lawn also touches the opposite corner, on the inside of the turn. Then that one is rounded too. Null for all other
    /// tiles.
    /// </returns>
    string[]? RoundedCorner(int x, int y)
    {
        bool lawnNE = HasLawn(x, y - 1), lawnNW = HasLawn(x - 1, y), lawnSE = HasLawn(x + 1, y), lawnSW = HasLawn(x, y + 1);
        // For example, a tile with lawn on both northern sides gets a rounded northern corner. The opposite corner is the southern one, and
        // dx and dy lead to the tile beyond it.
        var (corner, oppositeCorner, dx, dy) = (lawnNE, lawnNW, lawnSE, lawnSW) switch
        {
            (true, true, false, false) => ("n", "s", 1, 1),
            (true, false, true, false) => ("e", "w", -1, 1),
            (false, false, true, true) => ("s", "n", -1, -1),
            (false, true, false, true) => ("w", "e", 1, -1),
            _ => ("", "", 0, 0),
        };
        if (corner == "") return null;
        string rounded = $"{edgePicture}-corner-{corner}";
        return HasLawn(x + dx, y + dy) ? [rounded, $"{edgePicture}-inner-{oppositeCorner}"] : [rounded];
    }

    bool HasLawn(int x, int y) => !IsPaved(x, y);

    /// <summary>The pictures of a path tile: its ground, and edges where it touches lawn.</summary>
    IEnumerable<string> PathWithEdges(int x, int y)
    {
        bool lawnNE = HasLawn(x, y - 1), lawnNW = HasLawn(x - 1, y), lawnSE = HasLawn(x + 1, y), lawnSW = HasLawn(x, y + 1);
        bool isVeryWorn = (x * 3 + y * 5) % 8 == 0;  // every eighth tile
        string dryPath = isVeryWorn ? "ground-path-worn-2" : "ground-path-worn";
        yield return isDry ? dryPath : "ground-path";
        if (lawnNE) yield return $"{edgePicture}-edge-ne";
        if (lawnNW) yield return $"{edgePicture}-edge-nw";
        if (lawnSE) yield return $"{edgePicture}-edge-se";
        if (lawnSW) yield return $"{edgePicture}-edge-sw";

        // Lawn that only touches a corner of the tile.
        if (!lawnNE && !lawnNW && HasLawn(x - 1, y - 1)) yield return $"{edgePicture}-inner-n";
        if (!lawnNE && !lawnSE && HasLawn(x + 1, y - 1)) yield return $"{edgePicture}-inner-e";
        if (!lawnSE && !lawnSW && HasLawn(x + 1, y + 1)) yield return $"{edgePicture}-inner-s";
        if (!lawnSW && !lawnNW && HasLawn(x - 1, y + 1)) yield return $"{edgePicture}-inner-w";
    }
}
