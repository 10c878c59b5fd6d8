using System.ComponentModel;

namespace Wemble.Gifts;

[Category("DailyReward")]
sealed class DailyRewardOptions
{
    [Option("So many days count as claimed.")]
    public int DailyRewardDaysCount { get; set; } = 1;

    [Option("Deals the cards, as soon as no other dialog is open.", OptionPlace.Map, ClosesPanel = true)]
    public void OpenDailyRewardPopup()
    {
        var popups = MainContainer.PopupManager;
        popups.RequestPopup(() => popups.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path));
    }

    [Option("Stores DailyRewardDaysCount as the days claimed.")]
    public void SetDailyRewardDays() => DailyRewardData.Time = DailyRewardDaysCount = Math.Max(0, DailyRewardDaysCount);

    [Option("The boxes on the bar can be won again.")]
    public void ResetDailyRewards() => DailyRewardData.DeleteProgressDailyRewardsPref();

    [Option("The gift greets at the next entry of the map.")]
    public void MakeDailyRewardDue() => DailyRewardData.LastClaimTime -= TimeSpan.FromDays(1);
}
