using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The section of beginner's luck beside the pre-level panel. It shows the chest, and the medals that the player gets for winning the
/// level. If the player has tried the level before, it shows a lock instead of the medals.
/// </summary>
sealed class BeginnersLuckLevelStart(LevelStartPanelManager panel) : EventSection(panel)
{
    const double FirstJumpDelay = 1.5, JumpSeconds = .7, SecondJumpStrength = .75, RestSeconds = 5;
    const float JumpHeight = 60;

    Sprite? medal;

    int LevelNumber => StartPanel.IsFromEndTournament ? TournamentPref.CurrentLevel : StartPanel.Level.levelNumber;
    BeginnersLuckLogic Luck => Run.Get<BeginnersLuckLogic>();

    protected override Component Build() => Section(
        LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckInfo.Title, BeginnersLuckInfo.Show,
        Countdown(() => TimeUtil.ConvertToTextFormat(Luck.TimeLeft), () => !Luck.IsActive, onTimeUp: () => Object.Active = false),
        Part("luck-chest", new LuckChest(BeginnersLuckPrefs.CurrentChestIndex, Luck.MedalCount, size: 240)),
        (BeginnersLuckLogic.WasTried(LevelNumber) ? Lock() : Medals()).High(160));

    static Component Lock() => Column(4,
        Icon("lock", 70),
        Caption(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckEventUi.LockGroup).Sized(28).Wide(310)).Named("locked");

    Component Medals()
    {
        medal = Icon("luck-medal", 110);
        int count = StartPanel.Difficulty == DifficultyUi.Normal ? 1 : 2;  // whatever the configuration says
        return Row(Theme.Inner, medal, Text(Times(count)).Sized(60).OneLine()).Named("medals");
    }

    protected override void Started()
    {
        if (medal != null) Begin(JumpFromTimeToTime(medal));
    }

    static IEnumerator<Wait> JumpFromTimeToTime(Sprite medal)
    {
        yield return Wait.Seconds(FirstJumpDelay);
        while (true)
        {
            yield return Wait.For(Jump(medal, strength: 1));
            yield return Wait.For(Jump(medal, SecondJumpStrength));
            yield return Wait.Seconds(RestSeconds);
        }
    }

    /// <param name="strength">1 for a full jump. A jump of half the strength takes half the time, and is a quarter as high.</param>
    static IEnumerator<Wait> Jump(Sprite medal, double strength)
    {
        double seconds = JumpSeconds * strength;
        double height = JumpHeight * strength * strength;

        var jump = medal.Object.Animate(0, 1, seconds, t =>
        {
            double currentHeight = 4 * height * t * (1 - t);  // a parabola with its top in the middle of the jump
            medal.Layout().Offset = new(0, (float)-currentHeight);  // offsets count downwards
        });
        yield return Wait.For(jump.With(Ease.Linear));

        // The medal is squashed as it lands.
        double squashSeconds = .15 * seconds;
        yield return Wait.For(medal.Object.ScaleTo(new Vector3(1.1f, .9f, 1), squashSeconds));
        medal.Object.ScaleTo(1, squashSeconds);  // not waited for: the next jump may already begin
    }
}
