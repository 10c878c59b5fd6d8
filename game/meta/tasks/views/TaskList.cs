using SkiaSharp;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The day's tasks, for which the player pays with stars, and the day's progress bar above them. When the list opens, it first counts the
/// tasks that were done since it was last open.
/// </summary>
/// <param name="locker">The list holds this while an animation must not be interrupted.</param>
public sealed class TaskList(Busy locker) : View
{
    public const float Width = 1292, Height = 742;
    const int VisibleRows = 3;
    const float WindowHeight = 530, StarSize = 130, StarTurns = 2;
    const double StarFlightSeconds = 1;
    const int FramesBeforeStamps = 2;
    const double SecondsBeforeSlideOut = .6, SecondsBeforeBarMoves = .6, SecondsBeforeGifts = .05;

    static readonly SKColor emptyRowColour = new(0x1A8A5A4E);

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly MapLessons lessons = Run.Current.Get<MapLessons>();
    readonly List<TaskManagerItem> doneRows = [], openRows = [];

    /// <summary>The gifts that the player has earned, and that no dialog has shown yet.</summary>
    readonly List<(RewardProgressData Gift, Debt Debt)> earnedGifts = [];
    DayHeader header = null!;
    DayProgress progress = null!;

    static PopupManager Popups => MainContainer.PopupManager;
    static MetaInventory Stock => MainContainer.MetaInventory;

    protected override Component Build()
    {
        var day = Run.Get<TaskStates>().FindLastDay() ?? new() { DayNumber = store.GetCurrentDay() };
        progress = new(Run, day);
        header = Part("day", new DayHeader(day, progress));
        var window = Layers(Rows()).On("panel-inset").Size(Width, WindowHeight).Named("window");
        return Column(Height - WindowHeight - DayHeader.Height, header.Size(Width, DayHeader.Height), window);
    }

    Component Rows()
    {
        if (DetermineIfDownloadIsNeeded()) return ScrollingRows(TaskListExtras.DownloadRow());

        var doneTasks = store.DoneTasks.Where(task => task.CountsForProgress);
        doneRows.AddRange(doneTasks.Select(task => TaskManagerItem.Make(task, null)));
        var openTasks = store.CurrentTasks.Where(task => !task.IsStartTask && !store.IsInDone(task));
        openRows.AddRange(openTasks.Select(task => TaskManagerItem.Make(task, DoIt)));
        Component[] offers = [.. TaskListExtras.OfferRows(locker)];

        if (openRows.Count > 0) return ScrollingRows([.. doneRows, .. openRows, .. offers]);
        return Layers(ToBeContinued(offers.Length), Scrolling([.. doneRows, .. offers])).Fill();
    }

    bool DetermineIfDownloadIsNeeded()
    {
        int day = store.GetCurrentDay();
        return day <= store.DayCount && !store.IsDayDownloaded(day);
    }

    /// <summary>Faint empty rows lie behind the tasks, so that a single task doesn't look lost.</summary>
    static Component ScrollingRows(params Component[] rows)
    {
        var emptyRows = Each(Enumerable.Range(0, VisibleRows), _ =>
            Space(TaskManagerItem.Width - 8, TaskManagerItem.Height).On(emptyRowColour, 40));
        return Scrolling(rows, behind: Column(TaskManagerItem.Gap, emptyRows).AtTop());
    }

    static Component Scrolling(Component[] rows, Component? behind = null) =>
        Layers(Scroll(Layers(behind, Column(0, rows).AtTop()).Pad(0, 14, 0, 0)).Fill()).Pad(8, 8).Fill();

    /// <param name="rowsAbove">How many rows lie over the upper part of the window. They must not cover the picture.</param>
    static Component ToBeContinued(int rowsAbove)
    {
        var words = Heading(LocalizationTerms.Meta.Popup.TaskManager.ToBeContinued).Sized(58);
        if (rowsAbove > 1) return Column(0, words).Pad(0, 0, 0, 58).AlignVertically(1);  // only the words fit
        if (rowsAbove == 1) return Column(0, Icon("story-continues", 380), words).Pad(0, 0, 0, 20).AlignVertically(1);
        return Column(0, Icon("story-continues", 520), words).Pad(0, 0, 0, 20).AlignVertically(.5f);
    }

    protected override void Started()
    {
        if (doneRows.Count > 0) Begin(AnimateDoneTask());
        else ShowLessons();
    }

    /// <summary>If the list was closed before its gifts were unpacked, the player gets them without a dialog.</summary>
    protected override void Destroyed() => earnedGifts.ForEach(gift => gift.Debt.CreditAll());

