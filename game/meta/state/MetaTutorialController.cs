using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Which lessons of the map the player has had; for boosters see <see cref="Level.BoosterUnlock"/>. SAVE: the key names, odd spellings included.</summary>
public static class MetaTutorialController
{
    const string NewTaskKey = "Tutorial_Meta_New_Task";

    /// <summary>Written under the key of <see cref="NewTaskIsShowen"/>: a won level also counts as the lesson about new tasks.</summary>
    public static bool IsTutorialPart1Finished { get => Read("Tutorial_Meta_Part1"); set => Write(NewTaskKey, value); }

    public static bool NewTaskIsShowen { get => Read(NewTaskKey); set => Write(NewTaskKey, value); }
    public static bool TaskManagerDescShowen { get => Read("Tutorial_Meta_TaskManager"); set => Write("Tutorial_Meta_TaskManager", value); }
    public static bool TaskManagerDoTask { get => Read("Tutorial_Meta_Do_Task"); set => Write("Tutorial_Meta_Do_Task", value); }
    public static bool ShowTaskManagerIcon { get => Read("Tutorial_Meta_TaskMangerIcon"); set => Write("Tutorial_Meta_TaskMangerIcon", value); }
    public static bool ShowDoTaskInThisTurn { get => Read("Tutorial_Meta_Done"); set => Write("Tutorial_Meta_Done", value); }
    public static bool IsSunflowerTutorialShown { get => Read("Tutorial_Meta_Sunflower"); set => Write("Tutorial_Meta_Sunflower", value); }
    public static bool IsHotStreakTutorialShown { get => Read("Tutorial_Meta_HotStreak"); set => Write("Tutorial_Meta_HotStreak", value); }

    /// <summary>Those that lead a new player to his first task.</summary>
    public static void MarkAllSeen() =>
        IsTutorialPart1Finished = TaskManagerDescShowen = TaskManagerDoTask = ShowTaskManagerIcon = ShowDoTaskInThisTurn = true;

    static bool Read(string key) => Run.Current.Get<Prefs>().Int(key) == 1;

    static void Write(string key, bool value)
    {
        var prefs = Run.Current.Get<Prefs>();
        prefs.Set(key, value ? 1 : 0);
        prefs.Save();
    }
}
