namespace Wemble.LocalServices;

/// <summary>Tells the game which occurrence of an event runs.</summary>
sealed class CalendarFeature : Feature
{
    public static IEnumerable<CalendarEvent> AllEvents => Features.All.SelectMany(feature => feature.Events);

    public override void Map(Routes routes) => routes.Players.MapGet("event/", (World world, Player me, string event_name) =>
    {
        var now = world.Now;
        object[] results =
        [
            .. from known in AllEvents
               where known.Name == event_name && known.IsFor?.Invoke(world, me) != false
               let occurrence = known.At(world, now)
               where occurrence != null && (occurrence.Announced ?? occurrence.Start) <= now && now < occurrence.End
               select Describe(event_name, occurrence, now),
        ];
        return new { links = new { next = (string?)null, previous = (string?)null }, count = results.Length, total_pages = 1, results };
    });

    static object Describe(string name, Occurrence it, DateTimeOffset now) => new
    {
        id = it.Id,
        event_definition = new
        {
            id = it.Id,
            play_time_duration = it.PlaySeconds ?? (int)(it.End - it.Start).TotalSeconds,
            config = new[]
            {
                new
                {
                    id = it.Id, cohort = Array.Empty<object>(), tag = Array.Empty<object>(), update_date = it.Start, key = name, value = it.Payload,
                    min_bundle_version = 0, max_bundle_version = int.MaxValue,
                },
            },
        },
        state_display = it.Runs(now) || it.IsListedOnceAnnounced ? "Active" : "Announced",
        update_date = it.Announced ?? it.Start,
        state = it.Runs(now) ? 2 : 1,
        pre_active_time = it.Announced ?? it.Start,
        start_time = it.Start,
        start_join_time = it.Start,
        end_join_time = it.JoinEnd ?? it.End,
        end_time = it.KeptUntil ?? it.End,
    };
}
