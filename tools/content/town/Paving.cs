namespace Wemble.ContentBuilder;

/// <summary>Decides which pictures make up each tile of the ground: lawn, or a path with edges and rounded corners.</summary>
sealed class Paving
{
    readonly HashSet<(int X, int Y)> pavedTiles = [];
    readonly bool isDry;

    /// <summary>The beginning of the names of all pictures of path edges.</summary>
    readonly string pathPicturePrefix;

    /// <param name="paths">Rectangles: left, top, right and bottom. A path with a fifth number has no tiles in its four corners.</param>
    /// <param name="isDry">True for the ground before an area is restored, with dry grass and worn stones.</param>
    public Paving(int[][] paths, bool isDry)
    {
        this.isDry = isDry;
        pathPicturePrefix = isDry ? "path-worn" : "path";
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
        string? roundedCorner = RoundedCorner(x, y);
        if (roundedCorner != null) return [Lawn(x, y), roundedCorner, .. InnerCorners(x, y)];
        return [PathGround(x, y), .. Edges(x, y), .. InnerCorners(x, y)];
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

    string PathGround(int x, int y)
    {
        if (!isDry) return "ground-path";
        bool isVeryWorn = (x * 3 + y * 5) % 8 == 0;  // every eighth tile
        return isVeryWorn ? "ground-path-worn-2" : "ground-path-worn";
    }

    /// <summary>On which sides of a tile there is lawn. The map's northern corner is where x and y are smallest.</summary>
    (bool NE, bool NW, bool SE, bool SW) LawnBeside(int x, int y) =>
        (!IsPaved(x, y - 1), !IsPaved(x - 1, y), !IsPaved(x + 1, y), !IsPaved(x, y + 1));

    /// <returns>The picture of a path that turns here. Null if the path has no outer corner on this tile.</returns>
    string? RoundedCorner(int x, int y) => LawnBeside(x, y) switch
    {
        (NE: true, NW: true, SE: false, SW: false) => $"{pathPicturePrefix}-corner-n",
        (NE: true, NW: false, SE: true, SW: false) => $"{pathPicturePrefix}-corner-e",
        (NE: false, NW: false, SE: true, SW: true) => $"{pathPicturePrefix}-corner-s",
        (NE: false, NW: true, SE: false, SW: true) => $"{pathPicturePrefix}-corner-w",
        _ => null,
    };

    /// <summary>The edges of a path, on the sides where it touches lawn.</summary>
    IEnumerable<string> Edges(int x, int y)
    {
        var lawn = LawnBeside(x, y);
        if (lawn.NE) yield return $"{pathPicturePrefix}-edge-ne";
        if (lawn.NW) yield return $"{pathPicturePrefix}-edge-nw";
        if (lawn.SE) yield return $"{pathPicturePrefix}-edge-se";
        if (lawn.SW) yield return $"{pathPicturePrefix}-edge-sw";
    }

    /// <summary>The corners of a path that touch lawn, though the sides next to them don't.</summary>
    IEnumerable<string> InnerCorners(int x, int y)
    {
        var lawn = LawnBeside(x, y);
        if (!lawn.NE && !lawn.NW && !IsPaved(x - 1, y - 1)) yield return $"{pathPicturePrefix}-inner-n";
        if (!lawn.NE && !lawn.SE && !IsPaved(x + 1, y - 1)) yield return $"{pathPicturePrefix}-inner-e";
        if (!lawn.SE && !lawn.SW && !IsPaved(x + 1, y + 1)) yield return $"{pathPicturePrefix}-inner-s";
        if (!lawn.SW && !lawn.NW && !IsPaved(x - 1, y + 1)) yield return $"{pathPicturePrefix}-inner-w";
    }
}
