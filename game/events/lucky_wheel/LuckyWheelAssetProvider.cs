using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>The wheel's pictures: the usual ones, or the festive ones while the server says so and their pack has come.</summary>
public sealed class LuckyWheelAssetProvider(Run run)
{
    const string Folder = "data/LiveOps/LuckyWheel/";

    bool wasAsked;
    AssetTemplate<LuckyWheelSpriteContainer>? festive;

    public LuckyWheelSpriteContainer GetSpriteContainer() =>
        festive is { IsLoaded: true } ? festive.Asset : run.Get<Assets>().Load<LuckyWheelSpriteContainer>(Folder + "LuckyWheelSpriteContainer")!;

    /// <summary>Once in a run. Nobody waits for the answer.</summary>
    public void AskServer()
    {
        if (wasAsked) return;
        wasAsked = true;
        run.Watch(Collect(), "the wheel's festive pictures");
    }

    async Task Collect()
    {
        // It carries no data: only whether it runs.
        var festival = new LiveOpsDataModel<object>("LuckyWheel_LiveOps");
        await festival.Collect();
        if (festival.LiveOpsStatus == LiveOpsStatus.Active) StartDownloadingSpriteContainer();
    }

    public void StartDownloadingSpriteContainer() => festive = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!
        .LoadAssetSync<LuckyWheelSpriteContainer>(run.Get<Assets>().Load<LoadConfig>(Folder + "LuckyWheelLoadConfig")!);
}

/// <summary>Names of pictures.</summary>
public sealed record LuckyWheelSpriteContainer(string Ribbon, string MainCircle, string BaseCircle);
