using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// Explains an event that rewards won levels, and shows how long it lasts. It opens on the map, where its button leads to the next level,
/// or over the pre-level panel.
/// </summary>
public abstract class EventInfoPopup : BasePopup
{
    const float Width = 1060, InnerWidth = 950, SideWidth = 400, SlideDistanceAbove = 1500, SlideDistanceAside = 700;
    const double SlideSeconds = .5;

    Component panel = null!, character = null!, eventPicture = null!;

    /// <summary>
    /// Whether the dialog was opened from the pre-level panel. Its parts then slide in and out, and its button only closes it.
    /// </summary>
    public bool IsOverPreLevelPanel { get; set; }

    /// <summary>The name of the character that stands on one side of the panel.</summary>
    protected abstract string CharacterName { get; }

    /// <summary>Makes the large picture on the other side of the panel, such as the cake or the sunflower.</summary>
    protected abstract Component MakeEventPicture();

    /// <param name="steps">What the player gets, in the order of the wins: pictures, and the words below them.</param>
    /// <param name="timeLeft">
    /// The time until the event ends or, for the hot streak, until the next reset day. Null: no time is shown.
    /// </param>
    protected Component Info(string title, string words, (Component Pictures, string Words)[] steps, Func<string>? timeLeft) => Row(0,
        character = Layers(Figure(CharacterName, 560, "talk").At(.5f, 1)).Size(SideWidth, 560).AtBottom(),
        panel = Panel(Look.Normal, title, CloseSelf,
            Speech(words).Sized(38).Wide(InnerWidth),
            Row(Theme.Inner, Each(steps, step => Step(step.Pictures, step.Words, (InnerWidth + Theme.Inner) / steps.Length - Theme.Inner))),
            timeLeft == null ? null : Counter(Icon("clock", 74), Countdown(timeLeft)).Named("timer"),
            IsOverPreLevelPanel ? Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360).Named("go on")
                : Button(LocalizationTerms.General.Utils.PlayNow, Confirm).AtLeast(360).Named("play-now")).Wide(Width),
        eventPicture = Layers(MakeEventPicture().At(.5f, 1)).Size(SideWidth, 560).AtBottom());

    static Component Step(Component pictures, string words, float width) =>
        StepCard(Layers(pictures).High(190), Text(words).Sized(32).Wide(width - 2 * Theme.Gap), width).Fill();

    /// <summary>How the parts of the dialog slide in from outside the screen, and out again.</summary>
    IEnumerable<(Component Part, Vector2 OutsideScreen, Ease In, Ease Out)> Slides =>
    [
        (panel, new(0, -SlideDistanceAbove), Ease.OutBack, Ease.InBack),
        (character, new(-SlideDistanceAside, 0), Ease.OutQuart, Ease.InQuart),
        (eventPicture, new(SlideDistanceAside, 0), Ease.OutQuart, Ease.InQuart),
    ];

    protected override void Started()
    {
        if (!IsOverPreLevelPanel) return;  // on the map, it only has the animation that all dialogs have
        foreach (var (part, outsideScreen, easeIn, _) in Slides)
        {
            part.Layout().Offset = outsideScreen;
            part.Slide(Vector2.Zero, SlideSeconds).With(easeIn);
        }
    }

    public override void CloseSelf()
    {
        if (IsOverPreLevelPanel && !IsClosing) SlideOutAndClose();
        else base.CloseSelf();
    }

    void SlideOutAndClose()
    {
        IsClosing = true;
        PlayCloseSFX();
        foreach (var (part, outsideScreen, _, easeOut) in Slides)
        {
            part.Object.StopMotion();  // it may still be sliding in
            part.Slide(outsideScreen, SlideSeconds).With(easeOut);
        }
        Object.Later(SlideSeconds, CloseNow);
    }

    /// <summary>Called when the player taps "Play now".</summary>
    public void Confirm() => MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart();
}
