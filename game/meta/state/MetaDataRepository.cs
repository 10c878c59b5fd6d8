using Wemble.Host;
using Wemble.Level;

namespace Wemble.Meta;

/// <summary>How far the story has come. Without a story: its first day, and nothing new to do.</summary>
public sealed class MetaDataRepository(Run run)
{
    /// <summary>The last level that this version has.</summary>
    public int MaxLevel => run.Get<LevelSource>().LastLevel;

    /// <summary>There is a task that the player has not seen yet.</summary>
    public bool HasTaskManagerNotif { get; set; }

    public int GetCurrentDay() => 1;
    public string LastTaskId => "0";
}
