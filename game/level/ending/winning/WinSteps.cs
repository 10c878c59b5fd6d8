using Wemble.Events;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>
/// What is shown after a win, in order. The flight follows the reward that a film may have doubled, an explanation comes before what
/// it explains, and the sunflower's gift is looked for at the height that it has just reached.
/// </summary>
static class WinSteps
{
    public static BaseWinStep[] Make(Run run, LevelStakes stakes)
    {
        var bank = run.Get<PiggyBankLogic>();
        return
        [
            new BeforeLevelRewardStep(),
            new LevelRewardAnimationStep(),
            new HotStreakStep(stakes.StreakBefore),
            new PiggyBankTutorialStep(bank),
            new PiggyBankStep(bank),
            new SunflowerTutorialStep(),
            new SunflowerIncreaseStep(),
            new SunflowerShowReward(run.Get<EventSunflowerLogic>()),
        ];
    }
}
