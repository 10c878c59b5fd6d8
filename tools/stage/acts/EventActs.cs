using Wemble.Events;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Stage;

static class EventActs
{
    [SwitchOn]
    static void HotStreak(Run run) => (HotStreakPref.IsActive, HotStreakPref.Level) = (true, 2);

    [SwitchOn]
    static void Sunflower(Run run) => (EventSunflowerPref.IsSunflowerActive, EventSunflowerPref.PassedLevels, run.Get<EventSunflowerLogic>().Gifts[8]) =
        (true, 7, RewardActs.Samples[..2]);

    [SwitchOn]
    static void BeginnersLuck(Run run) => run.Get<BeginnersLuckLogic>().IsActive = true;

    [Act("streak-info")]
    static void StreakInfo(Run run)
    {
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<InfoHotStreakPopup>(InfoHotStreakPopup.Path);
        (HotStreakPref.IsActive, HotStreakModelV2.Current.ResetHotStreakOnTheseDays) = (true, [DayOfWeek.Friday]);
    }
}
