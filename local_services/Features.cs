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
}
