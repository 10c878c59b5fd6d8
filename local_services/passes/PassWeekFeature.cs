using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// Two events that take place every week: a small pass ("Tea Week") from Saturday to Tuesday, and an offer from Wednesday to Friday, which
/// a peacock presents.
/// </summary>
sealed class PassWeekFeature : Feature
{
    const string MiniPass = "MiniSeasonPass", Offer = "ProgressiveOffer";

    /// <summary>How long before its start the offer is announced.</summary>
    static readonly TimeSpan announcementTime = TimeSpan.FromHours(6);

    public override CalendarEvent[] Events =>
    [
        new(MiniPass, (world, moment) =>
            world.Calendar.Weekly(moment, DayOfWeek.Saturday, days: 4) with { Payload = PayloadOf(world, MiniPass) })
            { News = NewsOf("Meta/MiniPass/Title", MiniPass) },
        new(Offer, OfferAt) { News = NewsOf("Meta/Offer/Peacock/Title", Offer) },
    ];

    static EventPeriod OfferAt(World world, DateTimeOffset moment)
    {
        var days = world.Calendar.Weekly(moment, DayOfWeek.Wednesday, days: 3);
        return days with { Payload = PayloadOf(world, Offer), Announced = days.Start - announcementTime, IsListedOnceAnnounced = true };
    }

    /// <summary>Neither event begins in an English game, so only the Persian news name them.</summary>
    static NewsEntry NewsOf(string title, string name) =>
        new(title, world => (int)ReadDefinition(world, name)["MinLevel"]!) { Language = "fa" };

    static Dictionary<string, string> PayloadOf(World world, string name) => new() { [name] = ReadDefinition(world, name).ToJsonString() };

    static JsonNode ReadDefinition(World world, string name) => world.Content.Tree($"data/LiveOps/{name}/Definition");
}
