using Wemble.Board;

namespace Wemble.Level;

/// <summary>Remembers in which columns a watermelon has left the board. New watermelons fall in only there.</summary>
sealed class WatermelonColumns
{
    readonly HashSet<int> columns = [];

    public bool CanSpawn(Cell spawner) => columns.Contains(spawner.X);

    /// <summary>Called when a watermelon has left the board through this exit.</summary>
    public void OnLeft(Cell exit)
    {
        var spawner = exit.FloorSpawnerCell ?? exit;
        columns.Add(spawner.X);
    }

    /// <summary>Called when a watermelon falls in from this spawner.</summary>
    public void OnSpawned(Cell spawner)
    {
        bool wasWaiting = columns.Remove(spawner.X);
        // If the spawner is also an exit, the next watermelon comes from the spawner above it.
        if (wasWaiting && spawner.FloorSpawnerCell != null) columns.Add(spawner.FloorSpawnerCell.X);
    }
}
