using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Passes;

static class SeasonPassAnalytics
{
    const string Cart = "Season Pass";

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    /// <summary>The step before the mega prize counts as the end.</summary>
    public static bool HasReachedTheEnd => SeasonPassPref.CurrentStep >= Config.SeasonPassStepInfos[^1].Step - 1;

    public static void SeasonPassStarted()
    {
        var names = Config.SeasonPassAnalyticConfig;
        AdjustAnalytics.SendEvent(names.startToken);
        FlurryAnalytics.LogLiveOpsStarted(names.seasonPassName, names.seasonPassId, step: 0, isFinished: false);
    }

    public static void SeasonPassFinished()
    {
        var names = Config.SeasonPassAnalyticConfig;
        AdjustAnalytics.SendEvent(names.finishToken);
        FlurryAnalytics.LogLiveOpsFinished(names.seasonPassName, names.seasonPassId, SeasonPassPref.CurrentStep, HasReachedTheEnd);
    }

    public static void SeasonPassPurchase(Sale sale, ShopItemModel_V2 product)
    {
        AdjustAnalytics.SendEvent(Config.SeasonPassAnalyticConfig.goldenTicketToken);
        Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Info", "Payment Info Succeeded And Consumed: "));
        SaleReports.Paid(sale, Cart, product.adjustKey, product.adjustKeySecond, isShopItem: true);
        AdjustEvents.Purchase<PurchaseSuccessEvent>(Place(sale.Model));
    }

    public static void PurchaseFailed(PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(Place(GoldenTicket.Order()));
        if (error != PurchaseError.VerificationFailed) MetrixAnalytics.SendPurchaseFailed();
    }

    static PurchaseAdjustData Place(PurchaseModel order) => SaleReports.AdjustDataFor(order, PurchasePageSource.LiveOps, PurchasePageType.Button);
}
