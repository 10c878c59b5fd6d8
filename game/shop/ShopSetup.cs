using Wemble.AdsAnalytics;

namespace Wemble.Shop;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class ShopSetup
{
    public static void Register(Run run)
    {
        run.Get<CloudSockets>().BeforeGardenErased.Add(FeaturesType.Shop, isSaved => run.Get<OrderJournal>().EndGarden(isSaved, MainContainer.PurchaseHandler?.LateSales ?? []));
        run.Get<CloudSockets>().OtherGardenDiscarded.Add(FeaturesType.Shop, other =>
        {
            run.Get<OrderJournal>().TakeOver(other);
            run.Post(() =>
            {
                if (!run.Get<Restart>().IsRequested) IAPDeterminerContainer.TakeUpOpenOrders();
            });
        });
        run.Get<CloudSockets>().ExcludeFromGarden(OrderJournal.Key, "UnattendedTransactions", "IAP-Determiner-Config-Key", "SOModelSaveKey*");
        run.Get<Templates>().Register<ShopBundlePopup>(ShopBundlePopup.Path);
        run.Get<Templates>().Register<HeartPopup>(HeartPopup.Path);
        run.Get<Templates>().Register<ShopPopup>(ShopPopup.Path);
        run.Get<Templates>().Register<TestStoreSheet>(TestStoreSheet.Path);
        run.Get<Templates>().Register<BrowserWaitPopup>(BrowserWaitPopup.Path);
        run.Get<Templates>().Register<MarketPaymentSelect>(MarketPaymentSelect.Path);
        run.Get<Templates>().Register<SelectPaymentPopup>(SelectPaymentPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(FeaturesType.Shop, new(ShopSeller.Kind, ShopSeller.Settle));
        run.Get<ShopSockets>().Sellers.Add(FeaturesType.Shop, new(ShopSeller.OlderKind, ShopSeller.Settle));
        run.Get<AnalyticsSockets>().PriceOf.Add(FeaturesType.Shop, SaleReports.StorePriceOf);
        run.Get<DebugSockets>().Options.Add(FeaturesType.Shop, new ShopOptions(run));
    }
}
