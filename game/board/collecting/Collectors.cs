namespace Wemble.Board;

/// <summary>Counts cleared items for something other than the level's targets, such as an event or a tournament.</summary>
public interface ICollector
{
    /// <summary>Called when an item is cleared. Items that leave in their own way, such as candies, aren't reported.</summary>
    void Collect(CellContent item);

    /// <summary>Called just before a tapped group is cleared, to collect all its tags at once. A tag is event currency on a tile.</summary>
    void CollectTags(ChainInfo chain, Cell tappedCell) { }

    /// <summary>Called when a move is over, to show what the player has collected with it.</summary>
    void FinishMove(Cell? lastTappedCell) { }
}

/// <summary>All collectors of a level.</summary>
public sealed class Collectors
{
    readonly List<ICollector> collectors = [];

    /// <summary>The cell that the player tapped last. What the move has collected is shown there.</summary>
    public Cell? LastTappedCell { get; set; }

    public void Add(ICollector collector) => collectors.Add(collector);

    internal void Collect(CellContent item)
    {
        foreach (var collector in collectors) collector.Collect(item);
    }

    internal void CollectTags(ChainInfo chain, Cell tappedCell)
    {
        foreach (var collector in collectors) collector.CollectTags(chain, tappedCell);
    }

    internal void FinishMove()
    {
        foreach (var collector in collectors) collector.FinishMove(LastTappedCell);
    }
}
