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
        var flower = run.Get<EventSunflowerLogic>();
        return
        [
            new BeforeLevelRewardStep(),
            new LevelRewardAnimationStep(),
            new HotStreakStep(stakes.StreakBefore),
            new PiggyBankTutorialStep(bank),
            new PiggyBankStep(bank),
            new SunflowerTutorialStep(flower),
            new SunflowerIncreaseStep(flower),
            new SunflowerShowReward(flower),
        ];
    }
}
