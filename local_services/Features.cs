namespace Wemble.LocalServices;

/// <summary>All that the server does, one line a feature. Tables are made in this order: a feature stands below those it refers to.</summary>
static class Features
{
    public static readonly Feature[] All =
    [
        new AccountsFeature(),
        new CalendarFeature(),
        new DownloadsFeature(),
        new GameServerFeature(),
        new IdentityFeature(),
        new SavesFeature(),
        new StartUpFeature(),

        new ChampionsFeature(),
        new ClansFeature(),
        new ShopFeature(),
        new TestStoreFeature(),
        new VerificationFeature(),
        new WebPaymentFeature(),

        new FairFeature(),
        new GiftCodesFeature(),
        new NewsFeature(),
        new PassWeekFeature(),
        new PushFeature(),
        new RaceFeature(),
        new SeasonFeature(),
        new ReportsFeature(),
        new SponsoredOffersFeature(),
        new SponsorsFeature(),
        new TownPageFeature(),
        new WheelFeature(),
    ];

    /// <summary>Where all are asked: what a host has misspelt in the data of one is logged, and the others answer. A simulated world throws, as everywhere.</summary>
    public static void Try(World world, string name, Action work)
    {
        try { work(); }
        catch (Exception e) when (!world.IsSimulated) { world.Log($"{name} is left out: {e}"); }
    }
}
