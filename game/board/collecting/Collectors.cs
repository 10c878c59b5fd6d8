namespace Wemble.Board;

/// <summary>What runs beside the targets and counts cleared items: events, tournaments, currency tags.</summary>
public interface ICollector
{
    /// <summary>An item leaves the board.</summary>
    void Collect(CellContent item);

    /// <summary>A group is played from this cell; its tags go together.</summary>
    void CollectTags(ChainInfo chain, Cell from) { }

    /// <summary>The move is charged: show what this turn brought.</summary>
    void FinishTurn(Cell? reference) { }
}

public sealed class Collectors
{
    readonly List<ICollector> items = [];

    /// <summary>The cell that the player touched last: collected things start there.</summary>
    public Cell? ReferenceCell { get; set; }

    public void Add(ICollector collector) => items.Add(collector);

    internal void Collect(CellContent item)
    {
        foreach (var collector in items) collector.Collect(item);
    }

    internal void CollectTags(ChainInfo chain, Cell from)
    {
        foreach (var collector in items) collector.CollectTags(chain, from);
    }

    internal void FinishTurn()
    {
        foreach (var collector in items) collector.FinishTurn(ReferenceCell);
    }
}
