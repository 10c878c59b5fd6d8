using Wemble.Level;

namespace Wemble.Meta;

/// <param name="timeOut">How many seconds a request may take.</param>
/// <param name="cachePeriods">How many minutes a downloaded level is valid, and how many pass between two downloads.</param>
public sealed record LevelLoaderServerConfig(string baseUrl, int timeOut, int levelsPerCache = 5, int cachePeriods = 15);

/// <param name="fdl">The numbers of the levels that must be downloaded before they are played.</param>
public sealed record ForceDownloadLevelsConfig(List<int>? fdl);

/// <summary>
/// How a download has ended. If the level is <c>NotOnTheServer</c>, it needs no correction, and the player plays the one that came with the
/// game.
/// </summary>
public enum LevelDownload { Arrived, NotOnTheServer, Failed }

/// <summary>
/// Downloads corrected versions of the next levels while the map is open, and uses them in place of the levels that came with the game.
/// They are stored for a limited time.
/// </summary>
public sealed class OnlineLevelLoaderLogic : Component
{
    LevelLoaderServerConfig Config => Run.Get<Assets>().Load<LevelLoaderServerConfig>("data/OnlineLevels/LevelLoaderServerConfig")!;
    LevelSource Levels => Run.Get<LevelSource>();
    Uri Server => field ??= ServerAddresses.Of(Config.baseUrl.TrimEnd('/') + "/");

    /// <summary>The pause before the first download, and before the server is tried again. It is as long as a request may take.</summary>
    int PauseSeconds => Config.timeOut;

    /// <summary>The number of the level that the player plays next.</summary>
    static int CurrentLevel => MainContainer.MetaInventory.LastLevel;

    protected override void Started()
    {
        // Use the levels that were downloaded earlier. Delete those that are played or can't be used.
        foreach (int number in LevelOnlineLoaderPrefs.GetCachedLevelsNumber())
        {
            bool isPlayed = number < CurrentLevel;
            bool isInUse = !isPlayed && Levels.TryToReplace(number, LevelOnlineLoaderPrefs.GetCachedLevel(number));
            if (!isInUse) LevelOnlineLoaderPrefs.DeleteCachedLevel(number);
        }
        Begin(CacheLevelsIfCachePeriodTimePassed());
        Begin(CacheIfLastLevelIsNotCached());  // downloads the level that the player plays next, if it is missing
    }

    /// <summary>Downloads corrected versions of the next levels at regular intervals while the map is open.</summary>
    IEnumerator<Wait> CacheLevelsIfCachePeriodTimePassed()
    {
        int intervalMinutes = Config.cachePeriods;
        while (CurrentLevel <= Levels.LastLevel)
        {
            if (LevelOnlineLoaderPrefs.MinutesSinceLastTry() >= intervalMinutes)
            {
                while (!NetUtil.IsReachable(Server)) yield return Wait.Seconds(PauseSeconds);
                TryToDownloadLevelsInBackground();
            }
            yield return Wait.Seconds(intervalMinutes * 60);
        }
    }

    void TryToDownloadLevelsInBackground()
    {
        LevelOnlineLoaderPrefs.SetLastTimeTryToCacheFromServer();
        var validLevels = LevelOnlineLoaderPrefs.GetCachedLevelsNumber()
            .FindAll(number => LevelOnlineLoaderPrefs.KeepIfValid(number, Config.cachePeriods));  // also deletes expired levels
        var nextLevels = Enumerable.Range(CurrentLevel, Config.levelsPerCache);
        foreach (int number in nextLevels.Except(validLevels).Where(number => number <= Levels.LastLevel))
            Run.Watch(Download(number), "a level's download");
    }

    /// <summary>Downloads the player's next level a moment after the map has opened, even if the regular download isn't due.</summary>
    IEnumerator<Wait> CacheIfLastLevelIsNotCached()
    {
        yield return Wait.Seconds(PauseSeconds);
        if (CurrentLevel > Levels.LastLevel || !NetUtil.IsReachable(Server)) yield break;
        bool isKept = LevelOnlineLoaderPrefs.KeepIfValid(CurrentLevel, Config.cachePeriods);
        if (!isKept) Run.Watch(Download(CurrentLevel), "a level's download");
    }

    /// <summary>Whether the player's next level must be downloaded before it is played, and isn't downloaded yet.</summary>
    public bool CheckIfTheLevelNeedsToBeForceDownload()
    {
        var forced = ABTestRepository.ForceLevelConfigs.Read<ForceDownloadLevelsConfig>()
            ?? Run.Get<Assets>().Load<ForceDownloadLevelsConfig>("data/OnlineLevels/ForceDownloadLevelsConfig")!;
        bool mustBeDownloaded = forced.fdl?.Contains(CurrentLevel) == true;
        return mustBeDownloaded && !LevelOnlineLoaderPrefs.GetCachedLevelsNumber().Contains(CurrentLevel);
    }

    /// <summary>
    /// Downloads a level. If the answer has another number or can't be played, the level that came with the game is kept.
    /// </summary>
    public async Task<LevelDownload> Download(int number)
    {
        if (!NetUtil.IsReachable(Server))
        {
            Run.Note("No Internet Connection To Get Force To Download Level Json");
            return LevelDownload.Failed;
        }
        var address = new Uri(Server, $"DEF/{number}.json");  // the server keeps all levels in the folder "DEF"
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        try
        {
            var answer = await Run.Get<Web>().Send(request, TimeSpan.FromSeconds(Config.timeOut));
            Run.Note($"Level {number}: {answer.Text}");
            if (answer.Status == 404) return LevelDownload.NotOnTheServer;
            if (IsGone) return LevelDownload.Failed;  // the map has closed, and the player may be playing this level now
            if (!answer.IsSuccess) return LevelDownload.Failed;
            if (!Levels.TryToReplace(number, answer.Text)) return LevelDownload.Failed;
            LevelOnlineLoaderPrefs.CacheLevel(number, LevelJson.Write(LevelJson.Read(answer.Text)));
            return LevelDownload.Arrived;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            Run.Note($"err m: {e.Message}");
            return LevelDownload.Failed;
        }
        finally { LevelOnlineLoaderPrefs.SetLastTimeTryToCacheFromServer(number); }
    }
}
