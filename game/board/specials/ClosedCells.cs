namespace Wemble.Board;

/// <summary>Lets nothing fall into some cells until it is disposed.</summary>
sealed class ClosedCells(Component owner, IEnumerable<Cell> cells) : IDisposable
{
    readonly Lease[] fallLocks = [.. cells.Select(cell => cell.BlockFalls(owner))];

    public void Dispose()
    {
        foreach (var fallLock in fallLocks) fallLock.Dispose();
    }
}
