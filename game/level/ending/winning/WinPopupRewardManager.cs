using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>A gift of the win itself. The usual box presents it, with its counters, and credits each thing as it lands.</summary>
public static class WinPopupRewardManager
{
    /// <param name="step">1 to 3: a blue, a green or a yellow box.</param>
    /// <param name="rewardItems">Stars, and what is no stock, are passed over.</param>
    public static void ShowGiftAnimation(int step, IEnumerable<RewardItem> rewardItems, Action finished)
    {
        var source = new RewardSource(AnalyticsSourceSink.ItemTypeWin, AnalyticsSourceSink.ItemPartCore);
        var debt = MainContainer.OwedRewards.Owe(source, [.. rewardItems.Where(item => item.IsStock && item.Type != RewardType.Star)]);
        GiftUnpackerPopup.Show(debt, finished, step switch { 2 => "green", 3 => "yellow", _ => "blue" });
    }
}
