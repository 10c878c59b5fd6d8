using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Makes a snapshot of what is stored now.</summary>
sealed class GameAnalyzer(Run run) : SnapshotKeys
{
    readonly Prefs prefs = run.Get<Prefs>();

    public GameDataBucket BuildAll()
    {
        var (has, story) = (MainContainer.MetaInventory, run.Get<MetaDataRepository>());
        var it = new GameDataBucket
        {
            userLevel = has.LastLevel, userStars = has.CurrentStar, userHearts = has.Heart, userCoins = has.CurrentCoin,
            userBombs = has.Bomb, userRockets = has.Rocket, userDiscos = has.Disco, userRakes = has.Rake, userTrowels = has.Trowel, userWaterPipes = has.WaterPipe,
            heartInfinityTime = has.HeartInfinitTimeInMinute, heartInfinityActive = has.HeartInfinitActive, heartInfinityStartTime = has.HeartInfinitStartTime,
            currentDay = story.GetCurrentDay(), HasTaskManagerNotif = story.HasTaskManagerNotif, lastTaskId = story.LastTaskId, installDate = prefs.Text(InstallDate),
            isUserConverted = prefs.Int(Converted) == 1, userValue = prefs.Int(UserValue), amountUserBought = prefs.Int(Amount),
            lastPurchaseTime = prefs.TextOrNull(LastPurchase), emptyPocketFlag = prefs.Int(EmptyFlag) == 1, emptyPocketsTime = prefs.TextOrNull(EmptyTime),
        };
        GoThrough(it);
        run.Watch((it.town = new()).BackupData(), "the town's snapshot");
        if (it.progressiveOffersStages.Count == 0) it.progressiveOffersStages.Add(new() { Key = "Progressive_Offer_Stage_", Value = -1 });
        return it;
    }

    protected override void All<T>(List<GameData<string, T>> list, string pattern) =>
        list.AddRange(prefs.Names.Where(key => Fits(key, pattern)).Order(StringComparer.Ordinal).Select(Read<T>));

    protected override void One<T>(ref GameData<string, T>? entry, string key) => entry = prefs.Has(key) ? Read<T>(key) : null;

    protected override void One<T>(ref GameData<string, T>? entry, string key, T otherwise) => entry = prefs.Has(key) ? Read<T>(key) : new() { Key = key, Value = otherwise };

    GameData<string, T> Read<T>(string key) => new()
    {
        Key = key,
        Value = (T)(default(T) switch { int => prefs.Int(key), bool => prefs.Int(key) == 1, float => prefs.Number(key), _ => (object)prefs.Text(key) }),
    };
}
