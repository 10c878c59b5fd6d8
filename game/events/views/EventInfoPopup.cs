using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Explains an event that rewards wins, says how long it lasts, and sends the player on to the next level.</summary>
public abstract class EventInfoPopup : BasePopup
{
    const float Width = 1060, InnerWidth = 950, SideWidth = 400, FromAbove = 1500, FromAside = 700;
    const double SlideSeconds = .5;

    Component panel = null!, guest = null!, showpiece = null!;

    /// <summary>It lies over the panel before a level, and leads back there.</summary>
    public bool IsOverPanel { get; set; }

    /// <summary>Who stands beside it.</summary>
    protected abstract string Guest { get; }

    protected abstract Component Showpiece();

    /// <param name="steps">What one win after the other brings: pictures, and words below them.</param>
    /// <param name="timeLeft">Null: it has no end.</param>
    protected Component Info(string title, string words, (Component Pictures, string Words)[] steps, Func<string>? timeLeft) => Row(0,
        guest = Layers(Figure(Guest, 560, "talk").At(.5f, 1)).Size(SideWidth, 560).Down(),
        panel = Panel(Look.Normal, title, CloseSelf,
            Speech(words).Sized(38).Wide(InnerWidth),
            Row(Theme.Inner, Each(steps, step => Step(step.Pictures, step.Words, (InnerWidth + Theme.Inner) / steps.Length - Theme.Inner))),
            timeLeft == null ? null : Counter(Icon("clock", 74), Countdown(timeLeft)).Named("timer"),
            IsOverPanel ? Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360).Named("go on")
                : Button(LocalizationTerms.General.Utils.PlayNow, Confirm).AtLeast(360).Named("play-now")).Wide(Width),
        showpiece = Layers(Showpiece().At(.5f, 1)).Size(SideWidth, 560).Down());

    static Component Step(Component pictures, string words, float width) =>
        StepCard(Layers(pictures).High(190), Text(words).Sized(32).Wide(width - 2 * Theme.Gap), width).Fill();

    IEnumerable<(Component Part, Vector2 Away, Ease In, Ease Out)> Slides =>
    [
        (panel, new(0, -FromAbove), Ease.OutBack, Ease.InBack),
        (guest, new(-FromAside, 0), Ease.OutQuart, Ease.InQuart),
        (showpiece, new(FromAside, 0), Ease.OutQuart, Ease.InQuart),
    ];

    protected override void Started()
    {
        if (!IsOverPanel) return;
        foreach (var (part, away, ease, _) in Slides)
        {
            part.Seat().Offset = away;
            part.Slide(Vector2.Zero, SlideSeconds).With(ease);
        }
    }

    public override void CloseSelf()
    {
        if (IsOverPanel && !IsClosing) SlideAway();
        else base.CloseSelf();
    }

    void SlideAway()
    {
        IsClosing = true;
        PlayCloseSFX();
        foreach (var (part, away, _, ease) in Slides)
        {
            part.Object.StopMotion();
            part.Slide(away, SlideSeconds).With(ease);
        }
        Object.Later(SlideSeconds, CloseNow);
    }

    public void Confirm() => MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart();
}
