using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The chest before a level, and the medals that the level would bring; a lock once it was tried.</summary>
sealed class BeginnersLuckLevelStart(LevelStartPanelManager panel) : EventSection(panel)
{
    const double JumpSeconds = .7, SecondJump = .75, RestSeconds = 5;
    const float JumpHeight = 60;

    Sprite? medal;

    int Level => StartPanel.IsFromEndTournament ? TournamentPref.CurrentLevel : StartPanel.Level.levelNumber;
    BeginnersLuckLogic Luck => Run.Get<BeginnersLuckLogic>();

    protected override Component Build() => Section(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title, BeginnersLuckInfo.Show,
        Countdown(() => TimeUtil.ConvertToTextFormat(Luck.TimeLeft), () => !Luck.IsActive, () => Object.Active = false),
        Part("luck-chest", new LuckChest(BeginnersLuckPrefs.CurrentMilestone, Luck.MedalCount, size: 240)),
        (BeginnersLuckLogic.WasTried(Level) ? Lock() : Medals()).High(160));

    static Component Lock() =>
        Column(4, Icon("lock", 70), Caption(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckEventUi.LockGroup).Sized(28).Wide(310)).Named("locked");

    Component Medals() =>
        Row(Theme.Inner, medal = Icon("luck-medal", 110), Text(Times(StartPanel.Difficulty == DifficultyUi.Normal ? 1 : 2)).Sized(60).OneLine()).Named("medals");

    protected override void Started()
    {
        if (medal != null) Begin(JumpNowAndThen(medal));
    }

    static IEnumerator<Wait> JumpNowAndThen(Sprite medal)
    {
        yield return Wait.Seconds(1.5);
        while (true)
        {
            yield return Wait.For(Jump(medal, 1));
            yield return Wait.For(Jump(medal, SecondJump));
            yield return Wait.Seconds(RestSeconds);
        }
    }

    static IEnumerator<Wait> Jump(Sprite medal, double share)
    {
        double seconds = JumpSeconds * share, height = JumpHeight * share * share;
        yield return Wait.For(medal.Object.Value(0, 1, seconds, t => medal.Seat().Offset = new(0, (float)(-4 * height * t * (1 - t)))).With(Ease.Linear));
        yield return Wait.For(medal.Object.ScaleTo(new Vector3(1.1f, .9f, 1), .15 * seconds));
        medal.Object.ScaleTo(1, .15 * seconds);
    }
}
