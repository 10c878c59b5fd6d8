using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>Parts that show a price in money. They follow the store: "unavailable" until it is ready.</summary>
public static class Prices
{
    public static Label Label(string sku, int toman) =>
        Text("").OneLine().Shows(() => PurchaseUtil.IsStoreReady, _ => PersianUtil.ToLocalizeNumbers(PurchaseUtil.GetPriceText(sku, toman).Text));

    /// <summary>Named "buy". It does nothing while no store is ready.</summary>
    /// <param name="alsoTaken">What goes besides the money: it stands in the button too, so that nobody pays it unawares.</param>
    public static Button Button(string sku, int toman, Action buy, ButtonLook? look = null, string alsoTaken = "") => Kit.Button(Price(sku, toman, alsoTaken), () =>
    {
        if (PurchaseUtil.IsStoreReady) buy();
    }, look).Named("buy");

    static Component Price(string sku, int toman, string alsoTaken) => alsoTaken == "" ? Label(sku, toman)
        : Column(-8, Label(sku, toman).Sized(46), Text(alsoTaken).Sized(31).OneLine()).Pad(0, 8, 0, 0);
}
