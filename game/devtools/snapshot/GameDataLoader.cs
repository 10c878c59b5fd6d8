using Wemble.Map;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// Replaces the player's progress by a snapshot. Stored values without an entry in the snapshot stay as they are. An entry is only written
/// if its key belongs in its field, so a broken snapshot can't change other stored values.
/// </summary>
sealed class GameDataLoader(Run run) : SnapshotCopier
{
    readonly Prefs prefs = run.Get<Prefs>();

    public void ApplySavedData(GameDataBucket snapshot)
    {
        var story = run.Get<MetaDataRepository>();
        ApplyStock(snapshot);
        CopyStoredValues(snapshot);
        if (snapshot.town == null) StoryRehearsal.RebuildTownWhenMapOpens();
        else run.Watch(new MetaItemDataMarshal().RestoreData(snapshot.town), "the town from a snapshot");

        story.SaveDay(snapshot.currentDay);
        story.HasTaskManagerNotif = snapshot.HasTaskManagerNotif;
        story.LastTaskId = snapshot.lastTaskId ?? "0";  // 0: no task is finished yet
        prefs.Set(InstallDate, snapshot.installDate);
        ApplyPurchases(snapshot);
        prefs.Save();
        run.Get<TaskStates>().LoadDataToRepo();  // the task list now shows the snapshot's tasks
    }

    static void ApplyStock(GameDataBucket snapshot)
    {
        var stock = MainContainer.MetaInventory;
        stock.LastLevel = snapshot.userLevel;
        stock.CurrentCoin = snapshot.userCoins;
        stock.CurrentStar = snapshot.userStars;
        stock.Bomb = snapshot.userBombs;
        stock.Rocket = snapshot.userRockets;
        stock.Disco = snapshot.userDiscos;
        stock.Rake = snapshot.userRakes;
        stock.Trowel = snapshot.userTrowels;
        stock.WaterPipe = snapshot.userWaterPipes;
        var lastRefill = stock.HeartLastTime;  // stays the same, because the snapshot doesn't contain this time
        stock.RestoreHearts(snapshot.userHearts, lastRefill, snapshot.heartInfinityActive, snapshot.heartInfinityStartTime,
            snapshot.heartInfinityTime);
    }

    /// <summary>
    /// Restores what is stored about the player's purchases, and since when they have had few coins and boosters ("empty pockets"). The
    /// player's tier as a buyer (UserValue) can rise, but never falls.
    /// </summary>
    void ApplyPurchases(GameDataBucket snapshot)
    {
        if (snapshot.userValue > prefs.Int(UserValue)) prefs.Set(UserValue, snapshot.userValue);
        Write(HasPaid, snapshot.isUserConverted);
        Write(PaidAmount, snapshot.amountUserBought);
        Write(LastPurchaseTime, snapshot.lastPurchaseTime);
        Write(EmptyPocketsTime, snapshot.emptyPocketsTime);
        Write(EmptyPocketsFlag, snapshot.emptyPocketFlag);
    }

    protected override void CopyAll<T>(List<GameData<string, T>> entries, string keyPattern)
    {
        foreach (var entry in entries.Where(entry => Fits(entry?.Key, keyPattern))) Write(entry.Key!, entry.Value);
    }

    protected override void CopyOne<T>(ref GameData<string, T>? entry, string key)
    {
        if (entry != null) Write(key, entry.Value);
    }

    /// <summary>0 isn't written, because it is the default for a value that was not stored.</summary>
    protected override void CopyOne<T>(ref GameData<string, T>? entry, string key, T defaultValue)
    {
        if (entry is { Value: not 0 }) Write(key, entry.Value);
    }

    /// <summary>Stores a value. Missing and empty texts are left out.</summary>
    void Write(string key, object? value)
    {
        switch (value)
        {
            case int number: prefs.Set(key, number); break;
            case bool isOn: prefs.Set(key, isOn ? 1 : 0); break;
            case float number: prefs.Set(key, number); break;
            case string { Length: > 0 } text: prefs.Set(key, text); break;
        }
    }
}
