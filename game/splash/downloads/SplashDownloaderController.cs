using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Downloads the days of the story that the player needs, before anything else is loaded. Each day is a pack with a label. If a step fails,
/// the player can try again. If the map can't be shown without the download, it is required. Otherwise the player is asked first, and may
/// play without the new days.
/// </summary>
sealed class SplashDownloaderController(Run run, PopupManager popups, DownloadProgress progress)
{
    readonly DownloadableAssetDownloader downloader = run.Get<DownloadableAssetDownloader>();
    readonly OfflineContentReferenceContainer offline = OfflineContentReferenceContainer.Current;
    readonly int currentDay = run.Get<MetaDataRepository>().GetCurrentDay();

    /// <summary>The packs that the player needs and that weren't on this computer when the game started.</summary>
    readonly List<(string Label, long Bytes)> missingPacks = [];

    /// <summary>Whether the map needs all earlier days, because one of them is missing or the story is replayed.</summary>
    bool needsEarlierDays;

    /// <summary>Whether the map can't be shown without the download. The player can't refuse it then.</summary>
    bool IsDownloadRequired => needsEarlierDays;

    public async Task StartDownloadProcess()
    {
        if (offline.offlineContentDay >= currentDay) return;  // the game came with all days that the player needs
        if (offline.shouldClearCache) offline.clearReferences.ForEach(run.Get<Catalogue>().ClearCache);  // for testing downloads

        if (!await DownloadListOfDays()) return;
        var labels = NeededLabels();
        if (!await RetryUntilDone(() => FindMissingPacks(labels))) return;
        if (missingPacks.Count == 0) return;
        if (IsDownloadRequired || await AskWhetherToDownload()) await RetryUntilDone(DownloadMissingPacks);
    }

    /// <summary>Finds out whether the map needs days before the current one, and downloads the list of all days.</summary>
    /// <returns>False if the player has given up.</returns>
    async Task<bool> DownloadListOfDays()
    {
        bool lacksEarlierDay = MountDaysAndFindMissing().Exists(day => day < currentDay);
        needsEarlierDays = MayReplayStory() || lacksEarlierDay;

        string listOfDays = offline.downloadRequirement;
        if (!await RetryUntilDone(() => downloader.Download(listOfDays))) return false;

        // A new version of the story may have come with the list. If the player's map is older, it replays all earlier days.
        int versionOfMap = ScenarioPrefs.ScenarioVersion;
        if (StoryVersion > versionOfMap) needsEarlierDays = true;
        return true;
    }

    /// <summary>Makes all downloaded days available to the game.</summary>
    /// <returns>The numbers of the days that are missing.</returns>
    List<int> MountDaysAndFindMissing()
    {
        // IsLabelDownloadedCacheBase also makes the day available, if it is downloaded.
        var allDays = Enumerable.Range(1, DayAssetRepository.Current.dayCount);
        return [.. allDays.Where(day => !downloader.IsLabelDownloadedCacheBase(DayAssetRepository.LabelOf(day)))];
    }

    /// <summary>Whether the map may replay the story when it is built. All earlier days are needed for that.</summary>
    bool MayReplayStory()
    {
        if (!ScenarioPrefs.MetaV2NormalUser) return true;  // the saved map has an old format, or a developer asks for a replay
        bool hasStoredVersion = ScenarioPrefs.ScenarioVersion > 1;  // it is also 1 if nothing is stored yet
        return hasStoredVersion && StoryVersion > ScenarioPrefs.ScenarioVersion;
    }

    int StoryVersion => run.Get<Assets>().Load<ScenarioConfig>($"{AssetManagementService.Folder}/scenario_config")!.version;

    /// <summary>The labels of the days that the player needs, and of the pack that lists their assets. Some may already be here.</summary>
    List<string> NeededLabels()
    {
        var days = DependencyInjector.Instance!.GetDependency<IAssetDownloadDeterminer>()!
            .GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository.Current, currentDay, fromTheFirst: needsEarlierDays);
        bool needsAssetList = needsEarlierDays || days.Count > 0;
        return needsAssetList ? [offline.repositories, .. days] : [];
    }

    /// <summary>Fills <see cref="missingPacks"/> with those of the packs that must be downloaded.</summary>
    /// <returns>False if a size can't be found out.</returns>
    async Task<bool> FindMissingPacks(List<string> labels)
    {
        missingPacks.Clear();
        foreach (string label in labels)
        {
            if (await downloader.GetDownloadSize(label) is not { } bytes) return false;
            run.Note($"Download Size {label} Is: {bytes / 1000}Kb");
            if (bytes > 0) missingPacks.Add((label, bytes));
        }
        return true;
    }

    Task<bool> AskWhetherToDownload()
    {
        double megabytes = DownloadProgress.TotalMb(missingPacks.Select(pack => pack.Bytes));
        return popups.ShowDialog<DownloadSizePopup>(DownloadSizePopup.Path).Ask((int)megabytes);
    }

    /// <returns>False if a download has failed.</returns>
    async Task<bool> DownloadMissingPacks()
    {
        // If an earlier attempt has failed, some packs may already be here.
        var remaining = missingPacks.FindAll(pack => !downloader.IsLabelDownloadedCacheBase(pack.Label));
        var completed = missingPacks.Except(remaining);
        progress.Begin([.. missingPacks.Select(pack => pack.Bytes)], [.. completed.Select(pack => pack.Bytes)]);
        foreach (var (label, bytes) in remaining)
        {
            if (!await downloader.Download(label, progress.BeginPack(bytes))) return false;
            progress.EndPack();
        }
        run.Note("Downloading Finished");
        return true;
    }

    /// <summary>Repeats a step that fails, as long as the player wants to try again.</summary>
    /// <returns>False if the player has given up.</returns>
    async Task<bool> RetryUntilDone(Func<Task<bool>> step)
    {
        while (!await step())
        {
            var dialog = popups.ShowDialog<DownloadFailedPopup>(DownloadFailedPopup.Path);
            bool triesAgain = await dialog.Ask(IsDownloadRequired);
            if (!triesAgain) return false;
        }
        return true;
    }
}
