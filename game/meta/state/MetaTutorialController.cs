namespace Wemble.Meta;

/// <summary>
/// Stores which lessons of the map the player has seen. For the lessons about boosters see <see cref="Level.BoosterUnlock"/>. SAVE: don't
/// change the key names, including their spelling mistakes.
/// </summary>
public static class MetaTutorialController
{
    const string NewTaskKey = "Tutorial_Meta_New_Task", TaskListKey = "Tutorial_Meta_TaskManager";
    const string TaskButtonKey = "Tutorial_Meta_TaskMangerIcon";
    const string SunflowerKey = "Tutorial_Meta_Sunflower", HotStreakKey = "Tutorial_Meta_HotStreak";

    /// <summary>
    /// Setting this writes the key of <see cref="NewTaskIsShowen"/> instead of its own: a player who has won a level needs no lesson about
    /// new tasks.
    /// </summary>
    public static bool IsTutorialPart1Finished { get => Stored.Bool("Tutorial_Meta_Part1"); set => Stored.Set(NewTaskKey, value); }

    public static bool NewTaskIsShowen { get => Stored.Bool(NewTaskKey); set => Stored.Set(NewTaskKey, value); }

    // No lesson depends on these two. They are only stored.
    public static bool TaskManagerDescShowen { get => Stored.Bool(TaskListKey); set => Stored.Set(TaskListKey, value); }
    public static bool TaskManagerDoTask { get => Stored.Bool("Tutorial_Meta_Do_Task"); set => Stored.Set("Tutorial_Meta_Do_Task", value); }

    /// <summary>Whether the player was led to the task button.</summary>
    public static bool ShowTaskManagerIcon { get => Stored.Bool(TaskButtonKey); set => Stored.Set(TaskButtonKey, value); }

    /// <summary>Whether the player has paid for a task after they were led to the task button.</summary>
    public static bool ShowDoTaskInThisTurn { get => Stored.Bool("Tutorial_Meta_Done"); set => Stored.Set("Tutorial_Meta_Done", value); }

    public static bool IsSunflowerTutorialShown { get => Stored.Bool(SunflowerKey); set => Stored.Set(SunflowerKey, value); }
    public static bool IsHotStreakTutorialShown { get => Stored.Bool(HotStreakKey); set => Stored.Set(HotStreakKey, value); }

    /// <summary>Marks the lessons that lead a new player to the first task as seen.</summary>
    public static void MarkFirstLessonsSeen()
    {
        ShowDoTaskInThisTurn = true;
        ShowTaskManagerIcon = true;
        TaskManagerDoTask = true;
        TaskManagerDescShowen = true;
        IsTutorialPart1Finished = true;
    }
}