    /// <summary>Stamps and counts the done tasks one after the other. Then the earned gifts are shown.</summary>
    IEnumerator<Wait> AnimateDoneTask()
    {
        using (locker.Hold(this))
        {
            SetTaskButtonsUsable(false);
            yield return Wait.Frames(FramesBeforeStamps);
            foreach (var row in doneRows)
            {
                earnedGifts.AddRange(progress.CountDoneTask(row.Task));
                row.AnimateDoneItem();
                yield return Wait.Seconds(SecondsBeforeSlideOut);
                row.SlideOut();
                yield return Wait.Seconds(SecondsBeforeBarMoves);
                row.Object.Destroy();
                yield return Wait.For(header.Advance());
            }
            if (earnedGifts.Count > 0) yield return Wait.Seconds(SecondsBeforeGifts);
            SetTaskButtonsUsable(true);
        }
        if (earnedGifts.Count > 0) ShowRewardPopup();
        else ShowLessons();
    }

    void SetTaskButtonsUsable(bool isUsable) => openRows.ForEach(row => row.DoItButton!.Usable = isUsable);

    /// <summary>Closes the list and shows the gifts one after the other.</summary>
    void ShowRewardPopup()
    {
        var gifts = earnedGifts.ToArray();
        earnedGifts.Clear();
        Popups.RemoveAllDialogs();
        foreach (var (gift, contents) in gifts)
            Popups.RequestPopup(() => GiftUnpackerPopup.Show(contents, skin: DayHeader.BoxColourOf(gift)));

        // The list has closed before the player could choose a task, so the open tasks still count as new.
        store.HasTaskManagerNotif = openRows.Count > 0;
    }

    void ShowLessons()
    {
        if (openRows is not [.., var row]) return;  // the lessons are about the last open task
        if (TaskNews.IsBeforeFirstWin)
        {
            lessons.ShowTaskManager(row.Description, () => header.Stars, finished: () => ShowLessonAboutButton(row));
            return;
        }
        if (!MapLessons.IsDoItLessonDue || Stock.CurrentStar < row.Task.Cost) return;
        lessons.ShowDoIt(row.DoItButton!, () =>
        {
            TaskReports.DoItTapped();
            DoIt(row);
        });
    }

    /// <summary>Shows the lesson about the button of a task, after the one about the list.</summary>
    void ShowLessonAboutButton(TaskManagerItem row)
    {
        TaskReports.ListExplained();  // the lesson about the list is over
        lessons.ShowGetStart(row.DoItButton!, () =>
        {
            TaskReports.FirstDoItTapped();
            DoIt(row);
        });
    }

    /// <summary>Called when the player taps the button of an open task.</summary>
    void DoIt(TaskManagerItem row)
    {
        if (locker.Any) return;
        lessons.ClearTutorial();
        if (Stock.CurrentStar >= row.Task.Cost) Begin(AnimateStar(row));  // this also takes the stars and begins the task
        else ShowNotEnoughStar(isFromTutorial: TaskNews.IsBeforeFirstWin);
    }

    static void ShowNotEnoughStar(bool isFromTutorial)
    {
        if (isFromTutorial) TaskReports.TriedWithoutStars();
        Popups.ShowDialog<NotEnoughStarPopup>(NotEnoughStarPopup.Path).IsFromTutorial(isFromTutorial);
    }

    /// <summary>Lets the stars fly to the task, takes them from the player, and begins the task.</summary>
    IEnumerator<Wait> AnimateStar(TaskManagerItem row)
    {
        using var hold = locker.Hold(this);
        GreyOutOtherButtons(row);
        PlindoAudio.Play(AudioLibrary.STAR);
        var flight = new Flight(Object, Run.Get<Pictures>().Of("star"), StarSize);
        Begin(flight.FlyPayment(header.Stars, row.StarIcon, StarFlightSeconds, row.Task.Cost, StarTurns));
        yield return Wait.Seconds(StarFlightSeconds);
        MapLessons.EndDoItLesson();
        Stock.CurrentStar -= row.Task.Cost;
        TaskReports.Paid(row.Task.Cost);
        MetaContainer.StoryFlow?.DoTaskAndCloseTaskManager(row.Task);
    }

    /// <summary>Makes the buttons of all other tasks grey, so that the chosen task stands out.</summary>
    void GreyOutOtherButtons(TaskManagerItem chosenRow)
    {
        foreach (var other in openRows.Where(other => other != chosenRow)) other.DoItButton!.Usable = false;
    }
}
