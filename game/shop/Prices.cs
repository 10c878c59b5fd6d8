using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>Labels and buttons that show a price in money. Until a store is ready, they show "unavailable".</summary>
public static class Prices
{
    public static Label Label(string sku, int toman)
    {
        return Text("").OneLine().Shows(() => PurchaseUtil.IsStoreReady, _ => CurrentText());

        string CurrentText() => PersianUtil.ToLocalizeNumbers(PurchaseUtil.GetPriceText(sku, toman).Text);
    }

    /// <summary>Makes a button named "buy". Clicks do nothing until a store is ready.</summary>
    /// <param name="extraCost">
    /// What the purchase takes from the player besides the money, such as coins. The button says so, so that nobody pays it unknowingly.
    /// </param>
    public static Button Button(string sku, int toman, Action buy, ButtonLook? look = null, string extraCost = "")
    {
        return Kit.Button(PriceText(sku, toman, extraCost), BuyIfReady, look).Named("buy");

        void BuyIfReady()
        {
            if (PurchaseUtil.IsStoreReady) buy();
        }
    }

    static Component PriceText(string sku, int toman, string extraCost)
    {
        if (extraCost == "") return Label(sku, toman);
        return Column(-8, Label(sku, toman).Sized(46), Text(extraCost).Sized(31).OneLine()).Pad(0, 8, 0, 0);
    }
}
