using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>While an event runs, some new tiles carry its currency: the player gets it with the tile.</summary>
public sealed class ItemCurrencyCollector(Grid grid) : ICollector
{
    readonly HashSet<SolidColor> tagged = [];

    public int CurrencyCollectedCount { get; private set; }

    /// <summary>So many have just been collected; their picture comes to rest at this place of the world.</summary>
    public event Action<int, Vector3> Collected = (_, _) => { };

    static CurrencyInfoModel Currency => MainContainer.CurrencyInfoModel;
    static CurrencyCollectionModel Rules => MainContainer.CurrencyCollectionModel;

    public void TileMade(SolidColor tile)
    {
        if (!CanGenerateItemWithCurrencyTag()) return;
        tile.SetHasCurrencyTag(true, Currency.Sprite);
        tagged.Add(tile);
    }

    bool CanGenerateItemWithCurrencyTag()
    {
        if (!Currency.IsActive) return false;
        tagged.RemoveWhere(tile => !tile.HasCurrencyTag);  // a booster or the grass took its place
        return CurrencyCollectedCount + tagged.Count < Rules.MaxCount && grid.Run.GameRandom.IsChanceHappened(Rules.Chance);
    }

    /// <summary>One number for the whole group.</summary>
    public void CollectTags(ChainInfo chain, Cell from) =>
        Take([.. chain.Cells.Select(cell => cell.CurrentItem).OfType<SolidColor>().Where(tile => tile.HasCurrencyTag)], from.Position + TileLook.TagOffset);

    public void Collect(CellContent item)
    {
        if (item is SolidColor { HasCurrencyTag: true } tile) Take([tile], tile.Object.Position + TileLook.TagOffset);
    }

    void Take(SolidColor[] tiles, Vector3 place)
    {
        if (tiles.Length == 0) return;
        foreach (var tile in tiles) tile.SetHasCurrencyTag(false);
        CurrencyCollectedCount += tiles.Length;
        var risenTo = CollectedFloater.Show(grid, place, Currency.Sprite, tiles.Length);
        Collected(tiles.Length, risenTo);
    }
}
