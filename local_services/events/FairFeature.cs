using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// Two events that take turns: the fair for two weeks, then the endless treasure for one. When a game starts, the server sends it the
/// configurations of both. Each says whether its event is active. The game's code calls the fair "decoration event".
/// </summary>
sealed class FairFeature : Feature
{
    const int CycleDays = 21, FairDays = 14, FirstLevelOfTreasure = 51;

    // The game itself begins a new period of the treasure on Saturdays at midnight UTC, so the server counts its weeks in the same way.
    static readonly DateTimeOffset firstTreasureCycle = DateTimeOffset.UnixEpoch.AddDays(2);  // a Saturday

    public override CalendarEvent[] Events =>
    [
        new("DecorationEvent", FairDates)
        {
            News = new("Fixed/DecorationEvent/Name", world => (int)Activation(ReadFairConfig(world))["activationMinimumLevel"]!),
        },
        new("EndlessTreasure", (_, now) => TreasureDates(now))
        {
            News = new("Meta/Popup/EndlessTreasure/Title", _ => FirstLevelOfTreasure),
        },
    ];

    static JsonNode ReadFairConfig(World world) => world.Content.Tree("data/DecorationEvent/Wemble/DecorationEventConfig");
    static JsonNode Activation(JsonNode fair) => fair["decorationEventActivationConfig"]!;

    static EventPeriod FairDates(World world, DateTimeOffset now) => world.Calendar.Every(now, CycleDays, offset: 0, FairDays);

    static EventPeriod TreasureDates(DateTimeOffset now)
    {
        int number = (now - firstTreasureCycle).Days / CycleDays;
        var cycleStart = firstTreasureCycle.AddDays(number * CycleDays);
        return new(number, Start: cycleStart.AddDays(FairDays), End: cycleStart.AddDays(CycleDays));
    }

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        var now = world.Now;
        reply.Cohort["decoration-event-config-key"] = FairConfigAt(world, now);
        reply.Cohort["endless"] = TreasureConfigAt(world, now);
    }

    static JsonNode FairConfigAt(World world, DateTimeOffset now)
    {
        var dates = FairDates(world, now);
        int daysUntilEnd = (int)Math.Ceiling((dates.End - now).TotalDays);
        int daysLeft = Math.Min(FairDays, daysUntilEnd);  // before the fair begins, its end is more than FairDays away

        var config = ReadFairConfig(world);
        var activation = Activation(config);
        activation["isActive"] = dates.Runs(now);
        activation["eventDuration"] = daysLeft;  // how long the fair lasts for a player who begins it now
        activation["endTime"] = dates.End.ToUnixTimeSeconds();
        return config;
    }

    static JsonNode TreasureConfigAt(World world, DateTimeOffset now)
    {
        var config = world.Content.Tree("data/EndlessTreasure/Wemble/EndlessTreasureModel");
        config["isActive"] = TreasureDates(now).Runs(now);
        return config;
    }
}
