namespace Wemble.Inventory;

/// <summary>
/// Offers that wait until the player runs low, or has come far enough: each registers its thresholds, the inventory tells every
/// change. SAVE: the key names.
/// </summary>
public sealed class OfferActivation(Run run)
{
    const string CoinKey = "ActivationCoinCountReachedKey", HeartKey = "ActivationHeartCountReachedKey", LevelKey = "ActivationLevelReachedKey",
        SessionsKey = "SessionsFromLastLevelProgressKey";

    readonly Prefs prefs = run.Get<Prefs>();
    readonly Dictionary<string, int> coins = [], hearts = [], levels = [];

    /// <summary>The first registration of an offer counts.</summary>
    public void SetActivationCoinCount(string offer, int threshold) => coins.TryAdd(offer, threshold);
    public void SetActivationHeartCount(string offer, int threshold) => hearts.TryAdd(offer, threshold);
    public void SetActivationLevel(string offer, int threshold) => levels.TryAdd(offer, threshold);

    public bool HasActivationCoinCountReached(string offer) => prefs.Has(CoinKey + offer);
    public bool HasActivationHeartCountReached(string offer) => prefs.Has(HeartKey + offer);
    public bool HasActivationLevelReached(string offer) => prefs.Has(LevelKey + offer);

    /// <summary>Who has coins again does not need the offer any more.</summary>
    public void CheckActivationCoinCount(int count)
    {
        foreach (var (offer, threshold) in coins)
            if (threshold >= count) prefs.Set(CoinKey + offer, 1);
            else prefs.Delete(CoinKey + offer);
    }

    public void CheckActivationHeartCount(int count)
    {
        foreach (var (offer, threshold) in hearts)
            if (threshold >= count) prefs.Set(HeartKey + offer, 1);
    }

    public void CheckActivationLevel(int level)
    {
        foreach (var (offer, threshold) in levels)
            if (threshold <= level) prefs.Set(LevelKey + offer, 1);
    }

    /// <summary>Offers for who is stuck count the times that the game was opened without a new level.</summary>
    public void ResetSessionsFromLastLevelProgress() => prefs.Delete(SessionsKey);
}
