using System.Text.Json;

namespace Wemble.Shop;

/// <summary>
/// All that the offers remember, and what is known of the player as a buyer. The thresholds of hearts, coins and levels are in
/// <see cref="Inventory.OfferActivation"/>. SAVE: the key names.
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
    public static StoredTime LastPurchase => new("LastPurchaseTimeKey");
    public static StoredTime EmptyPocketsTime => new("EmptyPocketsTimeKey");
    public static StoredCount SessionsAfterPocketEmpty => new("SessionsAfterPocketEmptyKey");
    public static StoredCount SessionsFromLastLevelProgress => new("SessionsFromLastLevelProgressKey");

    public static StoredCount SessionsFromLastRegularOffer => new("SessionsFromLastRegularOfferKey");
    public static StoredTime LastRegularOfferEnd => new("HoursFromLastRegularOfferKey");
    public static StoredCount LevelOfLastRegularOffer => new("LevelsFromLastRegularOfferKey");
    public static StoredCount RegularOfferSleeping => new("RegularOfferSleepingKey");
    public static StoredCount SeenFirstTimeRegularOffer => new("HasSeenFirstTimeRegularOfferKey");
    public static StoredCount RemovedLockedOffer => new("RemoveLockedOfferFirstTimeKey");

    /// <summary>It has had its turn in this round.</summary>
    public static StoredCount RegularOfferEverActivated(SOModel model) => new("RegularOfferHasBeenSeenKey" + model.id);

    public static OfferState SpecialOffer(string id) =>
        new(new("SpecialOfferActiveKey" + id), new("SpecialOfferPurchasedKey" + id), new("SpecialOfferFinishedKey" + id), new("SpecialOfferStartTimeKey" + id));

    /// <summary>There is only one, whatever its id.</summary>
    public static OfferState StartingOffer(string id) =>
        new(new("StartingOfferActiveKey"), new("StartingOfferPurchasedKey"), new("StartingOfferFinishedKey"), new("StartingOfferStartTimeKey" + id));

    /// <summary>Local time. Null: never, or the stored text can't be read.</summary>
    public static DateTime? LastPurchaseTime => LastPurchase.Value is { Ticks: > 0 } time ? time : null;

    public static void SetLastPurchaseTime() => LastPurchase.SetNow();
    public static bool IsPlayerConverted() => AdsAnalytics.AdjustPref.FirstPurchaseCoinSended;

    /// <summary>The player's tier as a buyer.</summary>
    public static int GetUserValue() => UserValue.Value;

    /// <summary>It only rises here.</summary>
    public static void SetUserValue(int value) => UserValue.Set(Math.Max(value, GetUserValue()));

    public static void SetUserValueForced(int value) => UserValue.Set(Math.Clamp(value, MinUserValue, MaxUserValue));

    /// <summary>Every second request lowers the tier.</summary>
    public static void DecreaseUserValue()
    {
        DecreaseRequests.Add();
        if (DecreaseRequests.Value % 2 == 0) UserValue.Set(Math.Max(MinUserValue, GetUserValue() - 1));
    }

    /// <summary>After a purchase for money: the tier rises, and the pockets are no longer empty.</summary>
    public static void NotePurchase(int tier)
    {
        SetUserValue(tier);
        SetLastPurchaseTime();
        SetEmptyPockets(false);
    }

    /// <summary>The same for an offer: what was paid for it counts towards later ones.</summary>
    public static void NoteOfferBought(int tier, int toman)
    {
        NotePurchase(tier);
        AddSpecialOfferUserPaidAmountUntilNow(toman);
    }

    public static int GetSpecialOfferUserPaidAmountUntilNow() => PaidAmount.Value;
    public static void SetSpecialOfferUserPaidAmountUntilNow(int toman) => PaidAmount.Set(toman);
    public static void AddSpecialOfferUserPaidAmountUntilNow(int toman) => PaidAmount.Add(toman);

    public static bool IsUsersPocketEmpty() => EmptyPocketsFlag.Value == 1;

    /// <summary>Time and sessions count from when they were first found empty.</summary>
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

    /// <summary>The server's version of an offer, which goes before the game's own.</summary>
    public static SOModel? GetSpecialOfferModel(string id) => ReadModel(ModelKey + id);

    public static void SaveSpecialOfferModel(string id, string json) => Stored.Set(ModelKey + id, json);

    public static void DeleteSpecialOfferModels()
    {
        foreach (string key in Prefs.Names.Where(name => name.StartsWith(ModelKey, StringComparison.Ordinal)).ToArray()) Prefs.Delete(key);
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
