using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Downloads the days of the story that the player needs, before anything else is loaded. If a step fails, the player can try again. If the
/// game can't go on without a day, the download is required. Otherwise the player is asked, and may play without the new days.
/// </summary>
sealed class SplashDownloaderController(Run run, PopupManager popups, DownloadProgress progress)
{
    readonly DownloadableAssetDownloader downloader = run.Get<DownloadableAssetDownloader>();
    readonly OfflineContentReferenceContainer offline = OfflineContentReferenceContainer.Current;
    readonly int day = run.Get<MetaDataRepository>().GetCurrentDay();
    readonly List<(string Label, long Bytes)> packages = [];

    /// <summary>
    /// Whether the map can't be shown without all earlier days, because one of them is missing or the story is replayed.
    /// </summary>
    bool needsEarlierDays;

    int StoryVersion => run.Get<Assets>().Load<ScenarioConfig>($"{AssetManagementService.Folder}/scenario_config")!.version;

    public async Task StartDownloadProcess()
    {
        if (offline.offlineContentDay >= day) return;  // the game came with all days that the player needs
        if (offline.shouldClearCache) offline.clearReferences.ForEach(run.Get<Catalogue>().ClearCache);  // for testing downloads

        if (!await DownloadListOfDays()) return;
        var labels = NeededLabels();
        if (!await RetryUntilDone(() => FindMissingPackages(labels))) return;
        if (packages.Count == 0) return;

        // The download is required if the map needs days before the player's current one. New days can also be downloaded later.
        bool isRequired = needsEarlierDays;
        if (isRequired || await AskPlayer()) await RetryUntilDone(DownloadPackages);
    }

    /// <summary>Downloads the list of all days, and finds out whether the map needs days before the current one.</summary>
    /// <returns>False if the player has given up.</returns>
    async Task<bool> DownloadListOfDays()
    {
        // The earlier days are downloaded too if the map may replay the story, or if one of them is missing.
        bool lacksEarlierDay = MountDaysAndFindMissing().Exists(number => number < day);
        needsEarlierDays = MayReplayStory() || lacksEarlierDay;

        string listOfDays = offline.downloadRequirement;
        if (!await RetryUntilDone(() => downloader.Download(listOfDays))) return false;

        // A new version of the story may have come with the list. If the player's map is older, it replays all earlier days.
        int versionOfMap = ScenarioPrefs.ScenarioVersion;
        if (StoryVersion > versionOfMap) needsEarlierDays = true;
        return true;
    }

    /// <summary>The labels of the days that the player needs, and of the pack that lists their assets. Some may already be here.</summary>
    List<string> NeededLabels()
    {
        var days = DependencyInjector.Instance!.GetDependency<IAssetDownloadDeterminer>()!
            .GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository.Current, day, fromTheFirst: needsEarlierDays);
        bool needsAssetList = needsEarlierDays || days.Count > 0;
        return needsAssetList ? [offline.repositories, .. days] : [];
    }

    /// <summary>Makes all downloaded days available to the game.</summary>
    /// <returns>The numbers of the days that are missing.</returns>
    List<int> MountDaysAndFindMissing()
    {
        // IsLabelDownloadedCacheBase also makes the day available, if it is downloaded.
        var allDays = Enumerable.Range(1, DayAssetRepository.Current.dayCount);
        return [.. allDays.Where(number => !downloader.IsLabelDownloadedCacheBase(DayAssetRepository.LabelOf(number)))];
    }

    Task<bool> AskPlayer()
    {
        double megabytes = DownloadProgress.TotalMb(packages.Select(package => package.Bytes));
        return popups.ShowDialog<DownloadSizePopup>(DownloadSizePopup.Path).Ask((int)megabytes);
    }

    /// <summary>Whether the map may replay the story when it is built. All earlier days are needed for that.</summary>
    bool MayReplayStory()
    {
        if (!ScenarioPrefs.MetaV2NormalUser) return true;  // the saved map has an old format, or a developer asks for a replay
        bool hasStoredVersion = ScenarioPrefs.ScenarioVersion > 1;  // it is also 1 if nothing is stored yet
        return hasStoredVersion && StoryVersion > ScenarioPrefs.ScenarioVersion;
    }

    /// <summary>Repeats a step that fails, as long as the player wants to try again.</summary>
    /// <returns>False if the player has given up.</returns>
    async Task<bool> RetryUntilDone(Func<Task<bool>> step)
    {
        while (!await step())
        {
            // If the map needs earlier days of the story, the player must try again.
            bool triesAgain = await popups.ShowDialog<DownloadFailedPopup>(DownloadFailedPopup.Path).Ask(isForced: needsEarlierDays);
            if (!triesAgain) return false;
        }
        return true;
    }

    /// <summary>Fills the list of packages with those that must be downloaded.</summary>
    /// <returns>False if a size can't be found out.</returns>
    async Task<bool> FindMissingPackages(List<string> labels)
    {
        packages.Clear();
        foreach (string label in labels)
        {
            if (await downloader.GetDownloadSize(label) is not { } bytes) return false;
            run.Note($"Download Size {label} Is: {bytes / 1000}Kb");
            if (bytes > 0) packages.Add((label, bytes));
        }
        return true;
    }

    /// <returns>False if a download has failed.</returns>
    async Task<bool> DownloadPackages()
    {
        // If an earlier attempt has failed, some packages may already be here.
        var remaining = packages.FindAll(package => !downloader.IsLabelDownloadedCacheBase(package.Label));
        var completed = packages.Except(remaining);
        progress.Begin([.. packages.Select(package => package.Bytes)], [.. completed.Select(package => package.Bytes)]);
        foreach (var (label, bytes) in remaining)
        {
            if (!await downloader.Download(label, progress.BeginPackage(bytes))) return false;
            progress.EndPackage();
        }
        run.Note("Downloading Finished");
        return true;
    }
}
