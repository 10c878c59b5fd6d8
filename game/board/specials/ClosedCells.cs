namespace Wemble.Board;

/// <summary>Nothing falls into these cells until it is disposed.</summary>
sealed class ClosedCells(Component owner, IEnumerable<Cell> cells) : IDisposable
{
    readonly Lease[] holds = [.. cells.Select(cell => cell.BlockFalls(owner))];

    public void Dispose()
    {
        foreach (var hold in holds) hold.Dispose();
    }
}
