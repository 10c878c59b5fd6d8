using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>
/// Provides the wheel's pictures. During a festival the server offers other pictures for download. Until they have arrived, the usual ones
/// are used.
/// </summary>
public sealed class LuckyWheelAssetProvider(Run run)
{
    const string Folder = "data/LiveOps/LuckyWheel/";

    bool wasServerAsked;
    AssetTemplate<LuckyWheelSpriteContainer>? festivePictures;

    public LuckyWheelSpriteContainer GetSpriteContainer()
    {
        if (festivePictures is { IsLoaded: true }) return festivePictures.Asset;
        return run.Get<Assets>().Load<LuckyWheelSpriteContainer>(Folder + "LuckyWheelSpriteContainer")!;
    }

    /// <summary>Asks the server once in a run whether there are festive pictures. Doesn't wait for the answer.</summary>
    public void AskServer()
    {
        if (wasServerAsked) return;
        wasServerAsked = true;
        run.Watch(DownloadIfFestival(), "the wheel's festive pictures");
    }

    async Task DownloadIfFestival()
    {
        // The server sends no data with this event, only whether it is running.
        var festival = new LiveOpsDataModel<object>("LuckyWheel_LiveOps");
        await festival.Collect();
        if (festival.LiveOpsStatus == LiveOpsStatus.Active) StartDownloadingSpriteContainer();
    }

    public void StartDownloadingSpriteContainer()
    {
        var downloads = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        var loadConfig = run.Get<Assets>().Load<LoadConfig>(Folder + "LuckyWheelLoadConfig")!;
        festivePictures = downloads.LoadAssetSync<LuckyWheelSpriteContainer>(loadConfig);
    }
}

/// <summary>The names of the wheel's pictures.</summary>
public sealed record LuckyWheelSpriteContainer(string Ribbon, string MainCircle, string BaseCircle);
