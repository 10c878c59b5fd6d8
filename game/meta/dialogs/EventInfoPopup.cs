using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Explains an event that rewards wins, says how long it lasts, and sends the player on to the next level.</summary>
public abstract class EventInfoPopup : BasePopup
{
    const float Width = 1060, InnerWidth = 950;

    /// <param name="steps">What one win after the other brings: pictures, and words below them.</param>
    /// <param name="timeLeft">Null: it has no end.</param>
    protected Component Info(string title, string words, (Component Pictures, string Words)[] steps, Func<string>? timeLeft) => Panel(Look.Normal, title, CloseSelf,
        Speech(words).Sized(38).Wide(InnerWidth),
        Row(Theme.Inner, Each(steps, step => Step(step.Pictures, step.Words, (InnerWidth + Theme.Inner) / steps.Length - Theme.Inner))),
        timeLeft == null ? null : Counter(Icon("clock", 74), Text("").Shows(timeLeft)).Named("timer"),
        Button(LocalizationTerms.General.Utils.PlayNow, Confirm).AtLeast(360).Named("play-now")).Wide(Width);

    static Component Step(Component pictures, string words, float width) =>
        Column(8, Layers(pictures).High(190), Text(words).Sized(32).Wide(width - 2 * Theme.Gap)).Inset().Pad(0, Theme.Inner).Wide(width).Fill();

    public void Confirm() => MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart(isFromTutorial: false);
}
