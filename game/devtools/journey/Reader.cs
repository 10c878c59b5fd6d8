using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>The traveller's part in the story: it takes open tasks and looks by chance, and now and then skips a scene.</summary>
/// <param name="isThorough">It reads every line at a player's pace, and skips nothing.</param>
sealed class Reader(Run run, bool isThorough)
{
    const double SkipsAtALook = .015;
    const int Looks = 3;

    readonly Hand hand = new(run);
    readonly Spectator spectator = new(run) { Reads = isThorough };

    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    /// <summary>Changes as long as the story goes on.</summary>
    public static string Bookmark => MetaContainer.ScenarioPlayer is { Playing: { } task } player
        ? $"task {task.Id} in step {player.StepIndex}" : $"after task {Store.LastTaskId}";

    /// <summary>A task can be paid for, a done one waits to be counted, or the day has to be fetched.</summary>
    public static bool HasSomethingToDo =>
        MetaContainer.MetaHudPanel != null && (Store.DoneTasks.Exists(task => task.CountsForProgress) || Store.CurrentTasks.Exists(CanPay) || IsDayMissing);

    static bool IsDayMissing => Store.GetCurrentDay() is var day && day <= Store.DayCount && !Store.IsDayDownloaded(day);

    public static bool HasReadAll => Store.GetCurrentDay() > Store.DayCount && !HasSomethingToDo
        && !MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks() && !MainContainer.PopupManager.IsAnyDialogActive();

    static bool CanPay(TaskModel task) => task.Cost <= MainContainer.MetaInventory.CurrentStar;

    /// <returns>False: no scene plays, and no lesson of the map shows.</returns>
    public bool AttendToScene()
    {
        if (MetaContainer.ScenarioPlayer is not { } player || player.Playing == null && Spotlight.Shown == null) return false;
        spectator.Look = run.VisualRandom.Next(Looks);
        if (isThorough || run.VisualRandom.NextDouble() >= SkipsAtALook || !hand.TryTap("skip")) spectator.Attend();
        return true;
    }

    /// <returns>False: there is nothing to do in the list, or it shows the messages.</returns>
    public bool ChooseTask(TaskListPopup list)
    {
        if (list is TaskInboxPopup { Tab: not InboxTabsState.TaskTab }) return false;
        if (list.TaskClickLocker.Any || (IsDayMissing && hand.TryTap("download"))) return true;
        var rows = list.Object.FindAllBelow<TaskManagerItem>().Where(row => row.DoItButton != null && CanPay(row.Task)).ToList();
        if (rows.Count > 0) hand.TryTap(rows[run.VisualRandom.Next(rows.Count)].DoItButton!.Object.Name);
        return HasSomethingToDo;
    }
}
