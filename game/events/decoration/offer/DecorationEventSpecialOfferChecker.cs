using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Opens the fair's offer, and closes it for good when it is bought.</summary>
public sealed class DecorationEventSpecialOfferChecker(DecorationEventContainer fair)
{
    public const string Seller = "fair";

    public DecorationEventSpecialOfferConfig Config => fair.DecorationEventConfig.decorationEventSpecialOfferConfig;
    public bool IsActive { get => field && !fair.Prefs.IsEventSpecialOfferClaimed; private set; }
    public TimeSpan TimeLeft => GetSpecialOfferEndTime(fair.Prefs.SpecialOfferActiveConditionNumber) - Run.Current.Clock.Now ?? default;

    /// <summary>An open offer isn't taken from a player who catches up while the game runs; its time and the fair's end it.</summary>
    public void Check()
    {
        bool isWanted = fair.IsCurrentlyActivated && !fair.IsComplete;
        if (IsActive && isWanted && TimeLeft >= TimeSpan.Zero) return;
        IsActive = false;
        var now = Run.Current.Clock.Now;
        if (isWanted && !fair.Prefs.IsEventSpecialOfferClaimed)
            for (int number = 0; number < Config.decorationEventSpecialOfferConditions.Count; number++)
                if (Holds(number, now)) Open(number);
        if (!IsActive) WithdrawGreeting();
    }

    bool Holds(int number, DateTimeOffset now)
    {
        var condition = Config.decorationEventSpecialOfferConditions[number];
        return fair.Prefs.CollectedMapItemCount <= condition.maximumPlacedItems
            && CurrencyCollectionPref.CurrencyCollectedPoint <= condition.minimumAmountForShowingSpecialOffer
            && GetSpecialOfferStartTime(number) <= now && now <= GetSpecialOfferEndTime(number);
    }

    void Open(int number)
    {
        if (!fair.Prefs.HasShownPopupPerCondition(number)) MetaPopupWrapper.RequestToShowPopup(PopupName.DecorationEventSpecialOffer);
        fair.Prefs.SetShownPopupPerCondition(number, true);
        (IsActive, fair.Prefs.SpecialOfferActiveConditionNumber) = (true, number);
    }

    static void WithdrawGreeting() => MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.DecorationEventSpecialOffer));

    DateTimeOffset? GetSpecialOfferStartTime(int number) =>
        Config.decorationEventSpecialOfferConditions.ElementAtOrDefault(number) is { } condition ? fair.Prefs.StartTime?.AddDays(condition.specialOfferActivationDay) : null;

    DateTimeOffset? GetSpecialOfferEndTime(int number) =>
        GetSpecialOfferStartTime(number)?.AddDays(Config.specialOfferActiveDaysDuration) is var end && end > fair.Prefs.FinishTime ? fair.Prefs.FinishTime : end;

    /// <summary>The order names its fair: it may be settled when another one runs.</summary>
    public PurchaseModel OrderOf(ShopItemModel_V2 package) => new(package.MarketSku, package.price)
    {
        Goods = [new RewardItem(RewardType.CollectableCurrency, DecorationEventSpecialOfferConfig.CurrencyIn(package))],
        Page = PurchasePageName.MetaSpecialIcon,
        Seller = Seller,
        Data = StoredJson.Write(new Sold(fair.DecorationEventConfig.decorationID, package.adjustKey, package.adjustKeySecond)),
    };

    /// <summary>SAVE: stored with the order.</summary>
    sealed record Sold(string Fair, string AdjustKey, string AdjustKeySecond);

    internal static void Settle(Sale sale)
    {
        var sold = StoredJson.Read<Sold>(sale.Model.Data)!;
        new DecorationEventPrefs(sold.Fair).MarkSpecialOfferClaimed();
        WithdrawGreeting();
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Payment Info Succeeded And Consumed: ");
        SaleReports.Paid(sale, "Decoration Event SpecialOffer", sold.AdjustKey, sold.AdjustKeySecond, isShopItem: true);
        EventSaleReports.Succeeded(sale.Model);
    }
}
