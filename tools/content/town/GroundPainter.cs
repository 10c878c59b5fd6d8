using System.Numerics;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>A picture that lies flat, with its anchor at these pixels from tile (0, 0).</summary>
/// <param name="IsHazy">It stands behind the old walls.</param>
sealed record FlatPicture(string Picture, float X, float Y, float Scale = 1, bool IsHazy = false);

/// <summary>
/// Paints the ground of an area in squares: a thousand tiles drawn one by one would cost as much as everything else on the map.
/// Squares that look alike share one picture.
/// </summary>
sealed class GroundPainter(BuildContext context)
{
    // Squares overlap: their smooth edges would let a line shine through.
    const int Side = 256, Overlap = 1, Whole = Side + Overlap * 2, HalfTile = 64, QuarterTile = 32;

    // Green runs out softly over its neighbours; dry ground only reaches far enough under them to leave no seam.
    const int GreenReach = 30, GreenBlur = 10, DryReach = 3;

    readonly Dictionary<string, string> painted = [];

    public List<FlatPicture> Paint(MapPlan plan, int area, bool isDry)
    {
        var paving = new Paving(plan.Paths, isDry);
        var squares = new List<FlatPicture>();
        for (int top = plan.Painted[1]; top < plan.Painted[3]; top += Side)
            for (int left = plan.Painted[0]; left < plan.Painted[2]; left += Side)
                if (Draw(plan, paving, area, isDry, new(left, top)) is { } svg) squares.Add(new(NameOf(svg, plan, isDry), left, top));
        return squares;
    }

    string NameOf(string svg, MapPlan plan, bool isDry)
    {
        if (painted.TryGetValue(svg, out string? known)) return known;
        string name = painted[svg] = $"ground-{DrawnPicture.KeyOf([svg])[..8].ToLowerInvariant()}";
        context.Shared<PictureJobs>().Add(new(name, plan.Map > 1 ? "lakeside" : isDry ? "ground-dry" : "ground-green", svg, plan.File));
        return name;
    }

    /// <summary>Null when nothing of the area lies in the square.</summary>
    static string? Draw(MapPlan plan, Paving paving, int area, bool isDry, Vector2 corner)
    {
        int reach = isDry ? DryReach : GreenReach + GreenBlur * 2;
        var near = TilesAround(corner, reach).ToList();
        var own = near.FindAll(t => plan.OwnerOf(t.X + .5, t.Y + .5) == area);
        if (own.Count == 0) return null;
        var tiles = TilesAround(corner, Overlap).ToList();
        bool isWhole = tiles.TrueForAll(own.Contains);

        var svg = new StringBuilder($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{Whole}\" height=\"{Whole}\" ")
            .Append($"viewBox=\"{-Overlap} {-Overlap} {Whole} {Whole}\" data-anchor=\"0 0\">");
        if (!isWhole) svg.Append(Mask(Outline(own), isDry));
        svg.Append(isWhole ? "<g>" : "<g mask=\"url(#own)\">");
        foreach (var tile in tiles)
            foreach (string picture in paving.PicturesOf(tile.X, tile.Y))
                svg.Append($"<use href=\"picture:{picture}\" x=\"{tile.At.X - HalfTile}\" y=\"{tile.At.Y - HalfTile}\"/>");
        if (tiles.FindAll(t => plan.AreaAt(t.X + .5, t.Y + .5) == 0) is [_, ..] outside)
            svg.Append($"<path d=\"{Outline(outside)}\" fill=\"{(isDry ? "#EDEBCB" : "#EAF6DC")}\" fill-opacity=\".5\"/>");
        return svg.Append("</g></svg>").ToString();
    }

    static string Mask(string outline, bool isDry)
    {
        const string region = "x=\"-80\" y=\"-80\" width=\"416\" height=\"416\"";
        return $"<defs><filter id=\"soft\" filterUnits=\"userSpaceOnUse\" {region}><feGaussianBlur stdDeviation=\"{GreenBlur}\"/></filter>"
            + $"<mask id=\"own\" maskUnits=\"userSpaceOnUse\" {region}><path d=\"{outline}\" fill=\"#FFF\" stroke=\"#FFF\" stroke-linejoin=\"round\" "
            + (isDry ? $"stroke-width=\"{DryReach * 2}\"" : $"stroke-width=\"{GreenReach * 2}\" filter=\"url(#soft)\"") + "/></mask></defs>";
    }

    static string Outline(IEnumerable<Tile> tiles) => string.Concat(tiles.Select(t =>
        $"M{t.At.X} {t.At.Y - QuarterTile}l{HalfTile} {QuarterTile}l{-HalfTile} {QuarterTile}l{-HalfTile} {-QuarterTile}Z"));

    /// <param name="At">Its middle, from the square's corner.</param>
    readonly record struct Tile(int X, int Y, Vector2 At);

    /// <summary>All that come so near to the square, from the back to the front.</summary>
    static IEnumerable<Tile> TilesAround(Vector2 corner, int reach)
    {
        const int around = 7;
        var middle = MapSpace.ToTile(corner + new Vector2(Side / 2));
        for (int y = (int)middle.Y - around; y <= middle.Y + around; y++)
            for (int x = (int)middle.X - around; x <= middle.X + around; x++)
            {
                var at = MapSpace.ToPixels(x + .5f, y + .5f) - corner;
                var away = Vector2.Abs(at - Vector2.Clamp(at, Vector2.Zero, new(Side)));
                // To the diamond's slanted side; its tips are no nearer.
                if ((away.X + away.Y * 2 - HalfTile) / MathF.Sqrt(5) < reach && away.X < HalfTile + reach && away.Y < QuarterTile + reach)
                    yield return new(x, y, at);
            }
    }
}
