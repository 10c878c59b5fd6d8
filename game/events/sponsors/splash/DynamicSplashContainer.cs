using Wemble.Host;
using Wemble.LiveOps;

namespace Wemble.Events;

public sealed class DynamicSplashDataModel : SponsorDataModel<DynamicSplashDataModel>
{
    public const string Key = "Splash_LiveOps";

    public override string GetKey() => Key;
}

/// <param name="backgroundSprite">A scene with the parts of the usual splash.</param>
public sealed record SplashSpritesConfig(string backgroundSprite);

/// <summary>Fetches the festive splash while the game starts. Nothing waits for it: what is not there in time is not shown.</summary>
public sealed class DynamicSplashContainer
{
    string? downloaded;

    public DynamicSplashContainer(Run run)
    {
        SmallEvents.Register(new SplashDataModel());
        run.Watch(Fetch(run), "the festive splash");
    }

    public DynamicSplashDataModel SplashDataModel { get; } = new();

    /// <summary>Null: the usual one.</summary>
    public string? CachedSprite => SplashDataModel.LiveOpsStatus == LiveOpsStatus.Active ? downloaded : null;

    async Task Fetch(Run run)
    {
        await SmallEvents.Collect(SplashDataModel);
        if (SplashDataModel.LiveOpsStatus != LiveOpsStatus.Active || await SplashDownloadHandler.Download() is not { backgroundSprite: var scene }) return;
        var pictures = run.Get<Pictures>();
        if (run.Setup.RealTime) await pictures.Ready([pictures.Of($"{scene}#rest"), pictures.Of($"{scene}#front")]);
        downloaded = scene;
    }
}

static class SplashDownloadHandler
{
    public static Task<SplashSpritesConfig?> Download() => SmallEvents.Download<SplashSpritesConfig>("LoadingCanvas/Wemble/SplashLoadConfig");
}
