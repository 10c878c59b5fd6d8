namespace Wemble.LocalServices;

/// <summary>
/// Each week two shops of the town advertise: one on the map and one in the inbox. A player who visits the shop's page gets a reward. The
/// game gets the keys of the texts, and shows them in the player's language.
/// </summary>
sealed class SponsoredOffersFeature : Feature
{
    const string MapEvent = "TavrinNativeAd_LiveOps", InboxEvent = "InboxNativeAdv_LiveOps", PagePath = "/pages/shop/";

    sealed record Config(string[] Shops, string AnalyticToken, Gift OnMap, Gift InInbox);
    sealed record Gift(int RewardType, int RewardAmount, int MinLevel);

    static Config ConfigOf(World world) => world.Content.Read<Config>("data/Server/SponsoredOffers");

    public override CalendarEvent[] Events =>
    [
        // The game's offer on the map has no minimum level, so the server checks the player's level.
        new(MapEvent, (world, moment) => ThisWeek(world, moment, MapEvent, shopOffset: 0, PayloadForMap))
        {
            IsFor = (world, player) => LevelOf(world, player) >= ConfigOf(world).OnMap.MinLevel,
        },
        new(InboxEvent, (world, moment) => ThisWeek(world, moment, InboxEvent, shopOffset: 3, PayloadForInbox)),
    ];

    static int LevelOf(World world, Player player) =>
        world.InTransaction(db => db.One<int>($"select level from statistics where player = {player.Id}"));

    /// <param name="shopOffset">The two adverts have different offsets, so that two different shops advertise.</param>
    static EventPeriod ThisWeek(World world, DateTimeOffset moment, string key, int shopOffset, Func<Config, string, object> makePayload)
    {
        var week = world.Calendar.Weekly(moment, DayOfWeek.Saturday, days: 7);
        var config = ConfigOf(world);
        string shop = config.Shops[(week.Id + shopOffset) % config.Shops.Length];
        return week with { Payload = new() { [key] = Json.Write(makePayload(config, shop)) } };
    }

    static object PayloadForMap(Config config, string shop) => new
    {
        Title = $"Film/{shop}/Shop", Description = $"Film/{shop}/Slogan", ADButtonTitle = "Film/Sponsor/Visit", LinkUri = PagePath + shop,
        config.AnalyticToken, config.OnMap.RewardType, config.OnMap.RewardAmount,
        IconUri = Picture("map-sponsor"), ImageUri = Picture($"sponsor-{shop}"), RewardIconUri = Picture("sponsor-coin"),
    };

    static object PayloadForInbox(Config config, string shop) => new
    {
        Title = $"Film/{shop}/Shop", Description = $"Film/{shop}/Slogan", LinkUrl = PagePath + shop,
        BackgroundUri = Picture($"sponsor-row-{shop}"),
        config.InInbox.RewardType, config.InInbox.RewardAmount, config.InInbox.MinLevel,
    };

    static string Picture(string name) => $"/pictures/{name.ToLowerInvariant()}.png";

    public override void Map(Routes routes)
    {
        routes.Pages.MapGet("/pictures/{name}", SendPicture);
        routes.Pages.MapGet(PagePath + "{shop}", (World world, Request request, string shop) =>
            ConfigOf(world).Shops.Contains(shop) ? ShopPage(new(world, request), shop) : Reply.OfText("", "text/plain", 404));
    }

    /// <summary>Only names of existing files are accepted, so a request can't name a file in another folder.</summary>
    static Reply SendPicture(World world, string name)
    {
        var files = Directory.EnumerateFiles(Path.Combine(world.Content.Folder, "served"));
        string? file = files.FirstOrDefault(file => Path.GetFileName(file) == name);
        return file == null ? Reply.OfText("", "text/plain", 404) : new(200, File.ReadAllBytes(file), "image/png");
    }

    static Reply ShopPage(Page page, string shop) => page.Show(page.Term($"Film/{shop}/Shop"), Html.Of($"""
        <img src="{Picture($"sponsor-{shop}")}" alt="" style="width:100%">
        <p>{page.Term($"Film/{shop}/Slogan")}</p>
        <p class="inset">{page.Term("Film/Sponsor/Page")}</p>
        """));
}
