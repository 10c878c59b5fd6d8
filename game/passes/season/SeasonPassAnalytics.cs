using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Reports the player's progress in the season and the purchases of golden tickets.</summary>
static class SeasonPassAnalytics
{
    const string Cart = "Season Pass";

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    /// <summary>The season counts as finished on the last step before the mega prize.</summary>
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
        SaleReports.Paid(sale, Cart, product.adjustKey, product.adjustKeySecond, sendsDollarsToAdjust: true);
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(sale.Model));
    }

    public static void PurchaseFailed(PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(GoldenTicket.Order()));
        if (error != PurchaseError.VerificationFailed) MetrixAnalytics.SendPurchaseFailed();
    }

    static PurchaseAdjustData AdjustDataFor(PurchaseModel order) =>
        SaleReports.AdjustDataFor(order, PurchasePageSource.LiveOps, PurchasePageType.Button);
}
