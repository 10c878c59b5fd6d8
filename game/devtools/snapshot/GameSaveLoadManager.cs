using System.ComponentModel;

namespace Wemble.DevTools;

/// <summary>The panel's options that save and load a snapshot of the player's progress.</summary>
[Category("Snapshot")]
public sealed class GameSaveLoadManager(Run run)
{
    [Option("On: the snapshot is a file beside the save. Off: it is stored on the game server.")]
    public bool SaveLocally { get; set; } = true;

    ISaveGame Storage => SaveLocally ? new LocalSaveGame(run) : new ServerSaveGame(run);

    [Option("Saves a snapshot of the player's progress, in the place that SaveLocally chooses.")]
    public async Task SaveGame()
    {
        if (!await Storage.SaveAll()) run.Note("Warning: the snapshot was not written.");
    }

    [Option("Replaces the player's progress by the snapshot, from the place that SaveLocally chooses.", NeedsConfirmation = true)]
    public async Task LoadGame()
    {
        if (!await Storage.LoadAll()) run.Note("Warning: no snapshot was read.");
    }

    [Option("Deletes the player's progress and starts anew. Only works if the snapshot is on the game server.", NeedsConfirmation = true)]
    public void DeleteGame()
    {
        if (!Storage.DeleteAll()) run.Note("Warning: nothing was erased.");
    }
}
