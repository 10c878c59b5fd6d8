using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>Boosters and tools for coins.</summary>
static class Purchase
{
    /// <summary>
    /// One coin must be left: who holds just the price is sent to the shop. The offer closes once it is paid.
    /// </summary>
    /// <param name="place">In reports.</param>
    public static void Buy(BasePopup offer, PurchasePageName shopPage, RewardItem goods, int coins, string place)
    {
        var inventory = MainContainer.MetaInventory;
        if (inventory.CurrentCoin - coins < 1)
        {
            ShopBundlePopup.ShowWithChecked(null, shopPage);
            return;
        }
        AnalyticsSourceSink.Sink(Currencies.Coin, coins, AnalyticsSourceSinkPref.ItemType, place);
        inventory.CurrentCoin -= coins;
        MainContainer.OwedRewards.Owe(new(AnalyticsSourceSinkPref.ItemType, place), goods).CreditAll();
        offer.CloseSelf();
    }
}
