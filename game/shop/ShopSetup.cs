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
        run.Get<ShopSockets>().Sellers.Add(FeaturesType.Shop, new(ShopSeller.Kind, ShopSeller.Settle));
        run.Get<ShopSockets>().Sellers.Add(FeaturesType.Shop, new(ShopSeller.CoinListKind, ShopSeller.Settle));
        run.Get<AnalyticsSockets>().StorePriceOf.Add(FeaturesType.Shop, SaleReports.StorePriceOf);
        run.Get<DebugSockets>().Options.Add(FeaturesType.Shop, new ShopOptions(run));
    }

    /// <summary>Makes sure that players keep what they have paid for when a garden (their saved progress) is given up.</summary>
    static void RegisterCloudCallbacks(Run run)
    {
        var cloud = run.Get<CloudSockets>();
        cloud.BeforeGardenErased.Add(FeaturesType.Shop, KeepUnseenGoods);
        cloud.OtherGardenDiscarded.Add(FeaturesType.Shop, KeepPaidGoods);

        // These values belong to this computer or are copies of what the server sends, so they are no part of the cloud save.
        cloud.ExcludeFromCloudSave(OrderJournal.Key, "UnattendedTransactions", "IAP-Determiner-Config-Key", "SOModelSaveKey*");

        // Called before the garden on this computer is erased and a new one begins. Goods that the player has bought but not seen yet are
        // given again in the new garden. If the old garden is saved in the cloud, the goods are saved with it.
        void KeepUnseenGoods(bool isGardenInCloud)
        {
            var unseenSales = MainContainer.PurchaseHandler?.UnseenSales ?? [];
            run.Get<OrderJournal>().PrepareNextGarden(salesToGiveAgain: isGardenInCloud ? [] : unseenSales);
        }

        // Called when the player had two saved games, one on this computer and one in the cloud, and has discarded one of them.
        void KeepPaidGoods(IReadOnlyDictionary<string, string> discardedSavedGame)
        {
            // Goods that were paid for only in the discarded game would be lost with it, so the player gets them in the other game.
            run.Get<OrderJournal>().ReopenPaidOrdersOf(discardedSavedGame);

            // This runs after the caller, which may request a restart. In that case, the goods are given after the restart.
            run.Post(() =>
            {
                if (!run.Get<Restart>().IsRequested) IAPDeterminerContainer.ResumeOpenOrders();
            });
        }
    }
}
