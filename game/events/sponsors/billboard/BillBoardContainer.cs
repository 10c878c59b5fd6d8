using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>The billboards that the game downloads, one for each map. The file is in content/data/LiveOps/BillBoard/.</summary>
public sealed record BillBoardAssetContainer(List<AssetMapPair> assetMapPairs);

public sealed record AssetMapPair(int mapId, BillBoardAsset asset);

/// <summary>A billboard's picture, and its position on the map in tiles.</summary>
public sealed record BillBoardAsset(string picture, float x, float y, float scale = 1, float depth = 0);

/// <summary>
/// The sponsor's billboard. Once in a run, the game downloads the billboards and asks the server whether they are shown now.
/// </summary>
public sealed class BillBoardContainer
{
    List<AssetMapPair> billboards = [];

    public BillBoardContainer(Run run)
    {
        run.Watch(Download(run), "the billboard's pack");
        run.Watch(Event.Collect(), "the billboard");
    }

    public LiveOpsDataModel<SponsorDataModel> Event { get; } = new("BillBoard_LiveOps");

    async Task Download(Run run)
    {
        var loadConfig = run.Get<Assets>().Load<LoadConfig>("data/LiveOps/BillBoard/BillBoardLoadConfig")!;
        var downloads = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        var downloaded = await downloads.TryToLoadAsset<BillBoardAssetContainer>(loadConfig);
        billboards = downloaded?.assetMapPairs ?? [];
    }

    /// <returns>Null if there is no billboard on this map now.</returns>
    public BillBoardAsset? FindForMap(int mapId)
    {
        if (Event.LiveOpsStatus != LiveOpsStatus.Active) return null;
        foreach (var billboard in billboards)
        {
            if (billboard.mapId == mapId) return billboard.asset;
        }
        return null;
    }

    /// <summary>Called when the player taps the billboard. Opens the sponsor's web page.</summary>
    public void OpenUrl()
    {
        Run.Current.Note("Tries to open url");
        if (Event.Data.LinkUrl.Length == 0) return;
        Tracker.Adjust.SendEvent(Event.Data.AdjustAnalyticKey);
        SponsorReports.BillboardClicked(Event.LiveOpsId);
        ServerWords.OpenWebPage(Event.Data.LinkUrl);
    }
}
