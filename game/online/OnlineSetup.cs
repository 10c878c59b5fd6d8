namespace Wemble.Online;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OnlineSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Scenes.KeepAcrossScenes(run.Root.Make("online", o =>
        {
            Shared<Main>.Put(o.Add<JwtContainer>());
            o.Add<AfterLevelUpdateRequester>();
            Shared<Main>.Put(o.Add<SaveSystemManager>());
        }));
        BindServices(run, DependencyInjector.Instance!);
        run.Get<Templates>().Register<SignInPopup>(SignInPopup.Path);
        run.Get<Templates>().Register<TwoGardensPopup>(TwoGardensPopup.Path);
        run.Get<DebugSockets>().Options.Add(FeaturesType.Online, new OnlineOptions(run));
        var cloud = run.Get<CloudSockets>();
        cloud.Parts.Add(FeaturesType.Inventory, marshals => marshals.Register(new MetaInventoryDataMarshal()));
        cloud.Parts.Add(FeaturesType.Tutorials, marshals => marshals.Register(new TutorialDataMarshal()));
        cloud.Parts.Add(FeaturesType.Online, marshals => marshals.Register(new GardenDataMarshal(), holdsAll: true));
        cloud.ExcludeFromGarden([AccountHere.Mark + "*", .. AccountHere.OlderKeys, "server_api_keys_prefs", "downloaded_label_key"]);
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
