using System.Globalization;
using Wemble.Host;

namespace Wemble.Shop;

/// <summary>Special offers as the server sent them, by their ids, and when the player last paid money. SAVE: the names, and the form of the time.</summary>
public static class SODatabase
{
    const string ModelKey = "SOModelSaveKey", LastPurchaseKey = "LastPurchaseTimeKey", ModelFolder = "data/SpecialOffers/Models";
    const string UserValueKey = "UserValueKey2", PaidKey = "SpecialOfferPurchasedAmountKey";
    const string EmptyPocketsFlagKey = "EmptyPocketsFlagKey", EmptyPocketsTimeKey = "EmptyPocketsTimeKey", SessionsAfterPocketEmptyKey = "SessionsAfterPocketEmptyKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>An offer that ships with the game: the server's version of it goes first.</summary>
    public sealed record SOModel(string id);

    /// <summary>Local time. Null: never, or the stored text can't be read.</summary>
    public static DateTime? LastPurchaseTime =>
        DateTime.TryParse(Prefs.Text(LastPurchaseKey), CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null;

    public static void SetLastPurchaseTime()
    {
        Prefs.Set(LastPurchaseKey, Run.Current.Clock.Now.DateTime.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }

    /// <summary>The player's tier as a buyer.</summary>
    public static int GetUserValue() => Prefs.Int(UserValueKey);

    /// <summary>It only rises here.</summary>
    public static void SetUserValue(int value)
    {
        Prefs.Set(UserValueKey, Math.Max(value, GetUserValue()));
        Prefs.Save();
    }

    public static bool IsPlayerConverted() => AdsAnalytics.AdjustPref.FirstPurchaseCoinSended;

    /// <summary>After a purchase for money: the tier rises, and his pockets are no longer empty.</summary>
    public static void NotePurchase(int tier)
    {
        SetUserValue(tier);
        SetLastPurchaseTime();
        Prefs.Delete(SessionsAfterPocketEmptyKey);
        Prefs.Delete(EmptyPocketsTimeKey);
        Prefs.Set(EmptyPocketsFlagKey, 0);
    }

    public static void AddSpecialOfferUserPaidAmountUntilNow(int toman)
    {
        Prefs.Set(PaidKey, Prefs.Int(PaidKey) + toman);
        Prefs.Save();
    }

    public static void SaveSpecialOfferModel(string id, string json)
    {
        Prefs.Set(ModelKey + id, json);
        Prefs.Save();
    }

    /// <summary>Those of the offers that ship with the game.</summary>
    public static void DeleteSpecialOfferModels()
    {
        foreach (var model in Run.Current.Get<Assets>().LoadAll<SOModel>(ModelFolder)) Prefs.Delete(ModelKey + model.id);
    }
}
