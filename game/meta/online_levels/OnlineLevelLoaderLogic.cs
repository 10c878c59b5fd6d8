using Wemble.Level;

namespace Wemble.Meta;

public sealed record LevelLoaderServerConfig(string baseUrl, int timeOut, int levelsPerCache = 5, int cachePeriods = 15);

public sealed record ForceDownloadLevelsConfig(List<int>? fdl);

public enum LevelDownload { Arrived, NotOnTheServer, Failed }

/// <summary>While the map is open: asks the server for mended versions of the coming levels, and keeps them for a while.</summary>
public sealed class OnlineLevelLoaderLogic : Component
{
    LevelLoaderServerConfig Config => Run.Get<Assets>().Load<LevelLoaderServerConfig>("data/OnlineLevels/LevelLoaderServerConfig")!;
    LevelSource Levels => Run.Get<LevelSource>();
    Uri Server => field ??= ServerAddresses.Of(Config.baseUrl.TrimEnd('/') + "/");

    static int LastLevel => MainContainer.MetaInventory.LastLevel;

    protected override void Started()
    {
        foreach (int number in LevelOnlineLoaderPrefs.GetCachedLevelsNumber())
            if (number < LastLevel || !Levels.TryToReplace(number, LevelOnlineLoaderPrefs.GetCachedLevel(number))) LevelOnlineLoaderPrefs.DeleteCachedLevel(number);
        Begin(CacheLevelsIfCachePeriodTimePassed());
        Begin(CacheIfLastLevelIsNotCached());
    }

    IEnumerator<Wait> CacheLevelsIfCachePeriodTimePassed()
    {
        while (LastLevel <= Levels.LastLevel)
        {
            while (!NetUtil.IsReachable(Server)) yield return Wait.Seconds(Config.timeOut);
            if (LevelOnlineLoaderPrefs.MinutesSinceLastTry() >= Config.cachePeriods) TryToDownloadLevelsInBackground();
            yield return Wait.Seconds(Config.cachePeriods * 60);
        }
    }

    void TryToDownloadLevelsInBackground()
    {
        LevelOnlineLoaderPrefs.SetLastTimeTryToCacheFromServer();
        var valid = LevelOnlineLoaderPrefs.GetCachedLevelsNumber().FindAll(number => LevelOnlineLoaderPrefs.IsCachedLevelValid(number, Config.cachePeriods));
        foreach (int number in Enumerable.Range(LastLevel, Config.levelsPerCache).Except(valid).Where(number => number <= Levels.LastLevel))
            Run.Watch(Download(number), "a level's download");
    }

    IEnumerator<Wait> CacheIfLastLevelIsNotCached()
    {
        yield return Wait.Seconds(Config.timeOut);
        // Check the server first: IsCachedLevelValid deletes an outdated copy, and without a server the player still needs it.
        if (LastLevel <= Levels.LastLevel && NetUtil.IsReachable(Server) && !LevelOnlineLoaderPrefs.IsCachedLevelValid(LastLevel, Config.cachePeriods)) Run.Watch(Download(LastLevel), "a level's download");
    }

    public bool CheckIfTheLevelNeedsToBeForceDownload()
    {
        var forced = ABTestRepository.ForceLevelConfigs.Read<ForceDownloadLevelsConfig>() ?? Run.Get<Assets>().Load<ForceDownloadLevelsConfig>("data/OnlineLevels/ForceDownloadLevelsConfig")!;
        return forced.fdl?.Contains(LastLevel) == true && !LevelOnlineLoaderPrefs.GetCachedLevelsNumber().Contains(LastLevel);
    }

    /// <summary>What comes must bear its number and be playable, or the game's own level stays.</summary>
    public async Task<LevelDownload> Download(int number)
    {
        if (!NetUtil.IsReachable(Server)) return LevelDownload.Failed;
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(Server, $"DEF/{number}.json"));
        try
        {
            var answer = await Run.Get<Web>().Send(request, TimeSpan.FromSeconds(Config.timeOut));
            if (answer.Status == 404) return LevelDownload.NotOnTheServer;
            // Once the map has closed that level may be under way.
            if (IsGone || !answer.IsSuccess || !Levels.TryToReplace(number, answer.Text)) return LevelDownload.Failed;
            LevelOnlineLoaderPrefs.CacheLevel(number, answer.Text);
            LevelOnlineLoaderPrefs.SetLastTimeTryToCacheFromServer(number);
            return LevelDownload.Arrived;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            Run.Note($"err m: {e.Message}");
            return LevelDownload.Failed;
        }
    }
}
