using Wemble.Gifts;

namespace Wemble.Stage;

static class DailyRewardActs
{
    /// <summary>The dialog in which the player claims the daily gift of day <c>--day</c>.</summary>
    [Act("daily-gift")]
    static void Show(Run run, Options options)
    {
        DailyRewardData.Time = options.Int("day", 1) - 1;
        int givenDays = DailyRewardData.Time % DailyRewardData.DaysPerRound + 1;
        for (int day = 0; day < givenDays; day++) DailyRewardData.SaveProgressDailyRewardGiven(day);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
    }
}
