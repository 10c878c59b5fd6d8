using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>
/// Decides when the fair's special offer is open. It opens for players with few decorations and little of the fair's currency. Once the
/// player has bought something in it, it doesn't open again during this fair.
/// </summary>
public sealed class DecorationEventSpecialOfferChecker(DecorationEventContainer fair)
{
    /// <summary>SAVE: don't change it. It is stored with each order, and tells the shop to call <see cref="Settle"/>.</summary>
    public const string Seller = "fair";

    public DecorationEventSpecialOfferConfig Config => fair.DecorationEventConfig.decorationEventSpecialOfferConfig;
    public bool IsActive { get => field && !fair.Prefs.IsEventSpecialOfferClaimed; private set; }
    public TimeSpan TimeLeft =>
        GetSpecialOfferEndTime(fair.Prefs.SpecialOfferActiveConditionNumber) - Run.Current.Clock.Now ?? TimeSpan.Zero;

    /// <summary>
    /// Closes the offer when its time is up, and opens it when the player meets a condition. Each condition counts on certain days.
    /// </summary>
    public void Check()
    {
        bool canBuyDecorations = fair.IsCurrentlyActivated && !fair.IsComplete;
        if (IsActive && canBuyDecorations && TimeLeft >= TimeSpan.Zero) return;

        IsActive = false;
        if (canBuyDecorations && !fair.Prefs.IsEventSpecialOfferClaimed) OpenIfConditionIsMet();
        if (!IsActive) KeepDialogFromOpeningByItself();
    }

    /// <summary>If several conditions are met, the offer opens with the last one.</summary>
    void OpenIfConditionIsMet()
    {
        var now = Run.Current.Clock.Now;
        for (int number = 0; number < Config.decorationEventSpecialOfferConditions.Count; number++)
        {
            if (IsConditionMet(number, now)) Open(number);
        }
    }

    bool IsConditionMet(int number, DateTimeOffset now)
    {
        var condition = Config.decorationEventSpecialOfferConditions[number];
        if (fair.Prefs.CollectedMapItemCount > condition.maximumPlacedItems) return false;
        int maxCurrency = condition.minimumAmountForShowingSpecialOffer;  // in spite of its name
        if (CurrencyCollectionPref.CurrencyCollectedPoint > maxCurrency) return false;
        return GetSpecialOfferStartTime(number) <= now && now <= GetSpecialOfferEndTime(number);
    }

    /// <summary>Opens the offer. Its dialog opens by itself on the map, once for each condition.</summary>
    void Open(int number)
    {
        if (!fair.Prefs.HasShownPopupPerCondition(number)) MetaPopupWrapper.RequestToShowPopup(PopupName.DecorationEventSpecialOffer);
        fair.Prefs.SetShownPopupPerCondition(number, isShown: true);
        fair.Prefs.SpecialOfferActiveConditionNumber = number;
        IsActive = true;
    }

    static void KeepDialogFromOpeningByItself() => MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.DecorationEventSpecialOffer));

    DateTimeOffset? GetSpecialOfferStartTime(int number)
    {
        var condition = Config.decorationEventSpecialOfferConditions.ElementAtOrDefault(number);
        return condition == null ? null : fair.Prefs.StartTime?.AddDays(condition.specialOfferActivationDay);
    }

    /// <summary>The offer ends after its own duration, or with the fair if that is earlier.</summary>
    DateTimeOffset? GetSpecialOfferEndTime(int number)
    {
        var end = GetSpecialOfferStartTime(number)?.AddDays(Config.specialOfferActiveDaysDuration);
        var fairEnd = fair.Prefs.FinishTime;
        return end > fairEnd ? fairEnd : end;
    }

    /// <summary>
    /// The order for one package. It contains the fair's id, because the store may confirm the payment when another fair is already open.
    /// </summary>
    public PurchaseModel OrderOf(ShopItemModel_V2 package) => new(package.MarketSku, package.price)
    {
        Goods = [new RewardItem(RewardType.CollectableCurrency, DecorationEventSpecialOfferConfig.CurrencyIn(package))],
        Page = PurchasePageName.MetaSpecialIcon,
        Seller = Seller,
        Data = StoredJson.Write(new OrderData(fair.DecorationEventConfig.decorationID, package.adjustKey, package.adjustKeySecond)),
    };

    /// <summary>Stored as JSON with the order. SAVE: don't change the names.</summary>
    /// <param name="Fair">The fair's id.</param>
    sealed record OrderData(string Fair, string AdjustKey, string AdjustKeySecond);

    /// <summary>Called when the store has confirmed a payment for a package.</summary>
    internal static void Settle(Sale sale)
    {
        var orderData = StoredJson.Read<OrderData>(sale.Model.Data)!;
        new DecorationEventPrefs(orderData.Fair).MarkSpecialOfferClaimed();
        bool isCurrentFair = orderData.Fair == DecorationEventConfig.Load().decorationID;  // another fair may be open by now
        if (isCurrentFair) KeepDialogFromOpeningByItself();

        // Despite the method's name, this is no error: events with the severity "Info" only inform.
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Payment Info Succeeded And Consumed: ");
        SaleReports.Paid(sale, "Decoration Event SpecialOffer", orderData.AdjustKey, orderData.AdjustKeySecond, sendsDollarsToAdjust: true);
        EventSaleReports.Succeeded(sale.Model);
    }
}
