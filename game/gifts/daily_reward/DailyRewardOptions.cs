using System.ComponentModel;

namespace Wemble.Gifts;

[Category("DailyReward")]
sealed class DailyRewardOptions
{
    [Option("The number of days that SetDailyRewardDays stores as claimed.")]
    public int DailyRewardDaysCount { get; set; } = 1;

    [Option("Opens the daily gift, as soon as no other dialog is open.", OptionPlace.Map, ClosesPanel = true)]
    public void OpenDailyRewardPopup()
    {
        var popups = MainContainer.PopupManager;
        popups.RequestPopup(() => popups.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path));
    }

    [Option("Stores DailyRewardDaysCount as the days claimed.")]
    public void SetDailyRewardDays()
    {
        DailyRewardDaysCount = Math.Max(0, DailyRewardDaysCount);
        DailyRewardData.Time = DailyRewardDaysCount;
    }

    [Option("Lets the player win the boxes on the bar again.")]
    public void ResetDailyRewards() => DailyRewardData.DeleteProgressDailyRewardsPref();

    [Option("Offers the daily gift when the player enters the map the next time.")]
    public void MakeDailyRewardDue() => DailyRewardData.LastClaimTime -= TimeSpan.FromDays(1);
}
