using Wemble.AdsAnalytics;

namespace Wemble.Shop;

static class ShopReports
{
    public static void Visited()
    {
        GameAnalytics.SendShopVisitCustomEvent(MainContainer.MetaInventory.LastLevel, AnalyticsPref.GetLastLocation(), AnalyticsPref.GetLastTrigger());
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
        AdjustEvents.Purchase<PurchaseSuccessEvent>(Place(model), SinkAndSourceData.Of(model.Goods.Where(goods => goods.IsStock)));
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Payment Info Successed And Consumed: ");
    }

    public static void Failed(PurchaseModel model, PurchaseError error, bool tellsAdjust)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(Place(model));
        if (tellsAdjust) AdjustAnalytics.SendPurchaseFail();
        SaleReports.Failed(error);
    }

    static PurchaseAdjustData Place(PurchaseModel model) => SaleReports.Place(model, PurchasePageSource.Store, PurchasePageType.OnDemand);
}
