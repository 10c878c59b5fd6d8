using System.Numerics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.LiveOps;

namespace Wemble.Level;

/// <summary>While an event runs, some new tiles carry its currency: the player gets it with the tile.</summary>
public sealed class ItemCurrencyCollector(Grid grid) : ICollector
{
    readonly HashSet<SolidColor> tagged = [];

    public int CurrencyCollectedCount { get; private set; }

    static CurrencyInfoModel Currency => MainContainer.CurrencyInfoModel;
    static CurrencyCollectionModel Rules => MainContainer.CurrencyCollectionModel;

    bool CanGenerateItemWithCurrencyTag()
    {
        if (!Currency.IsActive) return false;
        tagged.RemoveWhere(tile => !tile.HasCurrencyTag);  // a booster took its place
        return CurrencyCollectedCount + tagged.Count < Rules.MaxCount && grid.Run.Rules.IsChanceHappened(Rules.Chance);
    }

    public void TileMade(SolidColor tile)
    {
        if (!CanGenerateItemWithCurrencyTag()) return;
        tile.SetHasCurrencyTag(true, Currency.Sprite);
        tagged.Add(tile);
    }

    /// <summary>One number for the whole group.</summary>
    public void TakeTags(ChainInfo chain, Cell from) =>
        Take([.. chain.Cells.Select(cell => cell.CurrentItem).OfType<SolidColor>().Where(tile => tile.HasCurrencyTag)], from.Position);

    public void Collect(CellContent item)
    {
        if (item is SolidColor { HasCurrencyTag: true } tile) Take([tile], grid.Items.ToLocal(tile.TagPosition));
    }

    void Take(SolidColor[] tiles, Vector3 place)
    {
        if (tiles.Length == 0) return;
        foreach (var tile in tiles)
        {
            tile.SetHasCurrencyTag(false);
            tagged.Remove(tile);
        }
        CurrencyCollectedCount += tiles.Length;
        CollectedFloater.Show(grid, place, Currency.Sprite, tiles.Length);
    }
}
