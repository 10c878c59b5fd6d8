using System.Numerics;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>A picture that lies flat on the ground. X and Y are where its anchor lies, in pixels from tile (0, 0).</summary>
/// <param name="IsHazy">True if it lies behind the garden's old walls. The game then draws it paler.</param>
sealed record FlatPicture(string Picture, float X, float Y, float Scale = 1, bool IsHazy = false);

/// <summary>
/// Paints the ground of an area as a few large squares. Drawing its thousand tiles one by one would cost the game as much time as
/// everything else on the map. Squares that look the same share one picture.
/// </summary>
sealed class GroundPainter(BuildContext context)
{
    /// <summary>In pixels. Neighbouring squares overlap, because a thin line would be visible between their smoothed edges.</summary>
    const int SquareSide = 256, Overlap = 1, SideWithOverlap = SquareSide + Overlap * 2;

    /// <summary>A tile is a diamond of 128 x 64 pixels.</summary>
    const int HalfTileWidth = 64, HalfTileHeight = 32;

    /// <summary>
    /// How many pixels an area's ground reaches over its neighbours. Green ground fades out softly there. Dry ground only reaches far
    /// enough to leave no gap.
    /// </summary>
    const int GreenReach = 30, GreenBlur = 10, DryReach = 3;

    /// <summary>The names of the pictures that were painted already, by their SVG.</summary>
    readonly Dictionary<string, string> paintedSquares = [];

    /// <summary>Paints the ground of an area, in squares.</summary>
    /// <param name="isDry">True for the ground of a ruined area.</param>
    public List<FlatPicture> Paint(MapPlan plan, int area, bool isDry)
    {
        var paving = new Paving(plan.Paths, isDry);
        var squares = new List<FlatPicture>();
        int mapLeft = plan.Painted[0], mapTop = plan.Painted[1], mapRight = plan.Painted[2], mapBottom = plan.Painted[3];
        for (int top = mapTop; top < mapBottom; top += SquareSide)
        {
            for (int left = mapLeft; left < mapRight; left += SquareSide)
            {
                string? svg = DrawSquare(plan, paving, area, isDry, new(left, top));
                if (svg != null) squares.Add(new(RequestPicture(svg, plan, isDry), left, top));
            }
        }
        return squares;
    }

    /// <returns>The name of the picture with this SVG. If it is new, it is added to those that the build draws.</returns>
    string RequestPicture(string svg, MapPlan plan, bool isDry)
    {
        if (paintedSquares.TryGetValue(svg, out string? known)) return known;
        string name = $"ground-{FinishedPicture.HashOf([svg])[..8].ToLowerInvariant()}";
        paintedSquares[svg] = name;
        string groupInTown = isDry ? "ground-dry" : "ground-green";
        string group = plan.Map == Script.Lakeside ? "lakeside" : groupInTown;
        context.Shared<PictureJobs>().Add(new(name, group, svg, plan.File));
        return name;
    }

    /// <summary>
    /// Draws one square of an area's ground. It works like painting through a stencil: all tiles in the square are drawn, whatever area
    /// they belong to, but a mask shows only the tiles of this area and a narrow edge around them.
    /// </summary>
    /// <param name="corner">The upper left corner of the square.</param>
    /// <returns>The SVG of the square. Null if the area's ground can't be seen there.</returns>
    static string? DrawSquare(MapPlan plan, Paving paving, int area, bool isDry, Vector2 corner)
    {
        // The mask also needs the area's tiles beside the square, because the edge around these tiles can reach into the square.
        int edgeWidth = isDry ? DryReach : GreenReach + GreenBlur * 2;  // a blur can be seen up to about twice its size
        var tilesInMask = TilesAround(corner, edgeWidth).Where(tile => IsInArea(tile, plan, area)).ToList();
        if (tilesInMask.Count == 0) return null;
        var tilesInSquare = TilesAround(corner, Overlap).ToList();  // neighbouring squares overlap a little
        bool needsMask = tilesInSquare.Exists(tile => !IsInArea(tile, plan, area));

        var svg = new StringBuilder($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{SideWithOverlap}\" height=\"{SideWithOverlap}\" ")
            .Append($"viewBox=\"{-Overlap} {-Overlap} {SideWithOverlap} {SideWithOverlap}\" data-anchor=\"0 0\">");
        if (needsMask) svg.Append(Mask(Outline(tilesInMask), isDry));
        svg.Append(needsMask ? "<g mask=\"url(#own)\">" : "<g>");
        foreach (var tile in tilesInSquare)
        {
            var upperLeft = tile.MiddleInSquare - new Vector2(HalfTileWidth);  // a tile's picture is as high as it is wide
            foreach (string picture in paving.PicturesOf(tile.X, tile.Y))
                svg.Append($"<use href=\"picture:{picture}\" x=\"{upperLeft.X}\" y=\"{upperLeft.Y}\"/>");
        }

        // Makes the ground behind the garden's old walls paler.
        var tilesBehindWalls = tilesInSquare.FindAll(tile => plan.IsBehindWalls(tile.X + .5, tile.Y + .5));
        string paleColor = isDry ? "#EDEBCB" : "#EAF6DC";
        if (tilesBehindWalls.Count > 0)
            svg.Append($"<path d=\"{Outline(tilesBehindWalls)}\" fill=\"{paleColor}\" fill-opacity=\".5\"/>");
        return svg.Append("</g></svg>").ToString();
    }

