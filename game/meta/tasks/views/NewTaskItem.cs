using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The card that slides onto the screen of the map to announce a new task.</summary>
public sealed class NewTaskItem : Component
{
    const float Width = 580, Height = 130, HiddenOffset = 900, FinalScale = .2f;
    const double SlideSeconds = .3, FlySeconds = .3;

    Block fade = null!;

    public static NewTaskItem Make(TaskModel task, Action tapped) => Part("new task", new NewTaskItem()).Holding(
        Row(14,
            TaskParts.Framed(task.TaskIcon, 108),
            Column(-8,
                Caption(LocalizationTerms.Meta.Popup.TaskManager.NewTask).Sized(28).OneLine().To(Side.Start),
                TaskParts.Title(TaskParts.TitleOf(task), 42)).Grow(),
            Row(4, Icon("star", 58), Text(Digits(task.Cost)).Sized(44))).Pad(14, 0, 28, 6).Fill())
        .Size(Width, Height).On(TaskParts.Paper()).Tap(tapped);

    protected override void Created()
    {
        fade = Object.Add(new Block());
        this.Layout().Offset = new(-HiddenOffset, 0);
        this.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    /// <summary>Lets the card fly into a button. It shrinks and fades out on the way.</summary>
    public void FlyTo(Component button)
    {
        // For Slide(), x grows in the direction of reading (in Persian to the left), and y grows downwards.
        var distance = Object.Parent!.ToLocal(button.Object.WorldPosition) - Object.Position;
        float x = Run.Get<Reading>().Unmirrored(distance.X);
        this.Slide(new(x, -distance.Y), FlySeconds).With(Ease.InQuad);
        Object.ScaleTo(FinalScale, FlySeconds).With(Ease.InQuad);
        Object.Animate(1, 0, FlySeconds, alpha => fade.Alpha = (float)alpha)
            .With(Ease.InCubic)
            .OnEnd(() => PlindoAudio.Play(AudioLibrary.REMOVING));
    }
}
