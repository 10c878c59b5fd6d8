using Wemble.AdsAnalytics;

namespace Wemble.Shop;

/// <summary>Sends the shop's analytics reports.</summary>
static class ShopReports
{
    /// <summary>The only report when the older shop opens. For the current shop, <see cref="Opened"/> sends more.</summary>
    public static void Visited()
    {
        int level = MainContainer.MetaInventory.LastLevel;
        GameAnalytics.SendShopVisitCustomEvent(level, AnalyticsPref.GetLastLocation(), AnalyticsPref.GetLastTrigger());
        AnalyticsPref.SaveLastLocation("Shop Visit");
    }

    public static void Opened(PurchasePageName page)
    {
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeShop;
        Visited();
        FlurryAnalytics.ShopOpen();
        AdjustEvents.Purchase<ShopOpenEvent>(new(page, PurchasePageSource.Store, PurchasePageType.OnDemand));
    }

    public static void Succeeded(PurchaseModel model)
    {
        var stockGoods = model.Goods.Where(goods => goods.GoesToStock);
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(model), SinkAndSourceData.Of(stockGoods));
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Payment Info Successed And Consumed: ");
    }

    /// <param name="alsoSendsGeneralFailEvent">
    /// Whether Adjust also gets the event that other sellers send for a failed purchase. It has no details.
    /// </param>
    public static void Failed(PurchaseModel model, PurchaseError error, bool alsoSendsGeneralFailEvent)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model));
        if (alsoSendsGeneralFailEvent) AdjustAnalytics.SendPurchaseFail();
        SaleReports.Failed(error);
    }

    static PurchaseAdjustData AdjustDataFor(PurchaseModel model) =>
        SaleReports.AdjustDataFor(model, PurchasePageSource.Store, PurchasePageType.OnDemand);
}
