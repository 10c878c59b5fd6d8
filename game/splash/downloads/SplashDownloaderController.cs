using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Before anything else is loaded: sees that the story so far is on the device. A step that fails offers another try. Where the player
/// can't go on without the days the download is forced; otherwise the player is asked, and may start with what is there.
/// </summary>
sealed class SplashDownloaderController(Run run, PopupManager popups, DownloadProgress progress)
{
    readonly DownloadableAssetDownloader downloader = run.Get<DownloadableAssetDownloader>();
    readonly OfflineContentReferenceContainer offline = OfflineContentReferenceContainer.Current;
    readonly int day = run.Get<MetaDataRepository>().GetCurrentDay();
    readonly List<(string Label, long Bytes)> packages = [];
    bool isForced;

    int StoryVersion => run.Get<Assets>().Load<ScenarioConfig>($"{AssetManagementService.Folder}/scenario_config")!.version;

    public async Task StartDownloadProcess()
    {
        if (offline.offlineContentDay >= day) return;
        if (offline.shouldClearCache) offline.clearReferences.ForEach(run.Get<Catalogue>().ClearCache);
        // All of them are asked, not only up to the first that is missing: asking shows a pack to the content.
        var missing = Enumerable.Range(1, DayAssetRepository.Current.dayCount).Where(each => !downloader.IsLabelDownloadedCacheBase(DayAssetRepository.LabelOf(each))).ToList();
        isForced = !ScenarioPrefs.MetaV2NormalUser || (ScenarioPrefs.ScenarioVersion > 1 && StoryVersion > ScenarioPrefs.ScenarioVersion) || missing.Exists(each => each < day);
        if (!await Insist(() => downloader.Download(offline.downloadRequirement))) return;
        isForced |= StoryVersion > ScenarioPrefs.ScenarioVersion;
        var days = DependencyInjector.Instance!.GetDependency<IAssetDownloadDeterminer>()!
            .GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository.Current, day, fromTheFirst: isForced);
        if (days.Count == 0 && !isForced) return;
        if (!await Insist(() => GetDownloadSize([offline.repositories, .. days])) || packages.Count == 0) return;
        if (isForced || await popups.ShowDialog<DownloadSizePopup>(DownloadSizePopup.Path).Ask((int)DownloadProgress.TotalMb(packages.Select(it => it.Bytes)))) await Insist(Download);
    }

    /// <returns>False: the player has given up.</returns>
    async Task<bool> Insist(Func<Task<bool>> step)
    {
        while (!await step())
            if (!await popups.ShowDialog<DownloadFailedPopup>(DownloadFailedPopup.Path).Ask(isForced)) return false;
        return true;
    }

    async Task<bool> GetDownloadSize(List<string> labels)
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

    async Task<bool> Download()
    {
        var remaining = packages.FindAll(package => !downloader.IsLabelDownloadedCacheBase(package.Label));
        progress.Begin([.. packages.Select(it => it.Bytes)], [.. packages.Except(remaining).Select(it => it.Bytes)]);
        foreach (var (label, bytes) in remaining)
        {
            if (!await downloader.Download(label, progress.Follow(bytes))) return false;
            progress.PackageDone();
        }
        run.Note("Downloading Finished");
        return true;
    }
}
