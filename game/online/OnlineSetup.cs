namespace Wemble.Online;

/// <summary>Registers the objects, dialogs and services of accounts, downloads and the cloud save when a run begins.</summary>
static class OnlineSetup
{
    public static void Register(Run run)
    {
        using var entered = run.Enter();
        run.Scenes.KeepAcrossScenes(run.Root.Make("online", online =>
        {
            Shared<Main>.Put(online.Add<JwtContainer>());
            online.Add<AfterLevelUpdateRequester>();
            Shared<Main>.Put(online.Add<SaveSystemManager>());
        }));
        BindServices(run, DependencyInjector.Instance!);
        run.Get<Templates>().Register<SignInPopup>(SignInPopup.Path);
        run.Get<Templates>().Register<TwoGardensPopup>(TwoGardensPopup.Path);
        run.Get<DebugSockets>().Options.Add(FeaturesType.Online, new OnlineOptions(run));

        var cloud = run.Get<CloudSockets>();

        // The game can still restore cloud saves from older versions, which have these two parts.
        cloud.Parts.Add(FeaturesType.Inventory, marshals => marshals.Register(new MetaInventoryDataMarshal()));
        cloud.Parts.Add(FeaturesType.Tutorials, marshals => marshals.Register(new TutorialDataMarshal()));

        // Newer cloud saves have all progress in one part.
        cloud.Parts.Add(FeaturesType.Online, marshals => marshals.Register(new GardenDataMarshal(), hasAllProgress: true));

        // Accounts, keys and downloads belong to this computer.
        cloud.ExcludeFromCloudSave(
            [AccountPrefs.NamePrefix + "*", .. AccountPrefs.LegacyKeys, ServerApiKeysRepository.Key, DownloadableAssetDownloader.Key]);
    }

    static void BindServices(Run run, IDependencyInjector services)
    {
        var downloader = run.Get<DownloadableAssetDownloader>();
        var assets = new AssetManagementService(run);
        services.Bind<IDownloadableAssetDownloader>(downloader);
        services.Bind<IAssetDownloadDeterminer>(new AssetDownloadDeterminer(downloader));
        services.Bind<IAssetManagementService>(assets);
        services.Bind<IAssetLoaderController>(new AssetLoaderController(assets));
    }
}
