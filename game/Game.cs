namespace Wemble;

/// <summary>The whole game, put into a run: the same for the window, the stage and the tests.</summary>
public static class Game
{
    /// <summary>Opens the player's data and reads the first pictures on other threads: while the window opens there is time for it.</summary>
    public static PagePreload ReadAhead(Run run)
    {
        run.Get<Prefs>();
        Task.Run(Assets.WarmUp);
        var pictures = run.Get<Pictures>();
        var pages = pictures.StartPreload(Splash.SplashView.FirstPictures(pictures));
        run.Watch(pages.Reading, "the first pictures");
        run.Get<FirstPicture>().RunAfter(() => run.Watch(pictures.Preload(Splash.SplashView.NextPictures(pictures)), "the next pictures"));
        return pages;
    }

    /// <summary>The rooms in the order of their floors: each uses only those before it.</summary>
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
        run.Get<Ui.Localization>();  // sets the direction of reading before the first screen
        using var here = run.Enter();
        Foundation.AppSettingPref.ApplySoundSettings();
        Level.LevelEnding.WatchForUnfinishedLevels(run);
        run.Get<Inventory.OwedRewards>().PayLeftOvers();
        run.Get<FirstPicture>().RunAfter(() => run.Get<Foundation.Consent>().WhenGiven(() => Shop.IAPDeterminerContainer.Wake(run)));
    }
}
