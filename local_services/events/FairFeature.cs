using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Two weeks of fair, then one of treasure: games get both configurations at their start, switched on or off.</summary>
sealed class FairFeature : Feature
{
    const int Cycle = 21, FairDays = 14, FirstLevelOfTreasure = 51;

    // The treasure's weeks turn with its periods: on Saturdays, by UTC.
    static readonly DateTimeOffset firstTreasureWeek = DateTimeOffset.UnixEpoch.AddDays(2);

    public override CalendarEvent[] Events =>
    [
        new("DecorationEvent", Fair) { News = new("Fixed/DecorationEvent/Name", world => (int)Activation(FairConfig(world))["activationMinimumLevel"]!) },
        new("EndlessTreasure", (_, now) => Treasure(now)) { News = new("Meta/Popup/EndlessTreasure/Title", _ => FirstLevelOfTreasure) },
    ];

    static JsonNode FairConfig(World world) => world.Content.Tree("data/DecorationEvent/Wemble/DecorationEventConfig");
    static JsonNode Activation(JsonNode fair) => fair["decorationEventActivationConfig"]!;

    static Occurrence Fair(World world, DateTimeOffset now) => world.Calendar.Every(now, Cycle, offset: 0, FairDays);

    static Occurrence Treasure(DateTimeOffset now)
    {
        int number = (now - firstTreasureWeek).Days / Cycle;
        var first = firstTreasureWeek.AddDays(number * Cycle);
        return new(number, first.AddDays(FairDays), first.AddDays(Cycle));
    }

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        var now = world.Now;
        var fortnight = Fair(world, now);
        var fair = FairConfig(world);
        var activation = Activation(fair);
        activation["isActive"] = fortnight.Runs(now);
        activation["eventDuration"] = Math.Min(FairDays, (int)Math.Ceiling((fortnight.End - now).TotalDays));
        activation["endTime"] = fortnight.End.ToUnixTimeSeconds();
        reply.Cohort["decoration-event-config-key"] = fair;

        var treasure = world.Content.Tree("data/EndlessTreasure/Wemble/EndlessTreasureModel");
        treasure["isActive"] = Treasure(now).Runs(now);
        reply.Cohort["endless"] = treasure;
    }
}
