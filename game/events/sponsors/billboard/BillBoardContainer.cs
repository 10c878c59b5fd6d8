using Wemble.AdsAnalytics;
using Wemble.Host;
using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

public sealed class BillBoardDataModel : SponsorDataModel<BillBoardDataModel>
{
    public override string GetKey() => "BillBoard_LiveOps";
}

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
        run.Watch(Download(), "the billboard's pack");
        run.Watch(SmallEvents.Collect(BillBoardDataModel), "the billboard");
    }

    public BillBoardDataModel BillBoardDataModel { get; } = new();

    async Task Download() => pairs = (await SmallEvents.Download<BillBoardAssetContainer>("LiveOps/BillBoard/BillBoardLoadConfig"))?.assetMapPairs ?? [];

    /// <summary>Null: none stands there now.</summary>
    public BillBoardAsset? OnMap(int mapId)
    {
        if (BillBoardDataModel.LiveOpsStatus != LiveOpsStatus.Active) return null;
        foreach (var pair in pairs)
            if (pair.mapId == mapId) return pair.asset;
        return null;
    }

    public void OpenUrl()
    {
        Run.Current.Note("Tries to open url");
        if (BillBoardDataModel.LinkUrl.Length == 0) return;
        Tracker.Adjust.SendEvent(BillBoardDataModel.AdjustAnalyticKey);
        SponsorReports.BillboardClicked(BillBoardDataModel.LiveOpsId);
        ServerWords.Visit(BillBoardDataModel.LinkUrl);
    }
}
