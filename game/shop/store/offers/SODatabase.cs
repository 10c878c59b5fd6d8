using System.Text.Json;

namespace Wemble.Shop;

/// <summary>
/// The saved data of the starter pack, the regular and the special offers (SO), and of the player as a buyer. "User value" is the player's
/// buyer tier, and "empty pockets" means few coins and boosters. The thresholds of hearts, coins and levels are in
/// <see cref="Inventory.OfferActivation"/>. SAVE: don't change the key names.
/// </summary>
public static class SODatabase
{
    const int MinUserValue = 0, MaxUserValue = 7;
    const string ModelKey = "SOModelSaveKey", CurrentRegularKey = "CurrentActiveRegularOfferKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static StoredCount UserValue => new("UserValueKey2");
    static StoredCount DecreaseRequests => new("UserValueAllowedToBeDecreasedKey");
    static StoredCount PaidAmount => new("SpecialOfferPurchasedAmountKey");
    static StoredCount EmptyPocketsFlag => new("EmptyPocketsFlagKey");

    public static StoredTime InstallDate => new("InstallDate");

    /// <summary>When the player last paid. Free packs of offers and events count too.</summary>
    public static StoredTime LastPurchaseTime => new("LastPurchaseTimeKey");
    public static StoredTime EmptyPocketsTime => new("EmptyPocketsTimeKey");
    public static StoredCount SessionsAfterPocketEmpty => new("SessionsAfterPocketEmptyKey");
    public static StoredCount SessionsFromLastLevelProgress => new("SessionsFromLastLevelProgressKey");

    public static StoredCount SessionsFromLastRegularOffer => new("SessionsFromLastRegularOfferKey");

    /// <summary>
    /// Set as soon as a regular offer has started because its conditions were fulfilled. The first one starts without conditions. Until
    /// this is set, <see cref="SessionsFromLastRegularOffer"/> isn't counted.
    /// </summary>
    public static StoredCount CountsSessionsForRegularOffers => new("StartCountingSessionsForRegularOffersKey");
    public static StoredTime LastRegularOfferEnd => new("HoursFromLastRegularOfferKey");
    public static StoredCount LevelOfLastRegularOffer => new("LevelsFromLastRegularOfferKey");

    /// <summary>Set during the pause after a regular offer.</summary>
    public static StoredCount RegularOfferSleeping => new("RegularOfferSleepingKey");

    /// <summary>Set as soon as the player has got the first regular offer.</summary>
    public static StoredCount SeenFirstTimeRegularOffer => new("HasSeenFirstTimeRegularOfferKey");

    /// <summary>
    /// Set together with <see cref="SeenFirstTimeRegularOffer"/>. It is missing in saves of old versions, because those never removed the
    /// first regular offer.
    /// </summary>
    public static StoredCount RemovedFirstRegularOffer => new("RemoveLockedOfferFirstTimeKey");

    /// <summary>Set if a regular offer has had its turn. When all of them have, a new round begins.</summary>
    public static StoredCount RegularOfferEverActivated(SOModel model) => new("RegularOfferHasBeenSeenKey" + model.id);

    public static OfferState SpecialOffer(string id) =>
        new(
            Active: new("SpecialOfferActiveKey" + id),
            Purchased: new("SpecialOfferPurchasedKey" + id),
            Finished: new("SpecialOfferFinishedKey" + id),
            Start: new("SpecialOfferStartTimeKey" + id));

    /// <summary>The state of the starter pack. A player gets only one, so most of its keys don't contain the id.</summary>
    public static OfferState StartingOffer(string id) =>
        new(
            Active: new("StartingOfferActiveKey"),
            Purchased: new("StartingOfferPurchasedKey"),
            Finished: new("StartingOfferFinishedKey"),
            Start: new("StartingOfferStartTimeKey" + id));

    public static void SetLastPurchaseTime() => LastPurchaseTime.SetNow();

    /// <summary>Whether the player has ever paid.</summary>
    public static bool IsPlayerConverted() => AdsAnalytics.AdjustPref.FirstPurchaseCoinSended;

