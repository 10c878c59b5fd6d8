using Wemble.Gifts;

namespace Wemble.Stage;

static class DailyRewardActs
{
    /// <summary>The dialog in which the player claims the daily gift of day <c>--day</c>.</summary>
    [Act("daily-gift")]
    static void Show(Run run, Options options)
    {
        DailyRewardData.Time = options.Int("day", 1) - 1;  // despite its name, this is the number of gifts that the player has got

        // The progress bar starts at 0. The player has also got all boxes that the bar has reached.
        int progress = DailyRewardData.Time % DailyRewardData.DaysPerRound;
        for (int position = 0; position <= progress; position++) DailyRewardData.SaveProgressDailyRewardGiven(position);
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
    }
}
