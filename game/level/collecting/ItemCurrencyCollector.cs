using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// While an event runs, attaches its currency to some of the new tiles, as a tag. The player collects the currency by clearing these tiles.
/// </summary>
public sealed class ItemCurrencyCollector(Grid grid) : ICollector
{
    /// <summary>The tiles on the board that carry currency.</summary>
    readonly HashSet<SolidColor> taggedTiles = [];

    public int CurrencyCollectedCount { get; private set; }

    /// <summary>Raised when currency was collected, with its amount and the world position where its picture stops.</summary>
    public event Action<int, Vector3> Collected = (_, _) => { };

    static CurrencyInfoModel Currency => MainContainer.CurrencyInfoModel;
    static CurrencyCollectionModel Rules => MainContainer.CurrencyCollectionModel;

    public void OnTileCreated(SolidColor tile)
    {
        if (!DrawWhetherTileGetsCurrency()) return;
        tile.SetHasCurrencyTag(true, Currency.Sprite);
        taggedTiles.Add(tile);
    }

    bool DrawWhetherTileGetsCurrency()
    {
        if (!Currency.IsActive) return false;
        taggedTiles.RemoveWhere(tile => !tile.HasCurrencyTag);  // their currency was collected, or a booster has replaced them
        if (CurrencyCollectedCount + taggedTiles.Count >= Rules.MaxCount) return false;
        return grid.Run.GameRandom.IsChanceHappened(Rules.Chance);
    }

    /// <summary>Called when the player clears a group of tiles. All currency of the group is collected and shown together.</summary>
    public void CollectTags(ChainInfo chain, Cell tappedCell)
    {
        SolidColor[] tiles = [.. chain.Cells.Select(cell => cell.CurrentItem).OfType<SolidColor>().Where(tile => tile.HasCurrencyTag)];
        CollectFrom(tiles, tappedCell.Position + TileLook.TagOffset);
    }

    /// <summary>Called when a single item is cleared.</summary>
    public void Collect(CellContent item)
    {
        if (item is SolidColor { HasCurrencyTag: true } tile) CollectFrom([tile], tile.Object.Position + TileLook.TagOffset);
    }

    void CollectFrom(SolidColor[] tiles, Vector3 place)
    {
        if (tiles.Length == 0) return;
        foreach (var tile in tiles) tile.SetHasCurrencyTag(false);
        CurrencyCollectedCount += tiles.Length;
        var pictureStop = CollectedFloater.Show(grid, place, Currency.Sprite, tiles.Length);
        Collected(tiles.Length, pictureStop);
    }
}
