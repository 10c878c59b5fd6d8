using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>
/// Does for the <see cref="BotPlayer"/> what belongs to the story. It watches scenes and sometimes skips one, chooses looks at random, and
/// starts tasks that the player can pay for.
/// </summary>
/// <param name="readsAll">Whether it takes the time to read every line, and never skips a scene.</param>
sealed class StoryReader(Run run, bool readsAll)
{
    const double SkipProbability = .015;
    const int LookCount = 3;

    readonly Hand hand = new(run);
    readonly Spectator spectator = new(run) { TakesTimeToRead = readsAll };

    static MetaDataRepository Story => Run.Current.Get<MetaDataRepository>();

    /// <summary>Describes the player's place in the story. While the story goes on, this text changes again and again.</summary>
    public static string PlaceInStory => MetaContainer.ScenarioPlayer is { Playing: { } task } player
        ? $"task {task.Id} in step {player.StepIndex}" : $"after task {Story.LastTaskId}";

    /// <summary>
    /// Whether the player can do something in the list of tasks: pay for a task, count a finished one as progress, or download the next
    /// day.
    /// </summary>
    public static bool HasSomethingToDo
    {
        get
        {
            if (MetaContainer.MetaHudPanel == null) return false;  // the map isn't open
            return Story.DoneTasks.Exists(task => task.CountsForProgress) || Story.CurrentTasks.Exists(CanPay) || IsDayMissing;
        }
    }

    /// <summary>Whether the current day of the story must be downloaded before it can be played.</summary>
    static bool IsDayMissing
    {
        get
        {
            int day = Story.GetCurrentDay();
            return day <= Story.DayCount && !Story.IsDayDownloaded(day);
        }
    }

    /// <summary>Whether the player has finished the story's last day, and the map shows nothing more about it.</summary>
    public static bool HasFinishedStory => Story.GetCurrentDay() > Story.DayCount && !HasSomethingToDo
        && !MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks() && !MainContainer.PopupManager.IsAnyDialogActive();

    static bool CanPay(TaskModel task) => task.Cost <= MainContainer.MetaInventory.CurrentStar;

    /// <summary>Watches the scene that plays on the map, or follows the map's lesson.</summary>
    /// <returns>False if there is neither a scene nor a lesson.</returns>
    public bool AttendToScene()
    {
        var player = MetaContainer.ScenarioPlayer;
        if (player == null) return false;
        if (player.Playing == null && Spotlight.Shown == null) return false;
        spectator.LookIndex = run.VisualRandom.Next(LookCount);  // in case the scene lets the player choose how a thing looks
        bool wantsToSkip = !readsAll && run.VisualRandom.NextDouble() < SkipProbability;
        bool hasSkipped = wantsToSkip && hand.TryTap("skip");
        if (!hasSkipped) spectator.AnswerIfReady();
        return true;
    }

    /// <summary>Starts a random task that the player can pay for, or downloads the story's next day.</summary>
    /// <returns>Whether the player may still have something to do in the list.</returns>
    public bool ChooseTask(TaskListPopup list)
    {
        if (list is TaskInboxPopup { Tab: not InboxTabsState.TaskTab }) return false;
        if (list.TaskClickLocker.Any) return true;  // the list doesn't accept taps at the moment
        if (IsDayMissing && hand.TryTap("download")) return true;
        var payableTasks = list.Object.FindAllBelow<TaskManagerItem>().Where(row => row.DoItButton != null && CanPay(row.Task)).ToList();
        if (payableTasks.Count > 0)
        {
            var chosen = payableTasks[run.VisualRandom.Next(payableTasks.Count)];
            hand.TryTap(chosen.DoItButton!.Object.Name);  // the name contains the task's id
        }
        return HasSomethingToDo;
    }
}
