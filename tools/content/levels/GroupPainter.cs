namespace Wemble.ContentBuilder;

/// <summary>
/// Paints a group of tiles in one colour and the tiles around it in others, so that a lesson can tell the player to tap this group.
/// Unpainted tiles keep random colours, because the boosters that a player takes into a level can only replace such tiles. A colour is
/// given as its index in <see cref="Target.Colours"/>.
/// </summary>
sealed class GroupPainter(LevelDraft level)
{
    /// <summary>The smallest group that leaves a rocket has this size.</summary>
    const int RocketSize = 5;

    static readonly (int X, int Y)[] directions = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    (double X, double Y) Middle => ((level.Shape.Width - 1) / 2.0, (level.Shape.Height - 1) / 2.0);

    /// <summary>Paints a group as near to this cell as possible.</summary>
    /// <returns>The cells of the group, beginning with the cell to tap. Null if there is no room.</returns>
    public List<(int X, int Y)>? PaintNear((int X, int Y) place, int size, int colour)
    {
        foreach (var tile in UnpaintedTiles().OrderBy(tile => Distance(tile, place)))
        {
            var group = FindGroup(tile, size, distance: other => Distance(other, place));
            if (group != null) return Paint(group, colour);
        }
        return null;
    }

    /// <summary>Paints a group beside a piece, the one nearest to the middle of the board that has room for it.</summary>
    /// <param name="under">True if the tile to tap must lie below the piece.</param>
    /// <returns>The cells of the group, beginning with the cell to tap, and the cells of the piece. Null if there is no room.</returns>
    public (List<(int X, int Y)> Group, List<(int X, int Y)> PieceCells)? PaintBeside(
        Piece piece, int size, int colour, bool under = false)
    {
        bool leavesRocket = size >= RocketSize;
        var piecesOfKind = level.AllCells().Where(c => c.Cell.Piece?.Name == piece.Name).OrderBy(c => Distance((c.X, c.Y), Middle));
        foreach (var (x, y, cell) in piecesOfKind)
        {
            List<(int X, int Y)> pieceCells =
                [.. level.AllCells().Where(c => (c.X, c.Y) == (x, y) || c.Cell.PartOf == (x, y)).Select(c => (c.X, c.Y))];
            var tilesToTap = pieceCells
                .SelectMany(part => directions.Select(step => (X: part.X + step.X, Y: part.Y + step.Y)))
                .Where(CanBeTapped)
                .OrderBy(tile => Distance(tile, Middle));
            foreach (var tapped in tilesToTap)
            {
                bool CanTake((int X, int Y) tile) => !leavesRocket || KeepsRocketInRow(tile, tapped.Y);
                var group = FindGroup(tapped, size, tile => Distance(tile, tapped), CanTake);
                if (group == null) continue;

                // Some pieces only react to their own colour. So the group gets the colour of the first ball, or the piece gets the group's
                // colour. Bubbles are left out, because their cell's colour is that of the tile inside.
                if (cell.Balls.Count > 0) colour = Array.IndexOf(Target.CellColours, cell.Balls[0]);
                if (cell.Colour != 0 && cell.Piece?.Name != "bubble") cell.Colour = Target.CellColours[colour];
                return (Paint(group, colour), pieceCells);
            }

            bool CanBeTapped((int X, int Y) tile)
            {
                if (!IsUnpainted(tile)) return false;
                if (under) return tile.Y > y;
                return !leavesRocket || KeepsRocketInRow(tile, y);
            }

            // When the group is gone, the rocket must lie in the piece's row to hit it. So the group may have no tiles below that row,
            // where the rocket would fall, and none in the piece's own columns.
            bool KeepsRocketInRow((int X, int Y) tile, int row) => tile.Y <= row && !pieceCells.Exists(part => part.X == tile.X);
        }
        return null;
    }

    /// <summary>Paints a group of tiles that all lie inside covers of this kind, for example inside bubbles.</summary>
    public List<(int X, int Y)>? PaintInside(Piece coverPiece, int size, int colour)
    {
        bool hasTileInside = coverPiece.Cover != 0;  // a crate, for example, has no tile inside
        if (!hasTileInside) return null;

        var coveredTiles = level.AllCells().Select(c => (c.X, c.Y)).Where(IsCovered).OrderBy(tile => Distance(tile, Middle));
        foreach (var firstTile in coveredTiles)
        {
            var group = FindGroup(firstTile, size, distance: tile => Distance(tile, firstTile), canTake: IsCovered);
            if (group != null) return Paint(group, colour);
        }
        return null;

        bool IsCovered((int X, int Y) tile) => level.Cells[tile.X, tile.Y].Piece?.Name == coverPiece.Name;
    }

    /// <summary>The square of the distance. A step up or down counts a little more than one to the side.</summary>
    static double Distance((double X, double Y) a, (double X, double Y) b) => (a.X - b.X) * (a.X - b.X) + (a.Y - b.Y) * (a.Y - b.Y) * 1.1;

    IEnumerable<(int X, int Y)> UnpaintedTiles() => level.AllCells().Select(c => (c.X, c.Y)).Where(IsUnpainted);

    /// <summary>Whether the cell has a tile with a random colour.</summary>
    bool IsUnpainted((int X, int Y) cell) =>
        level.Shape[cell.X, cell.Y] && level.Cells[cell.X, cell.Y] is { IsFreeTile: true, Colour: CellDraft.AnyColour };

    /// <summary>Finds unpainted tiles that touch each other. Near tiles are taken first, so that the group is compact.</summary>
    /// <returns>Null if there aren't enough.</returns>
    List<(int X, int Y)>? FindGroup(
        (int X, int Y) start, int size, Func<(int, int), double> distance, Func<(int X, int Y), bool>? canTake = null)
    {
        List<(int X, int Y)> group = [start];
        while (group.Count < size)
        {
            var candidates = Neighbours(group)
                .Where(tile => IsUnpainted(tile) && (canTake == null || canTake(tile)))
                .OrderBy(tile => distance(tile)).ThenBy(tile => tile.X)
                .ToList();
            if (candidates.Count == 0) return null;
            group.Add(candidates[0]);
        }
        return group;
    }

    static IEnumerable<(int X, int Y)> Neighbours(List<(int X, int Y)> group) =>
        group.SelectMany(cell => directions.Select(step => (cell.X + step.X, cell.Y + step.Y)))
            .Distinct()
            .Where(cell => !group.Contains(cell));

    /// <summary>
    /// Gives the group its colour, and the unpainted tiles around it the other colours in turn, so that none of them belongs to the group.
    /// </summary>
    List<(int X, int Y)> Paint(List<(int X, int Y)> group, int colour)
    {
        foreach (var (x, y) in group) level.Cells[x, y].Colour = Target.CellColours[colour];
        int otherColour = 0;
        foreach (var (x, y) in Neighbours(group).Where(IsUnpainted).ToList())
        {
            if (otherColour == colour) otherColour = (otherColour + 1) % level.ColourCount;
            level.Cells[x, y].Colour = Target.CellColours[otherColour];
            otherColour = (otherColour + 1) % level.ColourCount;
        }
        return group;
    }
}
