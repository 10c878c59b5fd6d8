using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>Sells boosters and tools for coins.</summary>
static class CoinPurchase
{
    /// <summary>
    /// Buys the goods and closes the dialog that offered them. If the player has too few coins, the shop opens instead.
    /// </summary>
    /// <param name="place">Where the goods were bought, for the reports.</param>
    public static void Buy(BasePopup offer, PurchasePageName shopPage, RewardItem goods, int coins, string place)
    {
        var inventory = MainContainer.MetaInventory;
        if (inventory.CurrentCoin < coins)
        {
            ShopBundlePopup.ShowWithChecked(onFinished: null, shopPage);
            return;
        }
        AnalyticsSourceSink.Sink(Currencies.Coin, coins, AnalyticsSourceSinkPref.ItemType, place);
        inventory.CurrentCoin -= coins;
        MainContainer.OwedRewards.Owe(new(AnalyticsSourceSinkPref.ItemType, place), goods).CreditAll();  // gives the player the goods
        offer.CloseSelf();
    }
}
