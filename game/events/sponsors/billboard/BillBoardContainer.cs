using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>content/data/LiveOps/BillBoard/, as a download.</summary>
public sealed record BillBoardAssetContainer(List<AssetMapPair> assetMapPairs);

public sealed record AssetMapPair(int mapId, BillBoardAsset asset);

/// <summary>A picture, and where it stands in tiles.</summary>
public sealed record BillBoardAsset(string picture, float x, float y, float scale = 1, float depth = 0);

/// <summary>The billboard's event and its pack, both asked for once a run.</summary>
public sealed class BillBoardContainer
{
    List<AssetMapPair> pairs = [];

    public BillBoardContainer(Run run)
    {
        run.Watch(Download(run), "the billboard's pack");
        run.Watch(Event.Collect(), "the billboard");
    }

    public LiveOpsDataModel<SponsorDataModel> Event { get; } = new("BillBoard_LiveOps");

    async Task Download(Run run)
    {
        var pack = run.Get<Assets>().Load<LoadConfig>("data/LiveOps/BillBoard/BillBoardLoadConfig")!;
        var downloaded = await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.TryToLoadAsset<BillBoardAssetContainer>(pack);
        pairs = downloaded?.assetMapPairs ?? [];
    }

    /// <summary>Null: none stands there now.</summary>
    public BillBoardAsset? OnMap(int mapId)
    {
        if (Event.LiveOpsStatus != LiveOpsStatus.Active) return null;
        foreach (var pair in pairs)
            if (pair.mapId == mapId) return pair.asset;
        return null;
    }

    public void OpenUrl()
    {
        Run.Current.Note("Tries to open url");
        if (Event.Data.LinkUrl.Length == 0) return;
        Tracker.Adjust.SendEvent(Event.Data.AdjustAnalyticKey);
        SponsorReports.BillboardClicked(Event.LiveOpsId);
        ServerWords.Visit(Event.Data.LinkUrl);
    }
}
