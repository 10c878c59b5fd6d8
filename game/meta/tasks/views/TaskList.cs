using SkiaSharp;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Where stars are spent: the day with its bar, and below it the tasks. Those done since the last look are counted first.</summary>
/// <param name="locker">Held while something must not be interrupted.</param>
public sealed class TaskList(Busy locker) : View
{
    public const float Width = 1292, Height = 742;
    const int RowsInView = 3;
    const float WindowHeight = 530, StarSize = 130, StarTurns = 2;
    const double FlightSeconds = 1, StampAfter = .3, StampedSeconds = .6, LeaveSeconds = .6, GiftAfter = .35;
    static readonly SKColor emptyPlace = new(0x1A8A5A4E);

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly MapLessons lessons = Run.Current.Get<MapLessons>();
    readonly List<TaskManagerItem> done = [], open = [];

    /// <summary>Earned, and not yet handed to a gift dialog.</summary>
    readonly List<(RewardProgressData Gift, Debt Debt)> earned = [];
    DayHeader header = null!;
    DayProgress progress = null!;
    Component window = null!;

    static PopupManager Popups => MainContainer.PopupManager;
    static MetaInventory Stock => MainContainer.MetaInventory;

    protected override Component Build()
    {
        var day = Run.Get<TaskStates>().FindLastDay() ?? new() { DayNumber = store.GetCurrentDay() };
        progress = new(Run, day);
        header = Part("day", new DayHeader(day, progress));
        window = Layers(Contents()).On("panel-inset").Size(Width, WindowHeight).Named("window");
        return Column(Height - WindowHeight - DayHeader.Height, header.Size(Width, DayHeader.Height), window);
    }

    Component Contents()
    {
        if (DetermineIfDownloadIsNeeded()) return RowsOf(TaskCards.Download());
        done.AddRange(store.DoneTasks.Where(task => task.CountsForProgress).Select(task => TaskManagerItem.Make(task, null)));
        open.AddRange(store.CurrentTasks.Where(task => !task.IsStartTask && !store.IsInDone(task)).Select(task => TaskManagerItem.Make(task, DoIt)));
        Component[] cards = [.. TaskCards.Offers(locker)];
        return open.Count > 0 ? RowsOf([.. done, .. open, .. cards]) : Layers(ToBeContinued(small: cards.Length > 0), Window([.. done, .. cards])).Fill();
    }

    bool DetermineIfDownloadIsNeeded() => store.GetCurrentDay() is var day && day <= store.DayCount && !store.IsDayDownloaded(day);

    /// <summary>Faint places lie where no task is, so that a single one doesn't look lost.</summary>
    static Component RowsOf(params Component[] rows) => Window(rows, Column(TaskManagerItem.Gap, Each(Enumerable.Range(0, RowsInView), _ =>
        Space(TaskManagerItem.Width - 8, TaskManagerItem.Height).On(emptyPlace, 40))).Down(0));

    static Component Window(Component[] rows, Component? behind = null) =>
        Layers(Scroll(Layers(behind, Column(0, rows).Down(0)).Pad(0, 14, 0, 0)).Fill()).Pad(8, 8).Fill();

    static Component ToBeContinued(bool small) => Column(0,
        Icon("story-continues", small ? 380 : 520),
        Heading(LocalizationTerms.Meta.Popup.TaskManager.ToBeContinued).Sized(58)).Pad(0, 0, 0, 20).Down(small ? 1 : .5f);

    protected override void Started()
    {
        if (done.Count > 0) Begin(AnimateDoneTask());
        else ShowLessons();
    }

    /// <summary>Another screen has swept the list away before its gifts were opened.</summary>
    protected override void Destroyed() => earned.ForEach(gift => gift.Debt.CreditAll());

    IEnumerator<Wait> AnimateDoneTask()
    {
        using (locker.Hold(this))
        {
            AllowTasks(false);
            yield return Wait.Seconds(StampAfter);
            foreach (var row in done)
            {
                earned.AddRange(progress.Count(row.Task));
                row.AnimateDoneItem();
                yield return Wait.Seconds(StampedSeconds);
                row.Leave();
                yield return Wait.Seconds(LeaveSeconds);
                row.Object.Destroy();
                yield return Wait.For(header.Advance());
            }
            if (earned.Count > 0) yield return Wait.Seconds(GiftAfter);
            AllowTasks(true);
        }
        if (earned.Count > 0) ShowRewardPopup();
        else ShowLessons();
    }

    void AllowTasks(bool isSo) => open.ForEach(row => row.DoItButton!.Usable = isSo);

    /// <summary>The gifts take the list's place, one after the other. Then it comes back: the player wanted to spend their stars.</summary>
    void ShowRewardPopup()
    {
        var gifts = earned.ToArray();
        earned.Clear();
        Popups.RemoveAllDialogs();
        foreach (var (gift, debt) in gifts)
            Popups.RequestPopup(() => GiftUnpackerPopup.Show(debt, skin: DayHeader.ColourOf(gift)));
        if (open.Count > 0) Popups.RequestPopup(StoryFlow.ShowPopupTaskManager);
    }

    void ShowLessons()
    {
        if (open is not [.., var row]) return;
        if (TaskNews.IsFirstWay) lessons.ShowTaskManager(row, () => header.Stars, () => ShowDoFirstTask(row));
        else if (MapLessons.IsDoItLessonDue && Stock.CurrentStar >= row.Task.Cost) lessons.ShowDoIt(row.DoItButton!, () =>
        {
            TaskReports.DoItTapped();
            DoIt(row);
        });
    }

    void ShowDoFirstTask(TaskManagerItem row)
    {
        TaskReports.ListExplained();
        lessons.ShowGetStart(row.DoItButton!, () =>
        {
            TaskReports.FirstDoItTapped();
            DoIt(row);
        });
    }

    void DoIt(TaskManagerItem row)
    {
        if (locker.Any) return;
        lessons.ClearTutorial();
        if (Stock.CurrentStar >= row.Task.Cost) Begin(AnimateStar(row));
        else ShowNotEnoughStar(row.Task.Cost - Stock.CurrentStar, isFromTutorial: TaskNews.IsFirstWay);
    }

    static void ShowNotEnoughStar(int missing, bool isFromTutorial)
    {
        if (isFromTutorial) TaskReports.TriedWithoutStars();
        var dialog = Popups.ShowDialog<NotEnoughStarPopup>(NotEnoughStarPopup.Path);
        dialog.Missing = missing;
        dialog.IsFromTutorial(isFromTutorial);
    }

    /// <summary>Nothing is taken before the star has landed; then the price and the task's start are saved together.</summary>
    IEnumerator<Wait> AnimateStar(TaskManagerItem row)
    {
        using var hold = locker.Hold(this);
        foreach (var other in open.Where(other => other != row)) other.DoItButton!.Usable = false;
        PlindoAudio.Play(AudioLibrary.STAR);
        Begin(new Flight(Object, Run.Get<Pictures>().Of("star"), StarSize).FlyPayment(header.Stars, row.StarIcon, FlightSeconds, row.Task.Cost, StarTurns));
        yield return Wait.Seconds(FlightSeconds);
        if (MapLessons.IsDoItLessonDue) MetaTutorialController.ShowDoTaskInThisTurn = true;
        Stock.CurrentStar -= row.Task.Cost;
        TaskReports.Paid(row.Task.Cost);
        MetaContainer.StoryFlow?.DoTaskAndCloseTaskManager(row.Task);
    }
}
