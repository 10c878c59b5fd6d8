using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <param name="backgroundSprite">A scene with the parts of the usual splash.</param>
public sealed record SplashSpritesConfig(string backgroundSprite);

/// <summary>Fetches the festive splash while the game starts. Nothing waits for it: what is not there in time is not shown.</summary>
public sealed class DynamicSplashContainer
{
    string? downloaded;

    public DynamicSplashContainer(Run run) => run.Watch(Fetch(run), "the festive splash");

    public LiveOpsDataModel<SponsorDataModel> Event { get; } = new("Splash_LiveOps");

    /// <summary>Null: the usual one.</summary>
    public string? CachedSprite => Event.LiveOpsStatus == LiveOpsStatus.Active ? downloaded : null;

    async Task Fetch(Run run)
    {
        await Event.Collect();
        if (Event.LiveOpsStatus != LiveOpsStatus.Active) return;
        var pack = run.Get<Assets>().Load<LoadConfig>("data/LoadingCanvas/Wemble/SplashLoadConfig")!;
        if (await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.TryToLoadAsset<SplashSpritesConfig>(pack) is not { backgroundSprite: var scene }) return;
        var pictures = run.Get<Pictures>();
        if (run.Setup.RealTime) await pictures.Preload([pictures.Of($"{scene}#rest"), pictures.Of($"{scene}#front")]);
        downloaded = scene;
    }
}
