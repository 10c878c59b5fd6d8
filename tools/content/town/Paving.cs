namespace Wemble.ContentBuilder;

/// <summary>Which pictures make up a tile of the ground: lawn, or a path with its edges and rounded corners.</summary>
sealed class Paving
{
    readonly HashSet<(int X, int Y)> paved = [];
    readonly bool isDry;
    readonly string stones;

    /// <param name="isDry">Before anything is restored: dry grass and worn stones.</param>
    public Paving(int[][] paths, bool isDry)
    {
        this.isDry = isDry;
        stones = isDry ? "path-worn" : "path";
        foreach (int[] path in paths)
            for (int x = path[0]; x < path[2]; x++)
                for (int y = path[1]; y < path[3]; y++)
                {
                    bool isCorner = (x == path[0] || x == path[2] - 1) && (y == path[1] || y == path[3] - 1);
                    if (path.Length < 5 || !isCorner) paved.Add((x, y));
                }
    }

    public bool IsOpen(int x, int y) => !paved.Contains((x, y));

    public IEnumerable<string> PicturesOf(int x, int y)
    {
        if (IsOpen(x, y)) return Lawn(x, y);
        return RoundedCorner(x, y) is { } corner ? [.. Lawn(x, y), .. corner] : Path(x, y);
    }

    /// <summary>Strewn over the lawn, not painted into it: stretches of plain lawn then share one picture.</summary>
    public bool HasFlowers(int x, int y) => !isDry && IsOpen(x, y) && (x * 7 + y * 13 + x * y) % 17 == 0;

    IEnumerable<string> Lawn(int x, int y)
    {
        string grass = isDry ? "ground-dry" : "ground-grass";
        yield return (x + y) % 2 == 0 ? grass : $"{grass}-2";
    }

    /// <summary>Where two neighbouring sides are open the path is rounded, and the tile across takes up the curve.</summary>
    string[]? RoundedCorner(int x, int y)
    {
        var (side, across, dx, dy) = (IsOpen(x, y - 1), IsOpen(x - 1, y), IsOpen(x + 1, y), IsOpen(x, y + 1)) switch
        {
            (true, true, false, false) => ("n", "s", 1, 1),
            (true, false, true, false) => ("e", "w", -1, 1),
            (false, false, true, true) => ("s", "n", -1, -1),
            (false, true, false, true) => ("w", "e", 1, -1),
            _ => ("", "", 0, 0),
        };
        if (side == "") return null;
        return IsOpen(x + dx, y + dy) ? [$"{stones}-corner-{side}", $"{stones}-inner-{across}"] : [$"{stones}-corner-{side}"];
    }

    IEnumerable<string> Path(int x, int y)
    {
        bool ne = IsOpen(x, y - 1), nw = IsOpen(x - 1, y), se = IsOpen(x + 1, y), sw = IsOpen(x, y + 1);
        yield return !isDry ? "ground-path" : (x * 3 + y * 5) % 8 == 0 ? "ground-path-worn-2" : "ground-path-worn";
        if (ne) yield return $"{stones}-edge-ne";
        if (nw) yield return $"{stones}-edge-nw";
        if (se) yield return $"{stones}-edge-se";
        if (sw) yield return $"{stones}-edge-sw";
        if (!ne && !nw && IsOpen(x - 1, y - 1)) yield return $"{stones}-inner-n";
        if (!ne && !se && IsOpen(x + 1, y - 1)) yield return $"{stones}-inner-e";
        if (!se && !sw && IsOpen(x + 1, y + 1)) yield return $"{stones}-inner-s";
        if (!sw && !nw && IsOpen(x - 1, y + 1)) yield return $"{stones}-inner-w";
    }
}
