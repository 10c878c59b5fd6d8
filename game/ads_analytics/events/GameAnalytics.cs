using System.Globalization;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports to the service GameAnalytics: what the player does, how levels end, what is bought, and errors. What the player does is reported
/// as a "design" event, whose id is made of several parts with colons between them.
/// </summary>
public static class GameAnalytics
{
    // The screens on which the player can be.
    public const string LocationMap = "Map", LocationStartScreen = "Start Screen", LocationInGame = "In Game", LocationLose = "Lose Screen",
        LocationWinScreen = "Win Screen", LocationHearts = "Hearts", LocationDecorations = "Decorations",
        LocationSpecialOffer = "Special Offer Icon", LocationShopVisit = "Shop Visit";

    // The reasons why the player goes to the shop.
    public const string TriggerAdditionalMove = "AdditionalMove", TriggerPowerUpPurchase = "PowerupPurchase",
        TriggerBoosterPurchase = "BoosterPurchase", TriggerRefillHeart = "RefillHeart", TriggerCoinTap = "CoinTap",
        TriggerNewItemPurchase = "NewItemPurchase", TriggerChangeVariation = "ChangeVariation";

    public const string ShopItemBundle = "Bundle", ShopItemSpecialOffer = "SpecialOffer", ShopItemCoin = "Coin",
        ShopItemOneTimeOffer = "OneTimeOffer";

    public const string Service = "GameAnalytics";

    /// <summary>Reported with the prices in the game's own lists. They are in toman and aren't converted.</summary>
    const string DefaultCurrency = "USD";

    static int Level => MainContainer.MetaInventory.LastLevel;

    internal static void Report(string name, string detail, params (string, object?)[] values) =>
        Run.Current.Get<EventJournal>().Add(new(Service, name, detail) { Values = values.Length > 0 ? values : null });

    public static void Design(params object?[] parts) => Report("Design", string.Join(':', parts));

    public static string GetItemId(string? id = null) => ItemId(id, Level);
    internal static string ItemId(string? id, int level) => string.IsNullOrWhiteSpace(id) ? $"{level}" : $"{id}_{level}";

    public static void ProgressLevelStart(int level) => Report("Start", $"{level}");
    public static void ProgressLevelComplate(int level, int continues) => Report("Complete", $"{level}:{continues}");
    public static void ProgressLevelFail(int level, int continues) =>
        Report("Fail", $"{level} score={continues}", ("progression01", $"{level}"), ("score", continues));

    /// <param name="isFromCore">True for a tutorial step in a level, false for one on the map.</param>
    public static void EventTutorial(string? stepId, string? stepName, int level, bool isFromCore) =>
        Design("Tutorial", stepId, stepName, isFromCore ? "core" : "meta", level);

    public static void SendDialog(string dialogId) => Design("Dialog", dialogId, Level);
    public static void SendSessionEndCustomEvent(int level, string location) => Design("Session", level, location);
    public static void SendShopVisitCustomEvent(int level, string location, string trigger) =>
        Design("ShopVisit", level, location, trigger);
    public static void SendInstaVisitCustomEvent(int level) => Design("Instagram", level);
    public static void ReadyPiggyBank() => Design("LiveOps:PiggyBank:Ready", Level);
    public static void ResetPiggyBank() => Design("LiveOps:PiggyBank:Reset", Level);

    /// <param name="normal">True for the video that brings a ticket, false for the golden video.</param>
    public static void SendAdvEvent(bool normal, int turn, bool isCoin) =>
        ReportVideo(normal ? "normal" : "gold", turn, isCoin ? Currencies.Coin : Currencies.Heart);
    public static void SendAdvTaskList(int times) => ReportVideo("adtasklist", times, Currencies.Coin);
    public static void SendAdvEventHeart(int turn) => ReportVideo("heartpopup", turn, Currencies.Heart);
    public static void SendAdvEventLevelDoubleCoin(int turn) => ReportVideo("doublereward", turn, Currencies.Coin);

    /// <param name="turn">How many videos the player has watched at this place.</param>
    static void ReportVideo(string place, int turn, string reward) => Design("Advertisement", place, turn, reward, Level);

    /// <summary>Reports a purchase. In the English game, the store's own price is reported, if the store knows the product.</summary>
    public static void SendPurchaseItem(int price, string itemId, string cartType, bool isFirstPurchase)
    {
        long amount = price;
        string currency = DefaultCurrency;
        string itemType = PurchaseItemType(isFirstPurchase);
        var storePrice = TranslationUtil.IsEnglish() ? StorePriceOf(itemId) : null;
        if (storePrice != null)
        {
            amount = (long)(storePrice.Amount * 100);  // in cents
            currency = storePrice.IsoCurrencyCode;
        }
        Report("Business", $"{amount} {currency} {itemType} {itemId} {cartType}",
            ("currency", currency), ("amount", amount), ("item_type", itemType), ("item_id", itemId), ("cart_type", cartType));
    }

    /// <summary>Reports a purchase without its price. Despite the name of the report, it is used for other offers too.</summary>
    public static void SendPurchaseItemNoneValue(bool isFirstPurchase) => Design("ProgressiveOffer", PurchaseItemType(isFirstPurchase));

    static ProductPrice? StorePriceOf(string itemId) =>
        Run.Current.Get<AnalyticsSockets>().StorePriceOf.InOrder.Select(getPrice => getPrice(itemId))
            .FirstOrDefault(price => price != null);

    static string PurchaseItemType(bool isFirst) =>
        $"{Level}_{AnalyticsPref.GetPreviousLocation()}_{(isFirst ? "Firstpurchase" : "Purchase")}";

    /// <summary>Switched off: nothing is reported.</summary>
    public static void SendItemSelectionEvent(int itemId, string name, int variation, int value) { }

    public static void NewErrorEvent(ErrorSeverity severity, string message) => Report($"{severity}", Redaction.Of(message));

    /// <summary>Reports the player's cohort. Cohorts whose name is a number have a dimension of their own.</summary>
    public static void SendCohort(string? name)
    {
        if (string.IsNullOrWhiteSpace(name)) return;
        Run.Current.Note($"GA cohort:{name}");
        if (int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) Report("dimension 03", $"{number}");
        else Report("dimension 02", name);
    }
}
