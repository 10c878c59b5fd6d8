using System.Globalization;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>What players do, in ids of parts joined by colons; how levels go, what is bought, and what went wrong.</summary>
public static class GameAnalytics
{
    public const string LocationMap = "Map", LocationStartScreen = "Start Screen", LocationInGame = "In Game", LocationLose = "Lose Screen",
        LocationWinScreen = "Win Screen", LocationHearts = "Hearts", LocationDecorations = "Decorations", LocationSpecialOffer = "Special Offer Icon",
        LocationShopVisit = "Shop Visit";

    public const string TriggerAdditionalMove = "AdditionalMove", TriggerPowerUpPurchase = "PowerupPurchase", TriggerBoosterPurchase = "BoosterPurchase",
        TriggerRefillHeart = "RefillHeart", TriggerCoinTap = "CoinTap", TriggerNewItemPurchase = "NewItemPurchase", TriggerChangeVariation = "ChangeVariation";

    public const string ShopItemBundle = "Bundle", ShopItemSpecialOffer = "SpecialOffer", ShopItemCoin = "Coin", ShopItemOneTimeOffer = "OneTimeOffer";

    public const string Service = "GameAnalytics";

    static int Level => MainContainer.MetaInventory.LastLevel;

    internal static void Report(string name, string detail, params (string, object?)[] values) =>
        Run.Current.Get<EventJournal>().Add(new(Service, name, detail) { Values = values.Length > 0 ? values : null });

    public static void Design(params object?[] parts) => Report("Design", string.Join(':', parts));

    public static string GetItemId(string? id = null) => ItemId(id, Level);
    internal static string ItemId(string? id, int level) => string.IsNullOrWhiteSpace(id) ? $"{level}" : $"{id}_{level}";

    public static void ProgressLevelStart(int level) => Report("Start", $"{level}");
    public static void ProgressLevelComplate(int level, int continues) => Report("Complete", $"{level}:{continues}");
    public static void ProgressLevelFail(int level, int continues) => Report("Fail", $"{level} score={continues}", ("progression01", $"{level}"), ("score", continues));

    /// <param name="isFromCore">In a level; else on the map.</param>
    public static void EventTutorial(string? stepId, string? stepName, int level, bool isFromCore) =>
        Design("Tutorial", stepId, stepName, isFromCore ? "core" : "meta", level);

    public static void SendDialog(string dialogId) => Design("Dialog", dialogId, Level);
    public static void SendSessionEndCustomEvent(int level, string location) => Design("Session", level, location);
    public static void SendShopVisitCustomEvent(int level, string location, string trigger) => Design("ShopVisit", level, location, trigger);
    public static void SendInstaVisitCustomEvent(int level) => Design("Instagram", level);
    public static void SendPurchaseItemNoneValue(bool isFirstPurchase) => Design("ProgressiveOffer", PurchaseItemType(isFirstPurchase));
    public static void ReadyPiggyBank() => Design("LiveOps:PiggyBank:Ready", Level);
    public static void ResetPiggyBank() => Design("LiveOps:PiggyBank:Reset", Level);

    public static void SendAdvEvent(bool normal, int turn, bool isCoin) => Film(normal ? "normal" : "gold", turn, isCoin ? Currencies.Coin : Currencies.Heart);
    public static void SendAdvTaskList(int times) => Film("adtasklist", times, Currencies.Coin);
    public static void SendAdvEventHeart(int turn) => Film("heartpopup", turn, Currencies.Heart);
    public static void SendAdvEventLevelDoubleCoin(int turn) => Film("doublereward", turn, Currencies.Coin);

    static void Film(string place, int turn, string reward) => Design("Advertisement", place, turn, reward, Level);

    /// <param name="toman">Reported as it is, but for the English game: there the store's own price counts, where it knows the product.</param>
    public static void SendPurchaseItem(int toman, string itemId, string cartType, bool isFirstPurchase)
    {
        var (amount, currency, itemType) = ((long)toman, "USD", PurchaseItemType(isFirstPurchase));
        if (TranslationUtil.IsEnglish() && PriceOf(itemId) is { } known) (amount, currency) = ((long)(known.Amount * 100), known.IsoCurrencyCode);
        Report("Business", $"{amount} {currency} {itemType} {itemId} {cartType}",
            ("currency", currency), ("amount", amount), ("item_type", itemType), ("item_id", itemId), ("cart_type", cartType));
    }

    static ProductPrice? PriceOf(string itemId) =>
        Run.Current.Get<AnalyticsSockets>().PriceOf.InOrder.Select(ask => ask(itemId)).FirstOrDefault(price => price != null);

    static string PurchaseItemType(bool isFirst) => $"{Level}_{AnalyticsPref.GetPreviousLocation()}_{(isFirst ? "Firstpurchase" : "Purchase")}";

    /// <summary>Switched off, as <see cref="FlurryAnalytics"/> is.</summary>
    public static void SendItemSelectionEvent(int itemId, string name, int variation, int value) { }

    public static void NewErrorEvent(ErrorSeverity severity, string message) => Report($"{severity}", Redaction.Of(message));

    /// <summary>Numbered groups of players and named ones are told apart.</summary>
    public static void SendCohort(string? name)
    {
        if (string.IsNullOrWhiteSpace(name)) return;
        Run.Current.Note($"GA cohort:{name}");
        if (int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) Report("dimension 03", $"{number}");
        else Report("dimension 02", name);
    }
}
