using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// The fair takes place for two weeks, then the treasure for one week, and so on. When a game starts, the server sends it the
/// configurations of both events. Each says whether its event is active.
/// </summary>
sealed class FairFeature : Feature
{
    const int CycleDays = 21, FairDays = 14, FirstLevelOfTreasure = 51;

    // The game itself begins a new period of the treasure on Saturdays at midnight UTC, so the server counts its weeks in the same way.
    static readonly DateTimeOffset firstTreasureCycle = DateTimeOffset.UnixEpoch.AddDays(2);

    public override CalendarEvent[] Events =>
    [
        new("DecorationEvent", Fair) { News = new("Fixed/DecorationEvent/Name",
            world => (int)Activation(FairConfig(world))["activationMinimumLevel"]!) },
        new("EndlessTreasure", (_, now) => Treasure(now)) { News = new("Meta/Popup/EndlessTreasure/Title", _ => FirstLevelOfTreasure) },
    ];

    static JsonNode FairConfig(World world) => world.Content.Tree("data/DecorationEvent/Wemble/DecorationEventConfig");
    static JsonNode Activation(JsonNode fair) => fair["decorationEventActivationConfig"]!;

    static Occurrence Fair(World world, DateTimeOffset now) => world.Calendar.Every(now, CycleDays, offset: 0, FairDays);

    static Occurrence Treasure(DateTimeOffset now)
    {
        int number = (now - firstTreasureCycle).Days / CycleDays;
        var cycleStart = firstTreasureCycle.AddDays(number * CycleDays);
        return new(number, cycleStart.AddDays(FairDays), cycleStart.AddDays(CycleDays));
    }

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        var now = world.Now;
        var fairDates = Fair(world, now);
        var fairConfig = FairConfig(world);
        var activation = Activation(fairConfig);
        activation["isActive"] = fairDates.Runs(now);
        int daysUntilEnd = (int)Math.Ceiling((fairDates.End - now).TotalDays);
        activation["eventDuration"] = Math.Min(FairDays, daysUntilEnd);  // the days that are left. Before the fair begins: all its days
        activation["endTime"] = fairDates.End.ToUnixTimeSeconds();
        reply.Cohort["decoration-event-config-key"] = fairConfig;  // the game's code calls the fair "decoration event"

        var treasure = world.Content.Tree("data/EndlessTreasure/Wemble/EndlessTreasureModel");
        var treasureDates = Treasure(now);
        treasure["isActive"] = treasureDates.Runs(now);
        reply.Cohort["endless"] = treasure;
    }
}