    /// <summary>
    /// The player's buyer tier, from 0 to 7. It rises with the value of what the player buys, and decides which offers are shown.
    /// </summary>
    public static int GetUserValue() => UserValue.Value;

    /// <summary>Raises the buyer tier. If the player's tier is higher already, nothing changes.</summary>
    public static void SetUserValue(int value) => UserValue.Set(Math.Max(value, GetUserValue()));

    public static void SetUserValueForced(int value) => UserValue.Set(Math.Clamp(value, MinUserValue, MaxUserValue));

    /// <summary>Lowers the buyer tier by one, but only at every second call.</summary>
    public static void DecreaseUserValue()
    {
        DecreaseRequests.Add();
        if (DecreaseRequests.Value % 2 == 0) UserValue.Set(Math.Max(MinUserValue, GetUserValue() - 1));
    }

    /// <summary>
    /// Call it after each purchase for money. It raises the buyer tier, and the player no longer counts as out of coins and boosters.
    /// </summary>
    public static void NotePurchase(int tier)
    {
        SetUserValue(tier);
        SetLastPurchaseTime();
        SetEmptyPockets(false);
    }

    /// <summary>
    /// Call it when an offer was bought. Like <see cref="NotePurchase"/>, but it also adds up what the player has paid for offers.
    /// </summary>
    public static void NoteOfferBought(int tier, int toman)
    {
        NotePurchase(tier);
        AddSpecialOfferUserPaidAmountUntilNow(toman);
    }

    public static int GetSpecialOfferUserPaidAmountUntilNow() => PaidAmount.Value;
    public static void SetSpecialOfferUserPaidAmountUntilNow(int toman) => PaidAmount.Set(toman);
    public static void AddSpecialOfferUserPaidAmountUntilNow(int toman) => PaidAmount.Add(toman);

    /// <summary>Whether the player has few coins and boosters left.</summary>
    public static bool IsUsersPocketEmpty() => EmptyPocketsFlag.Value == 1;

    /// <summary>
    /// Stores whether the player's pockets are empty. If they were already empty, nothing changes: the time and the sessions since then are
    /// still counted.
    /// </summary>
    public static void SetEmptyPockets(bool areEmpty)
    {
        if (areEmpty && IsUsersPocketEmpty()) return;
        EmptyPocketsFlag.Set(areEmpty ? 1 : 0);
        SessionsAfterPocketEmpty.Reset();
        if (areEmpty) EmptyPocketsTime.SetNow();
        else EmptyPocketsTime.Reset();
    }

    public static int GetLevelsFromLastRegularOffer() =>
        LevelOfLastRegularOffer.IsSet ? MainContainer.MetaInventory.LastLevel - LevelOfLastRegularOffer.Value : 0;

    public static SOModel? CurrentActiveRegularOffer() => ReadModel(CurrentRegularKey);
    public static void SaveActiveRegularOffer(SOModel model) => Stored.Set(CurrentRegularKey, StoredJson.Write(model));
    public static void RemoveActiveRegularOffer() => Prefs.Delete(CurrentRegularKey);

    /// <summary>The server's version of an offer, which replaces the built-in one. Null if the server has sent none.</summary>
    public static SOModel? GetSpecialOfferModel(string id) => ReadModel(ModelKey + id);

    public static void SaveSpecialOfferModel(string id, string json) => Stored.Set(ModelKey + id, json);

    public static void DeleteSpecialOfferModels()
    {
        string[] keys = [.. Prefs.Names.Where(name => name.StartsWith(ModelKey, StringComparison.Ordinal))];
        foreach (string key in keys) Prefs.Delete(key);
    }

    static SOModel? ReadModel(string key)
    {
        if (Prefs.Text(key) is not { Length: > 0 } json) return null;
        try { return StoredJson.Read<SOModel>(json); }
        catch (JsonException e)
        {
            Run.Current.Note($"The offer under '{key}' can't be read: {e.Message}");
            return null;
        }
    }
}
