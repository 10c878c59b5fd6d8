namespace Wemble.Board;

/// <summary>Lets the grass grow after each move, unless the move has cleared some grass or a special still works.</summary>
public sealed class BuxusController
{
    readonly Grid grid;
    readonly List<Buxus> grass = [];
    int removedThisMove;

    internal BuxusController(Grid grid)
    {
        this.grid = grid;
        grid.MoveSpent += SpreadNewJelly;
    }

    internal void Add(Buxus item) => grass.Add(item);

    internal void Remove(Buxus item)
    {
        if (grass.Remove(item)) removedThisMove++;
    }

    /// <summary>Called after each move. "Jelly" means the grass.</summary>
    void SpreadNewJelly()
    {
        if (removedThisMove == 0 && !grid.SpecialsAtWork.Any) GrowOverRandomTile();
        removedThisMove = 0;
    }

    void GrowOverRandomTile()
    {
        // Grass under a chain has no CurrentCell, and doesn't grow.
        var growingGrass = grass.Where(item => item.CurrentCell != null);

        // Grass grows over coloured tiles. "Jelly" in CanBeCapturedByJelly means the grass.
        // A tile between two pieces of grass is in this list twice, so it is twice as likely to be drawn.
        Cell[] tilesBesideGrass = [.. growingGrass.SelectMany(item => item.CurrentCell!.GetNeighbours())
            .Where(cell => cell is { HasContent: true, CurrentItem: SolidColor { CanBeCapturedByJelly: true } })];
        if (tilesBesideGrass.Length == 0) return;
        int drawn = grid.Run.GameRandom.Next(tilesBesideGrass.Length);
        GrowOver(tilesBesideGrass[drawn]);
    }

    void GrowOver(Cell cell)
    {
        cell.CurrentItem!.RemoveFromBoard();
        grid.PlaySound("GRASS");
        var newGrass = (Buxus)grid.LevelBuilder.CreateItemByType(RuntimeTileType.Buxus);
        newGrass.SetCurrentCell(cell);
        newGrass.ShowJellySpreadAnim();
        grid.Targets.Increase(ItemType.Buxus, MatchType.None);  // the player has to cut this one too
    }
}
