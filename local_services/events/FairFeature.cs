namespace Wemble.LocalServices;

/// <summary>Two weeks of fair, then one of treasure: games get both configurations at their start, switched on or off.</summary>
sealed class FairFeature : Feature
{
    const int Cycle = 21, FairDays = 14;

    // The treasure's weeks turn with its periods: on Saturdays, by UTC.
    static readonly DateTimeOffset firstTreasureWeek = DateTimeOffset.UnixEpoch.AddDays(2);

    public override CalendarEvent[] Events =>
    [
        new("DecorationEvent", Fair) { TitleTerm = "Fixed/DecorationEvent/Name" },
        new("EndlessTreasure", (_, now) => Treasure(now)) { TitleTerm = "Meta/Popup/EndlessTreasure/Title" },
    ];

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
        var fair = world.Content.Tree("data/DecorationEvent/Wemble/DecorationEventConfig");
        var activation = fair["decorationEventActivationConfig"]!;
        activation["isActive"] = fortnight.Runs(now);
        activation["eventDuration"] = Math.Min(FairDays, (int)Math.Ceiling((fortnight.End - now).TotalDays));
        reply.Cohort["decoration-event-config-key"] = fair;

        var treasure = world.Content.Tree("data/EndlessTreasure/Wemble/EndlessTreasureModel");
        treasure["isActive"] = Treasure(now).Runs(now);
        reply.Cohort["endless"] = treasure;
    }
}
