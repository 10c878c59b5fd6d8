using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The base of the dialogs of beginner's luck. The character Hazelnut stands beside the panel, and the time left is at its lower edge. The
/// dialog closes when the time is up.
/// </summary>
public abstract class BeginnersLuckPopup : BasePopup
{
    protected BeginnersLuckLogic Luck => Run.Get<BeginnersLuckLogic>();

    protected override bool HidesUnderOtherDialogs => true;

    protected Component WithHazelnut(LayersBox panel) => Row(20,
        Column(30,
            Bubble(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.BallonText, Tail.DownEnd, width: 420),
            Figure("hazelnut", 500, "happy")).AtBottom(),
        panel.Holding(ClockStrip(Countdown(() => Luck.TimeLeft, onTimeUp: CloseSelf, TimeUtil.ConvertToTextFormat)).At(.5f, 1, 0, 26)));
}
