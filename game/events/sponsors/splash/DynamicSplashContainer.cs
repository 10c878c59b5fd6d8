using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>The festive start screen, as it is downloaded.</summary>
/// <param name="backgroundSprite">The name of a scene with the same parts as the usual start screen.</param>
public sealed record SplashSpritesConfig(string backgroundSprite);

/// <summary>
/// Downloads the sponsor's festive start screen while the game starts. The game doesn't wait for it: if the download isn't complete in
/// time, the usual start screen stays.
/// </summary>
public sealed class DynamicSplashContainer
{
    string? downloadedScene;

    public DynamicSplashContainer(Run run) => run.Watch(Download(run), "the festive splash");

    public LiveOpsDataModel<SponsorDataModel> Event { get; } = new("Splash_LiveOps");

    /// <summary>The name of the festive scene. Null if the usual start screen is shown.</summary>
    public string? CachedSprite => Event.LiveOpsStatus == LiveOpsStatus.Active ? downloadedScene : null;

    async Task Download(Run run)
    {
        await Event.Collect();  // asks the server for the event
        if (Event.LiveOpsStatus != LiveOpsStatus.Active) return;
        var loadConfig = run.Get<Assets>().Load<LoadConfig>("data/LoadingCanvas/Wemble/SplashLoadConfig")!;
        var downloads = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        var downloaded = await downloads.TryToLoadAsset<SplashSpritesConfig>(loadConfig);
        if (downloaded == null) return;

        // Load both pictures of the scene now, so that the start screen can show them without a delay. Simulated runs don't need it.
        string scene = downloaded.backgroundSprite;
        var pictures = run.Get<Pictures>();
        if (run.Setup.RealTime) await pictures.Preload([pictures.Of($"{scene}#rest"), pictures.Of($"{scene}#front")]);
        downloadedScene = scene;
    }
}
