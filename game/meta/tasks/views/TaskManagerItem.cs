using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A task in the list: open, with the button that pays for it, or done, with its stamp.</summary>
public sealed class TaskManagerItem : Component
{
    public const float Width = 1250, Height = 156, Gap = 10;
    const float ButtonWidth = 380, StampFrom = 2.6f;
    const double StampSeconds = .28, HalfSeconds = .5, LeaveSeconds = .32, CloseUpSeconds = .25;

    Component paper = null!, stamp = null!;
    Sprite[] halves = [];

    public required TaskModel Task { get; init; }

    /// <summary>Null in a done row.</summary>
    public Button? DoItButton { get; private set; }

    /// <summary>Where the paid star lands.</summary>
    public Component StarIcon { get; private set; } = null!;

    /// <param name="doIt">Null: the task is done.</param>
    public static TaskManagerItem Make(TaskModel task, Action<TaskManagerItem>? doIt)
    {
        var row = Part($"task {task.Id}", new TaskManagerItem { Task = task });
        return row.Holding(row.Build(doIt)).Size(Width, Height + Gap);
    }

    /// <summary>Quieter without the stars for it, but not where the first lesson points at it.</summary>
    ButtonLook LookOfButton => MainContainer.MetaInventory.CurrentStar >= Task.Cost || TaskNews.IsFirstWay ? ButtonLook.Primary : ButtonLook.Resting;

    Component Build(Action<TaskManagerItem>? doIt)
    {
        if (Task.IsTwoStepTask)
            halves = [Icon(Run.Get<MetaDataRepository>().GetTwoStepTaskProgress(Task) == 1 ? "task-half-done" : "task-half"), Icon("task-half")];
        DoItButton = doIt == null ? null : Button(
            Row(10, Text(LocalizationTerms.Meta.Popup.TaskManager.DoIt).Sized(50), StarIcon = Icon("star", 62), Text(Digits(Task.Cost)).Sized(54)),
            () => doIt(this), LookOfButton).Pad(24, 0).Size(ButtonWidth, 112).Named($"do {Task.Id}");
        stamp = Icon("task-done-stamp");
        stamp.Object.Active = false;
        return paper = Sheet(TaskParts.Framed(Task.TaskIcon),
            Column(0, TaskParts.Title(TaskParts.TitleOf(Task), 50), halves.Length == 0 ? null : Row(10, halves).To(Side.Start)),
            Layers(DoItButton, stamp)).At(.5f, 0);
    }

    /// <summary>The form of every row: a picture, words, and what one can do with it.</summary>
    public static Component Sheet(Component picture, Component words, Component action) =>
        Row(26, picture, words.Grow(), action.Wide(ButtonWidth)).Pad(18, 0, 26, 6).Size(Width, Height).On(TaskParts.Paper());

    /// <summary>The stamp comes down, and the paper turns green under it.</summary>
    public void AnimateDoneItem()
    {
        stamp.Object.Active = true;
        stamp.Object.Scale = new(StampFrom, StampFrom, 1);
        stamp.Object.Angle = 24;
        stamp.Object.TurnTo(0, StampSeconds);
        stamp.Object.ScaleTo(1, StampSeconds).With(Ease.InCubic).OnEnd(() =>
        {
            paper.Object.Find<Pane>()!.Picture = TaskParts.Paper(isDone: true);
            paper.Object.Punch(new Vector3(.012f, -.08f, 0), .3, swings: 2);
            PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        });
        foreach (var half in halves)
        {
            half.Picture = Run.Get<Pictures>().Of("task-half-done");
            half.GrowIn(HalfSeconds).With(Ease.OutBack);
        }
    }

    /// <summary>It slides out, and the rows below close up.</summary>
    public void Leave()
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        paper.Slide(new(Width + 60, 0), LeaveSeconds).With(Ease.InBack);
        Object.Value(Height + Gap, 0, CloseUpSeconds, height => this.High((float)height)).After(LeaveSeconds).With(Ease.InOutQuad);
    }
}
