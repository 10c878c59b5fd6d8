using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A row of the task list: an open task with the button that pays for it, or a done task, which gets a stamp.</summary>
public sealed class TaskManagerItem : Component
{
    public const float Width = 1250, Height = 156, Gap = 10;
    const float ButtonWidth = 380;
    const double MarkSeconds = .5, SlideOutSeconds = .32, CloseGapSeconds = .25;

    Component paper = null!;
    Sprite stamp = null!;

    /// <summary>For a task in two parts: a mark for each part, which shows whether it is done.</summary>
    Sprite[] partMarks = [];

    public required TaskModel Task { get; init; }

    /// <summary>The picture and the name of the task: the row without its button.</summary>
    public Component Description { get; private set; } = null!;

    /// <summary>Null if the task is done.</summary>
    public Button? DoItButton { get; private set; }

    /// <summary>The star on the button. The stars that the player pays fly to it.</summary>
    public Component StarIcon { get; private set; } = null!;

    /// <param name="doIt">Called when the player taps the button. Null if the task is done.</param>
    public static TaskManagerItem Make(TaskModel task, Action<TaskManagerItem>? doIt)
    {
        var row = Part($"task {task.Id}", new TaskManagerItem { Task = task });
        return row.Holding(row.Build(doIt)).Size(Width, Height + Gap);
    }

    /// <summary>
    /// The button is less bright if the player has too few stars. The first lesson points at it, so there it is always bright.
    /// </summary>
    ButtonLook LookOfButton
    {
        get
        {
            bool isBright = MainContainer.MetaInventory.CurrentStar >= Task.Cost || TaskNews.IsBeforeFirstWin;
            return isBright ? ButtonLook.Primary : ButtonLook.Resting;
        }
    }

    Component Build(Action<TaskManagerItem>? doIt)
    {
        if (Task.IsTwoStepTask)
        {
            bool isFirstPartDone = Run.Get<MetaDataRepository>().GetTwoStepTaskProgress(Task) == 1;
            partMarks = [Icon(isFirstPartDone ? "task-half-done" : "task-half"), Icon("task-half")];
        }
        DoItButton = doIt == null ? null : Button(
            Row(10,
                Text(LocalizationTerms.Meta.Popup.TaskManager.DoIt).Sized(50),
                StarIcon = Icon("star", 62),
                Text(Digits(Task.Cost)).Sized(54)),
            () => doIt(this), LookOfButton).Pad(24, 0).Size(ButtonWidth, 112).Named($"do {Task.Id}");
        stamp = Icon("task-done-stamp");
        stamp.Object.Active = false;
        Description = MakeDescription(
            TaskParts.Framed(Task.TaskIcon),
            Column(0, TaskParts.Title(TaskParts.TitleOf(Task), 50), partMarks.Length == 0 ? null : Row(10, partMarks).To(Side.Start)));
        paper = MakePaper(Description, Layers(DoItButton, stamp)).At(.5f, 0);
        return paper;
    }

    public static Component MakeDescription(Component picture, Component text) => Row(26, picture, text.Grow());

    /// <summary>Makes the paper of a row, with a description, and a button or stamp.</summary>
    public static Component MakePaper(Component description, Component action) =>
        Row(26, description.Grow(), action.Wide(ButtonWidth)).Pad(18, 0, 26, 6).Size(Width, Height).On(TaskParts.Paper());

    /// <summary>Marks the task as done: with a stamp, or with the marks of its two parts. The paper turns green.</summary>
    public void AnimateDoneItem()
    {
        paper.Object.Find<Pane>()!.Picture = TaskParts.Paper(isDone: true);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        foreach (var mark in partMarks)
        {
            mark.Picture = Run.Get<Pictures>().Of("task-half-done");
            mark.GrowIn(MarkSeconds).With(Ease.OutBack);
        }
        if (Task.IsTwoStepTask) return;
        stamp.FillsFromRight = TranslationUtil.IsRTL();
        stamp.Object.Animate(0, 1, MarkSeconds, share => stamp.FilledShare = (float)share);
        stamp.Object.Active = true;
    }

    /// <summary>Slides the row out of the list. Then the rows below it move up.</summary>
    public void SlideOut()
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        paper.Slide(new(Width + 60, 0), SlideOutSeconds).With(Ease.InBack);
        Object.Animate(Height + Gap, 0, CloseGapSeconds, height => this.High((float)height)).After(SlideOutSeconds).With(Ease.InOutQuad);
    }
}
