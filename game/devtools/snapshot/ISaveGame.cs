namespace Wemble.DevTools;

/// <summary>A place that keeps one snapshot. Each answers whether it has done so.</summary>
public interface ISaveGame
{
    Task<bool> SaveAll();
    Task<bool> LoadAll();

    /// <summary>Erases the player's stored values on this machine. The snapshot stays.</summary>
    bool DeleteAll();
}
