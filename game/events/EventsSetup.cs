namespace Wemble.Events;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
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
