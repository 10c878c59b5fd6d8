namespace Wemble.LocalServices;

/// <summary>
/// All features of the server. Their database tables are created in this order, so a feature must stand below those whose tables it refers
/// to.
/// </summary>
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

    /// <summary>
    /// Runs the work of one feature in a loop over all of them. If it fails, for example because the host has made a mistake in its data,
    /// the error is logged and the other features go on. In tests and simulated games the error is thrown.
    /// </summary>
    public static void Try(World world, string name, Action work)
    {
        try { work(); }
        catch (Exception e) when (!world.IsSimulated) { world.Log($"{name} is left out: {e}"); }
    }
}
