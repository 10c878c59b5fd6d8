using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Writes a snapshot back, in one flush. What it lacks stays as it is, and a field can set no keys but its own.</summary>
sealed class GameDataLoader(Run run) : SnapshotKeys
{
    readonly Prefs prefs = run.Get<Prefs>();

    public void ApplySavedData(GameDataBucket it)
    {
        var (has, story) = (MainContainer.MetaInventory, run.Get<MetaDataRepository>());
        (has.LastLevel, has.CurrentCoin, has.CurrentStar) = (it.userLevel, it.userCoins, it.userStars);
        (has.Bomb, has.Rocket, has.Disco, has.Rake, has.Trowel, has.WaterPipe) = (it.userBombs, it.userRockets, it.userDiscos, it.userRakes, it.userTrowels, it.userWaterPipes);
        has.RestoreHearts(it.userHearts, has.HeartLastTime, it.heartInfinityActive, it.heartInfinityStartTime, it.heartInfinityTime);
        GoThrough(it);
        if (it.town == null) StoryRehearsal.RebuildTown();
        else run.Watch(it.town.RestoreData(it.town), "the town from a snapshot");
        story.SaveDay(it.currentDay);
        (story.HasTaskManagerNotif, story.LastTaskId) = (it.HasTaskManagerNotif, it.lastTaskId ?? "0");
        prefs.Set(InstallDate, it.installDate);
        ApplyBuyer(it);
        prefs.Save();
        story.Load();
        story.DoneTasks.AddRange(story.CurrentDay?.Tasks.Where(story.IsInDone) ?? []);
        story.CurrentTasks.AddRange(story.CurrentDay?.Tasks.Where(story.IsInCurrentTask) ?? []);
    }

    /// <summary>A buyer's tier only ever rises.</summary>
    void ApplyBuyer(GameDataBucket it)
    {
        if (it.userValue > prefs.Int(UserValue)) prefs.Set(UserValue, it.userValue);
        Write(Converted, it.isUserConverted);
        Write(Amount, it.amountUserBought);
        Write(LastPurchase, it.lastPurchaseTime);
        Write(EmptyTime, it.emptyPocketsTime);
        Write(EmptyFlag, it.emptyPocketFlag);
    }

    protected override void All<T>(List<GameData<string, T>> list, string pattern)
    {
        foreach (var entry in list.Where(entry => Fits(entry?.Key, pattern))) Write(entry.Key!, entry.Value);
    }

    protected override void One<T>(ref GameData<string, T>? entry, string key)
    {
        if (entry != null) Write(key, entry.Value);
    }

    /// <summary>A 0 there only says that nothing was stored.</summary>
    protected override void One<T>(ref GameData<string, T>? entry, string key, T otherwise)
    {
        if (entry is { Value: not 0 }) Write(key, entry.Value);
    }

    void Write(string key, object? value)
    {
        switch (value)
        {
            case int whole: prefs.Set(key, whole); break;
            case bool isSo: prefs.Set(key, isSo ? 1 : 0); break;
            case float number: prefs.Set(key, number); break;
            case string { Length: > 0 } text: prefs.Set(key, text); break;
        }
    }
}
