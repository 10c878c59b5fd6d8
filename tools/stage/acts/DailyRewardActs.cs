using Wemble.Gifts;

namespace Wemble.Stage;

static class DailyRewardActs
{
    /// <summary>The dialog in which the player claims the daily gift of day <c>--day</c>.</summary>
    [Act("daily-gift")]
    static void Show(Run run, Options options)
    {
        DailyRewardData.Time = options.Int("day", 1) - 1;  // despite its name, this is the number of gifts that the player has got

        // The player has also got the boxes of the completed days. The game ignores days without a box.
        int completedDays = DailyRewardData.Time % DailyRewardData.DaysPerRound;
        for (int day = 0; day <= completedDays; day++) DailyRewardData.SaveProgressDailyRewardGiven(day);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
    }
}
