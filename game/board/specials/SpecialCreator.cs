using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>Puts specials and combos on the board.</summary>
public sealed class SpecialCreator(Grid grid)
{
    /// <param name="type">A rocket, a bomb or a pinwheel. The name of the pinwheel's type is DiscoBall.</param>
    /// <param name="colour">The colour of a pinwheel. With None it gets a random colour.</param>
    public CellContent Create(ItemType type, Cell cell, MatchType colour = MatchType.None, bool hasEffect = true)
    {
        var item = type switch
        {
            ItemType.Rocket => grid.LevelBuilder.CreateRocket(cell, hasEffect),
            ItemType.Bomb => PutNewItem(new RuntimeCellInfo(RuntimeTileType.Bomb, MatchType.None), cell, hasEffect),
            ItemType.DiscoBall => PutNewItem(new RuntimeCellInfo(RuntimeTileType.Pinwheel, colour), cell, hasEffect),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Only rockets, bombs and pinwheels are specials."),
        };
        grid.LevelManager.LastCreatedItem = item;  // a lesson may point at it
        return item;
    }

    CellContent PutNewItem(RuntimeCellInfo info, Cell cell, bool hasEffect)
    {
        var item = grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        item.SetCurrentCell(cell);
        if (hasEffect) grid.Visuals.PlayCreationEffects(cell);
        return item;
    }

    /// <summary>
    /// Called when the player has tapped a group of specials and they have gathered in the tapped cell. Puts one combo there in their
    /// place, such as a double rocket, and starts it.
    /// </summary>
    public void CreateCombo(ChainInfo chain, Cell cell)
    {
        ExplodeEffect(cell, radius: 3, force: .02f);
        grid.Visuals.PlayEffect("combo-joined", cell.Position);
        var tileType = chain.ComboItemType switch
        {
            ItemType.RocketAndBomb => RuntimeTileType.RocketBomb,
            ItemType.DiscoBallAndBomb => RuntimeTileType.BombDisco,
            ItemType.DiscoBallAndRocket => RuntimeTileType.RocketDisco,
            ItemType.DoubleDiscoBall => RuntimeTileType.DoubleDisco,
            ItemType.DoubleBomb => RuntimeTileType.DoubleBomb,
            _ => RuntimeTileType.DoubleRocket,
        };
        var item = grid.CreateTile(tileType);
        item.SetCurrentCell(cell);
        ((ICombo)item).Launch(chain);
    }

    /// <summary>Pushes the pictures of all items around a cell outwards for a moment. Meanwhile nothing falls.</summary>
    /// <param name="radius">In cells.</param>
    public void ExplodeEffect(Cell centre, float radius, float force) => grid.Begin(PushItemsAround(centre, radius, force));

    IEnumerator<Wait> PushItemsAround(Cell centre, float radius, float force)
    {
        using var fallLock = grid.FallManager.FallBlocker.Hold(grid);
        yield return Wait.Frame;  // items that are cleared in this frame aren't pushed
        foreach (var cell in grid.Cells)
        {
            var fromCentre = cell.Position - centre.Position;
            float distance = fromCentre.Length();
            if (!cell.HasContent || distance > radius) continue;
            cell.CurrentItem!.Push(OffsetByExplosion(fromCentre, radius, force));
        }
        const double secondsUntilItemsAreBack = .3;
        yield return Wait.Seconds(secondsUntilItemsAreBack);
    }

    /// <summary>How far an explosion moves an item outwards, by stretching the distance between them.</summary>
    static Vector3 OffsetByExplosion(Vector3 fromCentre, float radius, float force)
    {
        float stretch = radius;  // larger explosions stretch more
        stretch -= fromCentre.Length() / radius;  // the stretching is weaker towards the edge
        return fromCentre * force * stretch * stretch;
    }
}
