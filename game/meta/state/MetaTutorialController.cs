namespace Wemble.Meta;

/// <summary>Which lessons of the map the player has had; for boosters see <see cref="Level.BoosterUnlock"/>. SAVE: the key names, odd spellings included.</summary>
public static class MetaTutorialController
{
    const string NewTaskKey = "Tutorial_Meta_New_Task";

    /// <summary>Written under the key of <see cref="NewTaskIsShowen"/>: a won level also counts as the lesson about new tasks.</summary>
    public static bool IsTutorialPart1Finished { get => Stored.Bool("Tutorial_Meta_Part1"); set => Stored.Set(NewTaskKey, value); }

    public static bool NewTaskIsShowen { get => Stored.Bool(NewTaskKey); set => Stored.Set(NewTaskKey, value); }
    public static bool TaskManagerDescShowen { get => Stored.Bool("Tutorial_Meta_TaskManager"); set => Stored.Set("Tutorial_Meta_TaskManager", value); }
    public static bool TaskManagerDoTask { get => Stored.Bool("Tutorial_Meta_Do_Task"); set => Stored.Set("Tutorial_Meta_Do_Task", value); }
    public static bool ShowTaskManagerIcon { get => Stored.Bool("Tutorial_Meta_TaskMangerIcon"); set => Stored.Set("Tutorial_Meta_TaskMangerIcon", value); }
    public static bool ShowDoTaskInThisTurn { get => Stored.Bool("Tutorial_Meta_Done"); set => Stored.Set("Tutorial_Meta_Done", value); }
    public static bool IsSunflowerTutorialShown { get => Stored.Bool("Tutorial_Meta_Sunflower"); set => Stored.Set("Tutorial_Meta_Sunflower", value); }
    public static bool IsHotStreakTutorialShown { get => Stored.Bool("Tutorial_Meta_HotStreak"); set => Stored.Set("Tutorial_Meta_HotStreak", value); }

    /// <summary>Those that lead a new player to the first task.</summary>
    public static void MarkAllSeen() =>
        IsTutorialPart1Finished = TaskManagerDescShowen = TaskManagerDoTask = ShowTaskManagerIcon = ShowDoTaskInThisTurn = true;
}
