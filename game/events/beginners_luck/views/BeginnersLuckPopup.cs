using System.Globalization;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A dialog of beginner's luck: Hazelnut beside it, its time at the lower edge. It closes when that is up.</summary>
public abstract class BeginnersLuckPopup : BasePopup
{
    protected BeginnersLuckLogic Luck => Run.Get<BeginnersLuckLogic>();

    /// <summary>Past the last one it is the contest's.</summary>
    int NextLevel => MainContainer.MetaInventory.LastLevel is var level && level > Run.Get<LevelSource>().LastLevel ? TournamentPref.CurrentLevel : level;

    protected override bool HidesUnderOtherDialogs => true;

    protected Component WithHazelnut(LayersBox panel) => Row(20,
        Column(30, Bubble(Promise(NextLevel), Tail.DownEnd, width: 420), Figure("hazelnut", 500, "happy")).Down(),
        panel.Holding(ClockStrip(Countdown(() => Luck.TimeLeft, CloseSelf, TimeUtil.ConvertToTextFormat)).At(.5f, 1, 0, 26)));

    static string Promise(int level) => !BeginnersLuckLogic.WasTried(level) ? LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.BallonText
        : string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.AfterThisLevel, Digits(level));
}
