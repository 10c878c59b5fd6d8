namespace Wemble;

/// <summary>Sets up the whole game in a run. The window, the stage and the tests all start the game in this way.</summary>
public static class Game
{
    /// <summary>
    /// Opens the player's data, and starts to load the first pictures on other threads. Called before the window opens, because opening it
    /// takes a while.
    /// </summary>
    public static PagePreload ReadAhead(Run run)
    {
        run.Get<Prefs>();  // creates Prefs, which opens the player's data
        Task.Run(Assets.WarmUp);
        var pictures = run.Get<Pictures>();
        var firstPages = pictures.StartPreload(Splash.SplashView.FirstPictures(pictures));
        run.Watch(firstPages.Reading, "the first pictures");
        run.Get<FirstFrame>().RunAfter(LoadNextPictures);
        return firstPages;

        void LoadNextPictures()
        {
            var nextPictures = Splash.SplashView.NextPictures(pictures);
            run.Watch(pictures.Preload(nextPictures), "the next pictures");
        }
    }

    /// <summary>
    /// Registers what each part of the code offers, such as its scenes and dialogs. Parts that others use come first. Then does what is due
    /// at each start of the game.
    /// </summary>
    public static void Prepare(Run run)
    {
        Foundation.FoundationSetup.Register(run);
        Inventory.InventorySetup.Register(run);
        Ui.UiSetup.Register(run);
        Online.OnlineSetup.Register(run);
        LiveOps.LiveOpsSetup.Register(run);
        AdsAnalytics.AdsAnalyticsSetup.Register(run);
        Shop.ShopSetup.Register(run);
        Level.LevelSetup.Register(run);
        Map.MapSetup.Register(run);
        Meta.MetaSetup.Register(run);
        Tournaments.TournamentsSetup.Register(run);
        Passes.PassesSetup.Register(run);
        Events.EventsSetup.Register(run);
        Offers.OffersSetup.Register(run);
        Gifts.GiftsSetup.Register(run);
        Clan.ClanSetup.Register(run);
        Splash.SplashSetup.Register(run);
        DevTools.DevToolsSetup.Register(run);

        // Creating the Localization sets the reading direction. Even the first screen is laid out from right to left in Persian.
        run.Get<Ui.Localization>();

        using var here = run.Enter();  // some of the calls below use Run.Current
        Foundation.AppSettingPref.ApplySoundSettings();
        Level.LevelEnding.WatchForUnfinishedLevels(run);
        run.Get<Inventory.OwedRewards>().PayLeftOvers();

        // The shop contacts the store's server, so it waits for the first frame and for the player's consent.
        run.Get<FirstFrame>().RunAfter(() => run.Get<Foundation.Consent>().WhenGiven(() => Shop.IAPDeterminerContainer.Create(run)));
    }
}
