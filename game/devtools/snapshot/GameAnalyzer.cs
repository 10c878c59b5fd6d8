/*
 * Gathers the player's progress into one GameDataBucket. BuildAll reads the inventory, the story
 * and single preferences first, then lets the inherited CopyStoredValues add the stored entries,
 * and finally starts the town's backup. The overrides of CopyAll and CopyOne give the base class
 * its way of reading from Prefs, and ReadEntry turns a stored key into a typed entry for them.
 */
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Makes a snapshot of the player's current progress.</summary>
sealed class GameAnalyzer(Run run) : SnapshotCopier
{
    readonly Prefs prefs = run.Get<Prefs>();

    public GameDataBucket BuildAll()
    {
        var stock = MainContainer.MetaInventory;
        var story = run.Get<MetaDataRepository>();
        var snapshot = new GameDataBucket
        {
            userLevel = stock.LastLevel,
            userStars = stock.CurrentStar,
            userHearts = stock.Heart,
            userCoins = stock.CurrentCoin,
            userBombs = stock.Bomb,
            userRockets = stock.Rocket,
            userDiscos = stock.Disco,
            userRakes = stock.Rake,
            userTrowels = stock.Trowel,
            userWaterPipes = stock.WaterPipe,
            heartInfinityTime = stock.HeartInfinitTimeInMinute,
            heartInfinityActive = stock.HeartInfinitActive,
            heartInfinityStartTime = stock.HeartInfinitStartTime,
            currentDay = story.GetCurrentDay(),
            HasTaskManagerNotif = story.HasTaskManagerNotif,
            lastTaskId = story.LastTaskId,
            installDate = prefs.Text(InstallDate),
            isUserConverted = prefs.Int(HasPaid) == 1,
            userValue = prefs.Int(UserValue),
            amountUserBought = prefs.Int(PaidAmount),
            lastPurchaseTime = prefs.TextOrNull(LastPurchaseTime),
            emptyPocketFlag = prefs.Int(EmptyPocketsFlag) == 1,
            emptyPocketsTime = prefs.TextOrNull(EmptyPocketsTime),
        };
        // This has to run before the check for an empty list of offer stages below; otherwise the
        // placeholder of -1 would be added even when stages are stored.
        CopyStoredValues(snapshot);
        snapshot.town = new();
        run.Watch(snapshot.town.BackupData(), "the town's snapshot");

        // A snapshot always has a stage of the progressive offer. -1 means that no pack was taken.
        if (snapshot.progressiveOffersStages.Count == 0)
            snapshot.progressiveOffersStages.Add(new() { Key = "Progressive_Offer_Stage_", Value = -1 });
        return snapshot;
    }

    /// <summary>
    /// Entries are appended, and the list isn't cleared first. The ordinal order makes the result
    /// independent of the order of Names; it compares letter by letter, so "A_10" comes before
    /// "A_2".
    /// </summary>
    protected override void CopyAll<T>(List<GameData<string, T>> entries, string keyPattern) =>
        entries.AddRange(prefs.Names.Where(key => Fits(key, keyPattern)).Order(StringComparer.Ordinal).Select(ReadEntry<T>));

    /// <summary>
    /// A missing key gives null, which keeps "not stored" apart from a stored 0.
    /// </summary>
    protected override void CopyOne<T>(ref GameData<string, T>? entry, string key) =>
        entry = prefs.Has(key) ? ReadEntry<T>(key) : null;

    /// <summary>
    /// Here a missing key gives an entry with the default, so the result isn't null.
    /// </summary>
    protected override void CopyOne<T>(ref GameData<string, T>? entry, string key, T defaultValue) =>
        entry = prefs.Has(key) ? ReadEntry<T>(key) : new() { Key = key, Value = defaultValue };

    /// <summary>
    /// The key should exist, as the callers make sure. T selects how it is read, and a bool is
    /// stored as a number: 1 is true, while 0 or 2 is false.
    /// </summary>
    GameData<string, T> ReadEntry<T>(string key)
    {
        object value;
        if (typeof(T) == typeof(int)) value = prefs.Int(key);
        else if (typeof(T) == typeof(bool)) value = prefs.Int(key) == 1;
        else if (typeof(T) == typeof(float)) value = prefs.Number(key);
        else value = prefs.Text(key);
        // The detour through object is needed because C# can't cast an int directly to an open T.
        // Types not tested above are read as text, so T = string works, but T = long would throw
        // an InvalidCastException.
        return new() { Key = key, Value = (T)value };
    }
}
