using System.ComponentModel;

namespace Wemble.DevTools;

/// <summary>The developers' way to a snapshot, in the file or at the game server.</summary>
[Category("Snapshot")]
public sealed class GameSaveLoadManager(Run run)
{
    [Option("The snapshot lies beside the save; otherwise at the game server.")]
    public bool SaveLocally { get; set; } = true;

    ISaveGame Keeper => SaveLocally ? new LocalSaveGame(run) : new ServerSaveGame(run);

    [Option("Writes a snapshot of the player, where SaveLocally says.")]
    public async Task SaveGame()
    {
        if (!await Keeper.SaveAll()) run.Note("Warning: the snapshot was not written.");
    }

    [Option("Puts the snapshot in place of the player's progress, from where SaveLocally says.", NeedsConfirmation = true)]
    public async Task LoadGame()
    {
        if (!await Keeper.LoadAll()) run.Note("Warning: no snapshot was read.");
    }

    [Option("Erases the player here and begins anew, if the snapshot lies at the game server.", NeedsConfirmation = true)]
    public void DeleteGame()
    {
        if (!Keeper.DeleteAll()) run.Note("Warning: nothing was erased.");
    }
}
