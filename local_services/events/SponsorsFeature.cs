namespace Wemble.LocalServices;

/// <summary>
/// Adverts of the town's shops: a letter each weekend, the bakery's billboard every second week, and a festive splash every third week.
/// </summary>
sealed class SponsorsFeature : Feature
{
    const string BakeryPath = "/pages/bakery";
    const string Letter = "DynamicLetter", Billboard = "BillBoard_LiveOps", Splash = "Splash_LiveOps";  // names of events
    const int CoinRewardType = 10;

    public override CalendarEvent[] Events =>
    [
        new(Letter, (world, now) => WithLetter(world.Calendar.Weekly(now, DayOfWeek.Saturday, days: 2))),
        new(Billboard, (world, now) =>
            WithPayload(world.Calendar.Every(now, cycleDays: 14, offset: 7, days: 7), Billboard,
                new { AdjustAnalyticKey = "bilbrd", LinkUrl = BakeryPath })),
        new(Splash, (world, now) =>
            WithPayload(world.Calendar.Every(now, cycleDays: 21, offset: 0, days: 7), Splash,
                new { AdjustAnalyticKey = "splash", LinkUrl = "" })),
    ];

    static EventPeriod WithLetter(EventPeriod weekend)
    {
        string sender = (weekend.Id % 3) switch { 0 => "Bakery", 1 => "Tea", _ => "Tiles" };

        // TranslatableKey marks the key, so that the game shows its text in the player's language.
        string textKey = Residents.TranslatableKey($"Meta/Popup/Letter/{sender}");
        return WithPayload(weekend, Letter, new
        {
            EventId = weekend.Id, MinimumRequiredLevel = 16, Title = $"{textKey}/Title", TextContent = $"{textKey}/Text",
            RewardType = CoinRewardType, CoinAmount = 100, AdjustToken = "letter", WebPageLink = "",
        });
    }

    static EventPeriod WithPayload(EventPeriod period, string eventName, object payload) =>
        period with { Payload = new() { [eventName] = Json.Write(payload) } };

    public override void Map(Routes routes) => routes.Pages.MapGet(BakeryPath, (World world, Request request) =>
    {
        var page = new Page(world, request);
        return page.Show(page.Term("BakeryPage/Title"), Html.Of($"""
            <p>{page.Term("BakeryPage/Text")}</p>
            <p class="inset">{page.Term("BakeryPage/Hours")}</p>
            """));
    });
}
