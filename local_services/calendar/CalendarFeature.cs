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
               let occurrence = calendarEvent.At(world, now)
               where occurrence != null && (occurrence.Announced ?? occurrence.Start) <= now && now < occurrence.End
               select Describe(event_name, occurrence, now),
        ];
        return new { links = new { next = (string?)null, previous = (string?)null }, count = results.Length, total_pages = 1, results };
    });

    static object Describe(string name, Occurrence occurrence, DateTimeOffset now) => new
    {
        id = occurrence.Id,
        event_definition = new
        {
            id = occurrence.Id,
            play_time_duration = occurrence.PlaySeconds ?? (int)(occurrence.End - occurrence.Start).TotalSeconds,
            config = new[]
            {
                new
                {
                    id = occurrence.Id, cohort = Array.Empty<object>(), tag = Array.Empty<object>(), update_date = occurrence.Start,
                    key = name, value = occurrence.Payload, min_bundle_version = 0, max_bundle_version = int.MaxValue,
                },
            },
        },
        state_display = occurrence.Runs(now) || occurrence.IsListedOnceAnnounced ? "Active" : "Announced",
        update_date = occurrence.Announced ?? occurrence.Start,
        state = occurrence.Runs(now) ? 2 : 1,
        pre_active_time = occurrence.Announced ?? occurrence.Start,
        start_time = occurrence.Start,
        start_join_time = occurrence.Start,
        end_join_time = occurrence.JoinEnd ?? occurrence.End,
        end_time = occurrence.KeptUntil ?? occurrence.End,
    };
}
