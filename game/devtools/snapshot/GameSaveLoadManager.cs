using System.ComponentModel;
using Wemble.Host;

namespace Wemble.DevTools;

/// <summary>The developers' way to a snapshot, in the file or at the game server.</summary>
[Category("Snapshot")]
public sealed class GameSaveLoadManager(Run run)
{
    public bool SaveLocally { get; set; } = true;

    ISaveGame Keeper => SaveLocally ? new LocalSaveGame(run) : new ServerSaveGame(run);

    public void SaveGame() => run.Watch(Keeper.SaveAll(), "saving the snapshot");
    public void LoadGame() => run.Watch(Keeper.LoadAll(), "loading the snapshot");
    public void DeleteGame() => Keeper.DeleteAll();
}
