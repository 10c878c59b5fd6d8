namespace Wemble.LocalServices;

/// <summary>Tells the game whether an event is running, and its dates.</summary>
sealed class CalendarFeature : Feature
{
    public static IEnumerable<CalendarEvent> AllEvents => Features.All.SelectMany(feature => feature.Events);

    public override void Map(Routes routes) => routes.Players.MapGet("event/", (World world, Player player, string event_name) =>
    {
        var now = world.Now;
        object[] results =
        [
            .. from calendarEvent in AllEvents
               where calendarEvent.Name == event_name && calendarEvent.IsFor?.Invoke(world, player) != false
               let period = calendarEvent.At(world, now)
               where period != null && (period.Announced ?? period.Start) <= now && now < period.End
               select Describe(event_name, period, now),
        ];
        return new { links = new { next = (string?)null, previous = (string?)null }, count = results.Length, total_pages = 1, results };
    });

    static object Describe(string name, EventPeriod period, DateTimeOffset now) => new
    {
        id = period.Id,
        event_definition = new
        {
            id = period.Id,
            play_time_duration = period.PlaySeconds ?? (int)(period.End - period.Start).TotalSeconds,
            config = new[]
            {
                new
                {
                    id = period.Id, cohort = Array.Empty<object>(), tag = Array.Empty<object>(), update_date = period.Start,
                    key = name, value = period.Payload, min_bundle_version = 0, max_bundle_version = int.MaxValue,
                },
            },
        },
        // Some events are "Active" as soon as they are announced, so that the game shows the time until their start.
        state_display = period.Runs(now) || period.IsListedOnceAnnounced ? "Active" : "Announced",
        update_date = period.Announced ?? period.Start,
        state = period.Runs(now) ? 2 : 1,  // the game doesn't read this
        pre_active_time = period.Announced ?? period.Start,
        start_time = period.Start,
        start_join_time = period.Start,
        end_join_time = period.JoinEnd ?? period.End,
        end_time = period.KeptUntil ?? period.End,
    };
}
