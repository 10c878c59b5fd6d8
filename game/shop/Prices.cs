using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>Parts that show a price in money. They follow the store: "unavailable" until it is ready.</summary>
public static class Prices
{
    public static Label Label(string sku, int toman) =>
        Text("").OneLine().Shows(() => PurchaseUtil.IsStoreReady, _ => PersianUtil.ToLocalizeNumbers(PurchaseUtil.GetPriceText(sku, toman).Text));

    /// <summary>Named "buy". It does nothing while no store is ready.</summary>
    public static Button Button(string sku, int toman, Action buy, ButtonLook? look = null) => Kit.Button(Label(sku, toman), () =>
    {
        if (PurchaseUtil.IsStoreReady) buy();
    }, look).Named("buy");
}
