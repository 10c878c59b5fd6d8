using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Gives the player an additional gift for a win. The player unpacks it from a box.</summary>
public static class WinPopupRewardManager
{
    /// <param name="step">The colour of the box: 1 is blue, 2 green, 3 yellow.</param>
    /// <param name="rewardItems">Stars, and rewards that aren't kept in the stock, are left out.</param>
    public static void ShowGiftAnimation(int step, IEnumerable<RewardItem> rewardItems, Action finished)
    {
        var source = new RewardSource(AnalyticsSourceSink.ItemTypeWin, AnalyticsSourceSink.ItemPartCore);
        var debt = MainContainer.OwedRewards.Owe(source, [.. rewardItems.Where(item => item.GoesToStock && item.Type != RewardType.Star)]);
        string boxColour = step switch { 2 => "green", 3 => "yellow", _ => "blue" };
        GiftUnpackerPopup.Show(debt, finished, boxColour);
    }
}
