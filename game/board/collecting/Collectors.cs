namespace Wemble.Board;

/// <summary>Counts cleared items for something other than the level's targets, such as an event or a tournament.</summary>
public interface ICollector
{
    /// <summary>Called when an item is cleared. Items that leave in their own way, such as candies, aren't reported.</summary>
    void Collect(CellContent item);

    /// <summary>Called just before a group is cleared, to collect the event's currency from all its tiles at once.</summary>
    /// <param name="from">The cell that the player tapped.</param>
    void CollectTags(ChainInfo chain, Cell from) { }

    /// <summary>Called when a move is over, to show what the player has collected with it.</summary>
    /// <param name="lastTappedCell">The cell that the player tapped last.</param>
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

    internal void CollectTags(ChainInfo chain, Cell from)
    {
        foreach (var collector in collectors) collector.CollectTags(chain, from);
    }

    internal void FinishMove()
    {
        foreach (var collector in collectors) collector.FinishMove(LastTappedCell);
    }
}
