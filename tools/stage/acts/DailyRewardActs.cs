using Wemble.Gifts;

namespace Wemble.Stage;

static class DailyRewardActs
{
    /// <summary>The claim of <c>--day</c>.</summary>
    [Act("daily-gift")]
    static void Show(Run run, Options options)
    {
        DailyRewardData.Time = options.Int("day", 1) - 1;
        foreach (int day in Enumerable.Range(0, DailyRewardData.Time % DailyRewardData.Round + 1)) DailyRewardData.SaveProgressDailyRewardGiven(day);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
    }
}
