namespace Wemble.Inventory;

/// <summary>
/// Remembers which offers may appear. An offer may appear when the player has few coins or hearts left, or has reached a certain level.
/// Each offer registers its own numbers for this. <see cref="MetaInventory"/> calls the Check methods before each change. SAVE: don't
/// change the key names.
/// </summary>
public sealed class OfferActivation(Run run)
{
    const string CoinKey = "ActivationCoinCountReachedKey", HeartKey = "ActivationHeartCountReachedKey",
        LevelKey = "ActivationLevelReachedKey",
        SessionsKey = "SessionsFromLastLevelProgressKey";

    readonly Prefs prefs = run.Get<Prefs>();
    readonly Dictionary<string, int> coinThresholds = [], heartThresholds = [], levelThresholds = [];

    /// <summary>If an offer registers several thresholds, only the first one counts.</summary>
    public void SetActivationCoinCount(string offer, int threshold) => coinThresholds.TryAdd(offer, threshold);
    public void SetActivationHeartCount(string offer, int threshold) => heartThresholds.TryAdd(offer, threshold);
    public void SetActivationLevel(string offer, int threshold) => levelThresholds.TryAdd(offer, threshold);

    public bool HasActivationCoinCountReached(string offer) => prefs.Has(CoinKey + offer);
    public bool HasActivationHeartCountReached(string offer) => prefs.Has(HeartKey + offer);
    public bool HasActivationLevelReached(string offer) => prefs.Has(LevelKey + offer);

    public void CheckActivationCoinCount(int count)
    {
        foreach (var (offer, threshold) in coinThresholds)
        {
            bool hasFewCoins = count <= threshold;
            if (hasFewCoins) prefs.Set(CoinKey + offer, 1);
            else prefs.Delete(CoinKey + offer);  // the player has coins again and doesn't need the offer
        }
    }

    /// <summary>Unlike with coins, an offer stays available when the player has more hearts again.</summary>
    public void CheckActivationHeartCount(int count)
    {
        foreach (var (offer, threshold) in heartThresholds)
            if (count <= threshold) prefs.Set(HeartKey + offer, 1);
    }

    public void CheckActivationLevel(int level)
    {
        foreach (var (offer, threshold) in levelThresholds)
            if (level >= threshold) prefs.Set(LevelKey + offer, 1);
    }

    /// <summary>
    /// Called when the player reaches a new level. Offers for players who are stuck count how often the game was opened since the last new
    /// level.
    /// </summary>
    public void ResetSessionsFromLastLevelProgress() => prefs.Delete(SessionsKey);
}
