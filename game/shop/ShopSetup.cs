using Wemble.AdsAnalytics;

namespace Wemble.Shop;

/// <summary>Registers the shop's dialogs, sellers and callbacks with the run.</summary>
static class ShopSetup
{
    public static void Register(Run run)
    {
        RegisterCloudCallbacks(run);
        run.Get<Templates>().Register<ShopBundlePopup>(ShopBundlePopup.Path);
        run.Get<Templates>().Register<HeartPopup>(HeartPopup.Path);
        run.Get<Templates>().Register<ShopPopup>(ShopPopup.Path);
        run.Get<Templates>().Register<TestStoreSheet>(TestStoreSheet.Path);
        run.Get<Templates>().Register<BrowserWaitPopup>(BrowserWaitPopup.Path);
        run.Get<Templates>().Register<MarketPaymentSelect>(MarketPaymentSelect.Path);
        run.Get<Templates>().Register<SelectPaymentPopup>(SelectPaymentPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(feature: FeaturesType.Shop, new(ShopSeller.Kind, ShopSeller.Settle));
        run.Get<ShopSockets>().Sellers.Add(feature: FeaturesType.Shop, new(ShopSeller.CoinListKind, ShopSeller.Settle));
        run.Get<AnalyticsSockets>().StorePriceOf.Add(feature: FeaturesType.Shop, SaleReports.StorePriceOf);
        run.Get<DebugSockets>().Options.Add(feature: FeaturesType.Shop, new ShopOptions(run));
    }

    /// <summary>Handles the shop's orders when a garden (the player's saved progress) is erased or discarded.</summary>
    static void RegisterCloudCallbacks(Run run)
    {
        var cloud = run.Get<CloudSockets>();
        cloud.BeforeGardenErased.Add(FeaturesType.Shop, isGardenInCloud =>
        {
            // Goods that were bought but not yet shown to the player go to the next garden, unless the cloud keeps them with this one.
            var unseenSales = MainContainer.PurchaseHandler?.UnseenSales ?? [];
            run.Get<OrderJournal>().PrepareNextGarden(salesToGiveAgain: isGardenInCloud ? [] : unseenSales);
        });
        cloud.OtherGardenDiscarded.Add(FeaturesType.Shop, discardedGarden =>
        {
            run.Get<OrderJournal>().ReopenPaidOrdersOf(discardedGarden);  // the player gets the paid goods again

            // Resume the orders after this frame. But if the cloud save has requested a restart by then, the next run resumes them.
            run.Post(() =>
            {
                if (!run.Get<Restart>().IsRequested) IAPDeterminerContainer.ResumeOpenOrders();
            });
        });

        // These values belong to this computer or are copies of what the server sends, so they are no part of the cloud save.
        cloud.ExcludeFromCloudSave(OrderJournal.Key, "UnattendedTransactions", "IAP-Determiner-Config-Key", "SOModelSaveKey*");
    }
}