    /// <summary>Whether the tile lies in the area, or behind the garden's walls with this area as the nearest one.</summary>
    static bool IsInArea(Tile tile, MapPlan plan, int area) => plan.NearestArea(tile.X + .5, tile.Y + .5) == area;

    /// <summary>The SVG of a mask that shows only the tiles of the area, and a little of the ground around them.</summary>
    static string Mask(string outline, bool isDry)
    {
        const string region = "x=\"-80\" y=\"-80\" width=\"416\" height=\"416\"";
        string edge = isDry ? $"stroke-width=\"{DryReach * 2}\"" : $"stroke-width=\"{GreenReach * 2}\" filter=\"url(#soft)\"";
        return $"<defs><filter id=\"soft\" filterUnits=\"userSpaceOnUse\" {region}><feGaussianBlur stdDeviation=\"{GreenBlur}\"/></filter>"
            + $"<mask id=\"own\" maskUnits=\"userSpaceOnUse\" {region}>"
            + $"<path d=\"{outline}\" fill=\"#FFF\" stroke=\"#FFF\" stroke-linejoin=\"round\" {edge}/></mask></defs>";
    }

    /// <summary>An SVG path around each tile.</summary>
    static string Outline(IEnumerable<Tile> tiles) => string.Concat(tiles.Select(tile =>
        $"M{tile.MiddleInSquare.X} {tile.MiddleInSquare.Y - HalfTileHeight}"
        + $"l{HalfTileWidth} {HalfTileHeight}l{-HalfTileWidth} {HalfTileHeight}l{-HalfTileWidth} {-HalfTileHeight}Z"));

    /// <param name="MiddleInSquare">In pixels from the corner of the square.</param>
    readonly record struct Tile(int X, int Y, Vector2 MiddleInSquare);

    /// <summary>All tiles in a square of the ground or near it, from the back to the front.</summary>
    /// <param name="corner">The upper left corner of the square.</param>
    /// <param name="maxDistance">How many pixels a tile may be away from the square.</param>
    static IEnumerable<Tile> TilesAround(Vector2 corner, int maxDistance)
    {
        const int tilesToCheck = 7;  // in each direction: tiles that are farther away never lie near the square
        var middleTile = MapSpace.ToTile(corner + new Vector2(SquareSide / 2));
        for (int y = (int)middleTile.Y - tilesToCheck; y <= middleTile.Y + tilesToCheck; y++)
        {
            for (int x = (int)middleTile.X - tilesToCheck; x <= middleTile.X + tilesToCheck; x++)
            {
                var tile = new Tile(x, y, MiddleInSquare: MapSpace.ToPixels(x + .5f, y + .5f) - corner);
                var nearestPointOfSquare = Vector2.Clamp(tile.MiddleInSquare, Vector2.Zero, new(SquareSide));
                if (IsNearTile(nearestPointOfSquare, tile, maxDistance)) yield return tile;
            }
        }
    }

    /// <summary>Whether a point lies on a tile, or at most this many pixels beside it.</summary>
    static bool IsNearTile(Vector2 point, Tile tile, int maxDistance)
    {
        var distance = Vector2.Abs(point - tile.MiddleInSquare);
        if (distance.X >= HalfTileWidth + maxDistance || distance.Y >= HalfTileHeight + maxDistance) return false;
        // The tile is a diamond. Its slanted side is the line x + 2 y = HalfTileWidth.
        float distanceToSide = (distance.X + 2 * distance.Y - HalfTileWidth) / MathF.Sqrt(5);
        return distanceToSide < maxDistance;
    }
}
