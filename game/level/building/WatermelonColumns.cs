using Wemble.Board;

namespace Wemble.Level;

/// <summary>Watermelons come again only where one has left the board.</summary>
sealed class WatermelonColumns
{
    readonly HashSet<int> columns = [];

    public bool CanSpawn(Cell spawner) => columns.Contains(spawner.X);

    public void Left(Cell exit) => columns.Add((exit.FloorSpawnerCell ?? exit).X);

    /// <summary>A spawner that is an exit too passes the turn on to the spawner above its column.</summary>
    public void Spawned(Cell spawner)
    {
        if (columns.Remove(spawner.X) && spawner.FloorSpawnerCell is { } next) columns.Add(next.X);
    }
}
