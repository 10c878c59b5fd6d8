namespace Wemble.Online;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OnlineSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Scenes.Keep(run.Root.Make("online", o =>
        {
            Shared<Main>.Put(o.Add<JwtContainer>());
            o.Add<AfterLevelUpdateRequester>();
            Shared<Main>.Put(o.Add<SaveSystemManager>());
        }));
        BindServices(run, DependencyInjector.Instance!);
        run.Get<Templates>().Register<SignInPopup>(SignInPopup.Path);
        run.Get<DebugSockets>().Options.Add(FeaturesType.Online, new OnlineOptions(run));
        var parts = run.Get<CloudSockets>().Parts;
        parts.Add(FeaturesType.Inventory, marshals => marshals.Register(new MetaInventoryDataMarshal()));
        parts.Add(FeaturesType.Tutorials, marshals => marshals.Register(new TutorialDataMarshal()));
    }

    static void BindServices(Run run, IDependencyInjector services)
    {
        var (downloader, assets) = (run.Get<DownloadableAssetDownloader>(), new AssetManagementService(run));
        services.Bind<IDownloadableAssetDownloader>(downloader);
        services.Bind<IAssetDownloadDeterminer>(new AssetDownloadDeterminer(downloader));
        services.Bind<IAssetManagementService>(assets);
        services.Bind<IAssetLoaderController>(new AssetLoaderController(assets));
    }
}
