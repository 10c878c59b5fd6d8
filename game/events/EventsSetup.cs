namespace Wemble.Events;

/// <summary>Adds all events to the run: their dialogs, their icons on the map, and what they do in levels.</summary>
static class EventsSetup
{
    public static void Register(Run run)
    {
        BeginnersLuckSetup.Register(run);
        DecorationEventSetup.Register(run);
        EndlessTreasureSetup.Register(run);
        EventCurrencySetup.Register(run);
        HotStreakSetup.Register(run);
        LuckyClawSetup.Register(run);
        LuckyWheelSetup.Register(run);
        SponsorsSetup.Register(run);
        SunflowerSetup.Register(run);
    }
}
