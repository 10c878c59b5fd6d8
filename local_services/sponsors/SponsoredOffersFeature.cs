namespace Wemble.LocalServices;

/// <summary>Two of the town's shops advertise each week, one on the map and one in the inbox. Their texts travel as terms.</summary>
sealed class SponsoredOffersFeature : Feature
{
    const string OnMap = "TavrinNativeAd_LiveOps", InInbox = "InboxNativeAdv_LiveOps", PagePath = "/pages/shop/";

    sealed record Config(string[] Shops, string AnalyticToken, Gift OnMap, Gift InInbox);
    sealed record Gift(int RewardType, int RewardAmount, int MinLevel);

    static Config ConfigOf(World world) => world.Content.Read<Config>("data/Server/SponsoredOffers");

    public override CalendarEvent[] Events =>
    [
        // The map's offer has no level of its own to tell the game.
        new(OnMap, (world, moment) => Week(world, moment, OnMap, ahead: 0, ForMap)) { IsFor = (world, me) => LevelOf(world, me) >= ConfigOf(world).OnMap.MinLevel },
        new(InInbox, (world, moment) => Week(world, moment, InInbox, ahead: 3, ForInbox)),
    ];

    static int LevelOf(World world, Player me) => world.Do(db => db.One<int>($"select level from statistics where player = {me.Id}"));

    static Occurrence Week(World world, DateTimeOffset moment, string key, int ahead, Func<Config, string, object> payload)
    {
        var (week, config) = (world.Calendar.Weekly(moment, DayOfWeek.Saturday, days: 7), ConfigOf(world));
        return week with { Payload = new() { [key] = Json.Write(payload(config, config.Shops[(week.Id + ahead) % config.Shops.Length])) } };
    }

    static object ForMap(Config config, string shop) => new
    {
        Title = $"Film/{shop}/Shop", Description = $"Film/{shop}/Slogan", ADButtonTitle = "Film/Sponsor/Visit", LinkUri = PagePath + shop,
        config.AnalyticToken, config.OnMap.RewardType, config.OnMap.RewardAmount,
        IconUri = Picture("map-sponsor"), ImageUri = Picture($"sponsor-{shop}"), RewardIconUri = Picture("sponsor-coin"),
    };

    static object ForInbox(Config config, string shop) => new
    {
        Title = $"Film/{shop}/Shop", Description = $"Film/{shop}/Slogan", LinkUrl = PagePath + shop, BackgroundUri = Picture($"sponsor-row-{shop}"),
        config.InInbox.RewardType, config.InInbox.RewardAmount, config.InInbox.MinLevel,
    };

    static string Picture(string name) => $"/pictures/{name.ToLowerInvariant()}.png";

    public override void Map(Routes routes)
    {
        routes.Pages.MapGet("/pictures/{name}", (World world, string name) =>
            Directory.EnumerateFiles(Path.Combine(world.Content.Folder, "served")).FirstOrDefault(file => Path.GetFileName(file) == name) is { } file
                ? new Reply(200, File.ReadAllBytes(file), "image/png")
                : Reply.OfText("", "text/plain", 404));
        routes.Pages.MapGet(PagePath + "{shop}", (World world, Request request, string shop) =>
            ConfigOf(world).Shops.Contains(shop) ? ShopPage(new(world, request), shop) : Reply.OfText("", "text/plain", 404));
    }

    static Reply ShopPage(Page page, string shop) => page.Show(page.Term($"Film/{shop}/Shop"), Html.Of($"""
        <img src="{Picture($"sponsor-{shop}")}" alt="" style="width:100%">
        <p>{page.Term($"Film/{shop}/Slogan")}</p>
        <p class="inset">{page.Term("Film/Sponsor/Page")}</p>
        """));
}
