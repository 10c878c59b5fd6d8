using Wemble.Gifts;

namespace Wemble.Stage;

static class DailyRewardActs
{
    /// <summary>The dialog in which the player claims the daily gift of day <c>--day</c>.</summary>
    [Act("daily-gift")]
    static void Show(Run run, Options options)
    {
        DailyRewardData.Time = options.Int("day", 1) - 1;  // despite its name, this is the number of gifts that the player has got

        // The dialog has a progress bar with boxes. The player has already got the boxes of earlier days.
        int completedDays = DailyRewardData.Time % DailyRewardData.DaysPerRound;
        var earlierBoxes = DailyRewardConfig.Current.ProgressRewards.Where(box => box.Day <= completedDays);
        foreach (var box in earlierBoxes) DailyRewardData.SaveProgressDailyRewardGiven(box.Day);

        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
    }
}
