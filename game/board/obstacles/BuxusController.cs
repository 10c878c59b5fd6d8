namespace Wemble.Board;

/// <summary>Lets the grass grow after a charged move, unless some was cleared or a special still works.</summary>
public sealed class BuxusController
{
    readonly Grid grid;
    readonly List<Buxus> grass = [];
    int removedThisTurn;

    internal BuxusController(Grid grid)
    {
        this.grid = grid;
        grid.MoveSpent += SpreadNewJelly;
    }

    internal void Add(Buxus item) => grass.Add(item);

    internal void Remove(Buxus item)
    {
        if (grass.Remove(item)) removedThisTurn++;
    }

    void SpreadNewJelly()
    {
        if (removedThisTurn == 0 && !grid.SpecialsAtWork.Any) Spread();
        removedThisTurn = 0;
    }

    /// <summary>A tile between two pieces of grass is twice as likely.</summary>
    void Spread()
    {
        Cell[] inReach = [.. grass.Where(item => item.CurrentCell is { HasContent: true })
            .SelectMany(item => item.CurrentCell!.GetNeighbours())
            .Where(cell => cell is { HasContent: true, CurrentItem: SolidColor { CanBeCapturedByJelly: true } })];
        if (inReach.Length > 0) Take(inReach[grid.Run.GameRandom.Next(inReach.Length)]);
    }

    void Take(Cell cell)
    {
        cell.CurrentItem!.RemoveWithoutCounting();
        grid.PlaySound("GRASS");
        var grown = (Buxus)grid.LevelBuilder.CreateItemByType(RuntimeTileType.Buxus);
        grown.SetCurrentCell(cell);
        grown.ShowJellySpreadAnim();
        grid.Targets.Increase(ItemType.Buxus, MatchType.None);
    }
}
