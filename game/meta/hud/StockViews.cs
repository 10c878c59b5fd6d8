using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The player's stars, for any screen.</summary>
public static class StarViewController
{
    public static Counter Make() => Kit.Counter("star", () => MainContainer.MetaInventory.CurrentStar).Wide(190).Named("stars");
}

/// <summary>The player's coins, for any screen.</summary>
public static class CoinViewController
{
    public static Counter Make(bool leadsToShop = true)
    {
        var counter = Kit.Counter("coin", () => MainContainer.MetaInventory.CurrentCoin).Named("coins");
        return leadsToShop ? counter.Tap(() => ShopBundlePopup.ShowWithChecked(null, PurchasePageName.InMatch)) : counter;
    }
}
