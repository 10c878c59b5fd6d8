using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;
using Wemble.LiveOps.Collectors;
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
        if (wasAsked || DependencyInjector.Instance?.GetDependency<ILiveOpsDataCollectorController>() is not { } controller) return;
        wasAsked = true;
        run.Watch(Collect(controller), "the wheel's festive pictures");
    }

    async Task Collect(ILiveOpsDataCollectorController controller)
    {
        var model = new LuckyWheelLiveOpsDataModel();
        controller.Register(LiveOpsConfigurationModel.Of(model));
        await controller.TryToCollectLiveOpsData(model);
        if (model.LiveOpsStatus == LiveOpsStatus.Active) StartDownloadingSpriteContainer();
    }

    public void StartDownloadingSpriteContainer() => festive = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!
        .LoadAssetSync<LuckyWheelSpriteContainer>(run.Get<Assets>().Load<LoadConfig>(Folder + "LuckyWheelLoadConfig")!);
}

/// <summary>Names of pictures.</summary>
public sealed record LuckyWheelSpriteContainer(string Ribbon, string MainCircle, string BaseCircle);

/// <summary>The event carries no data: only whether it runs.</summary>
sealed class LuckyWheelLiveOpsDataModel : LiveOpsDataModel<LuckyWheelLiveOpsDataModel>
{
    public override string GetKey() => "LuckyWheel_LiveOps";
    public override void SetLiveOpsDataModel(LuckyWheelLiveOpsDataModel? data) { }
}
