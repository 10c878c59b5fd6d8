using Wemble.Level;

namespace Wemble.Board;

/// <summary>Puts specials and combos on the board.</summary>
public sealed class SpecialCreator(Grid grid)
{
    /// <param name="colour">Only pinwheels have one; None draws it.</param>
    public CellContent Create(ItemType type, Cell cell, MatchType colour = MatchType.None, bool hasEffect = true) => grid.LevelManager.LastCreatedItem = type switch
    {
        ItemType.Rocket => grid.LevelBuilder.CreateRocket(cell, hasEffect),
        ItemType.Bomb => Create(new RuntimeCellInfo(RuntimeTileType.Bomb, MatchType.None), cell, hasEffect),
        ItemType.DiscoBall => Create(new RuntimeCellInfo(RuntimeTileType.Pinwheel, colour), cell, hasEffect),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Only rockets, bombs and pinwheels are specials."),
    };

    CellContent Create(RuntimeCellInfo info, Cell cell, bool hasEffect)
    {
        var item = grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        item.SetCurrentCell(cell);
        if (hasEffect) grid.Visuals.ItemCreated(cell);
        return item;
    }

    /// <summary>What touching specials turn into, at once at work.</summary>
    public void CreateCombo(ChainInfo chain, Cell cell)
    {
        ExplodeEffect(cell, radius: 3, force: .02f);
        grid.Visuals.PlayEffect("combo-joined", cell.Position);
        var item = grid.CreateTile(chain.ComboItemType switch
        {
            ItemType.RocketAndBomb => RuntimeTileType.RocketBomb,
            ItemType.DiscoBallAndBomb => RuntimeTileType.BombDisco,
            ItemType.DiscoBallAndRocket => RuntimeTileType.RocketDisco,
            ItemType.DoubleDiscoBall => RuntimeTileType.DoubleDisco,
            ItemType.DoubleBomb => RuntimeTileType.DoubleBomb,
            _ => RuntimeTileType.DoubleRocket,
        });
        item.SetCurrentCell(cell);
        ((ICombo)item).Launch(chain);
    }

    /// <summary>A wave that pushes all around it aside. Nothing falls meanwhile.</summary>
    public void ExplodeEffect(Cell centre, float radius, float force) => grid.Begin(Push(centre, radius, force));

    IEnumerator<Wait> Push(Cell centre, float radius, float force)
    {
        using var fallLock = grid.FallManager.FallBlocker.Hold(grid);
        yield return Wait.Frame;
        foreach (var cell in grid.Cells)
        {
            var way = cell.Position - centre.Position;
            float distance = way.Length();
            if (!cell.HasContent || distance > radius) continue;
            float strength = radius - distance / radius;  // still 4 of 9 at the rim: the wave ends with an edge
            cell.CurrentItem!.Push(way * force * strength * strength);
        }
        yield return Wait.Seconds(.3);
    }
}
