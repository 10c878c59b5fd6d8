using System.Globalization;
using Wemble.Level;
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

    /// <summary>The level that the player plays next. After the game's last level, this is the next level of the tournament.</summary>
    int NextLevel
    {
        get
        {
            int level = MainContainer.MetaInventory.LastLevel;
            bool isPastLastLevel = level > Run.Get<LevelSource>().LastLevel;
            return isPastLastLevel ? TournamentPref.CurrentLevel : level;
        }
    }

    protected override bool HidesUnderOtherDialogs => true;

    protected Component WithHazelnut(LayersBox panel) => Row(20,
        Column(30, Bubble(HazelnutWords(NextLevel), Tail.DownEnd, width: 420), Figure("hazelnut", 500, "happy")).AtBottom(),
        panel.Holding(ClockStrip(Countdown(() => Luck.TimeLeft, onTimeUp: CloseSelf, TimeUtil.ConvertToTextFormat)).At(.5f, 1, 0, 26)));

    /// <summary>
    /// Hazelnut promises medals for the next level. If the player has already tried that level, the promise is for the levels after it.
    /// </summary>
    static string HazelnutWords(int nextLevel)
    {
        if (!BeginnersLuckLogic.WasTried(nextLevel)) return LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.BallonText;
        string afterThisLevel = LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.AfterThisLevel;
        return string.Format(CultureInfo.InvariantCulture, afterThisLevel, Digits(nextLevel));
    }
}
