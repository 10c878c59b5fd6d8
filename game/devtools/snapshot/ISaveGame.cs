namespace Wemble.DevTools;

/// <summary>A place where one snapshot of the player's progress can be stored. All methods return false if they did nothing.</summary>
public interface ISaveGame
{
    Task<bool> SaveAll();
    Task<bool> LoadAll();

    /// <summary>Deletes the player's progress on this computer, but not the snapshot.</summary>
    bool DeleteAll();
}
