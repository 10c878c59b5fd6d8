using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Introduces a new season after its first scene. Its button opens the pass's screen.</summary>
public sealed class SeasonpassIntroPopup : BasePopup
{
    public const string Path = "popups/season-pass-intro";

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override Component Build() => Row(10,
        Figure("toranj", 570, "happy").AtBottom(),
        Panel(Look.Normal, SeasonWords.Name, CloseSelf,
            Row(0, Icon(Pass.Look.Still), Icon(Pass.Look.Corner)).Inset(),
            Speech(Words.Intro),
            Row(26, Icon("star", 92), NextArrow(52), Icon(Pass.Medal, 100), NextArrow(52), Icon("pass-chest-tile", 116)),
            Layers(
                Button(LocalizationTerms.Fixed.ProgressiveOffer.Go, ClickedOnPlay).Size(320, 116).Named("go on"),
                ClockStrip(Countdown(() => Pass.TimeLeft, onTimeUp: CloseSelf, WriteTimeLeft)).At(1, .5f)).Wide(920)).Wide(1040),
        Figure("agha-joon", 540, "idle").AtBottom()).Pad(0, 70, 0, 0);

    /// <summary>Returns "07d", or "05:12:40" on the last day.</summary>
    static string WriteTimeLeft(TimeSpan left) => left.Days > 0
        ? $"{left.Days:00}{PlainTerms.TimerDay}"
        : TimeUtil.ConvertToTextFormat(left);

    void ClickedOnPlay()
    {
        MainContainer.PopupManager.RequestPopupForced(SeasonPassMainPopup.Open);  // before any dialogs that already wait
        CloseSelf();
    }
}
