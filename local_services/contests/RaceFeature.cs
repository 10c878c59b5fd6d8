namespace Wemble.LocalServices;

/// <summary>
/// Announces the current or next Rocket Race to the games: in their configuration, and as a calendar event. Both have the same times.
/// </summary>
sealed class RaceFeature : Feature
{
    public override Migration[] Migrations =>
    [
        new("race/1",
            "create table race_seats_given_up (tournament text not null references tournaments on delete cascade, resident integer not null, primary key (tournament, resident))"),
        // Earlier groups accepted scores for the four weeks in which their ranking was kept, so ranks still changed after the race. Shorten
        // that to five minutes.
        new("race/2", "update tournaments set seconds = seconds - 28 * 86400 + 300 where seconds > 28 * 86400"),
    ];

    public override CalendarEvent[] Events =>
    [
        new("RocketTournament", (world, moment) => Race.RunningOrNext(world, moment).Dates)
        {
            News = new("Notification/RocketTournament/Title1", Race.FirstLevel),
        },
    ];

    public override void AddToStartUp(World world, StartUpSections reply) =>
        reply.Cohort["rt_config"] = Race.RunningOrNext(world, world.Now).Config();
}
