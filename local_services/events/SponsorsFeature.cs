namespace Wemble.LocalServices;

/// <summary>The town's shops make themselves known: a letter each weekend, the baker's billboard every other week, a festive splash every third.</summary>
sealed class SponsorsFeature : Feature
{
    const string BakeryPath = "/pages/bakery", Letter = "DynamicLetter", Billboard = "BillBoard_LiveOps", Splash = "Splash_LiveOps";
    const int Coins = 10;

    public override CalendarEvent[] Events =>
    [
        new(Letter, (world, now) => Written(world.Calendar.Weekly(now, DayOfWeek.Saturday, days: 2))),
        new(Billboard, (world, now) => With(world.Calendar.Every(now, period: 14, offset: 7, days: 7), Billboard, new { AdjustAnalyticKey = "bilbrd", LinkUrl = BakeryPath })),
        new(Splash, (world, now) => With(world.Calendar.Every(now, period: 21, offset: 0, days: 7), Splash, new { AdjustAnalyticKey = "splash", LinkUrl = "" })),
    ];

    static Occurrence Written(Occurrence weekend)
    {
        string terms = Residents.Says($"Meta/Popup/Letter/{(weekend.Id % 3) switch { 0 => "Bakery", 1 => "Tea", _ => "Tiles" }}");
        return With(weekend, Letter, new
        {
            EventId = weekend.Id, MinimumRequiredLevel = 16, Title = $"{terms}/Title", TextContent = $"{terms}/Text",
            RewardType = Coins, CoinAmount = 100, AdjustToken = "letter", WebPageLink = "",
        });
    }

    static Occurrence With(Occurrence occurrence, string key, object payload) =>
        occurrence with { Payload = new() { [key] = Json.Write(payload) } };

    public override void Map(Routes routes) => routes.Pages.MapGet(BakeryPath, (World world, Request request) =>
    {
        var page = new Page(world, request);
        return page.Show(page.Term("BakeryPage/Title"), Html.Of($"""
            <p>{page.Term("BakeryPage/Text")}</p>
            <p class="inset">{page.Term("BakeryPage/Hours")}</p>
            """));
    });
}
