namespace Wemble.LocalServices;

/// <summary>Tells games of the Rocket Race that runs or comes next, twice with the same times: as a section of their configuration, and as an event.</summary>
sealed class RaceFeature : Feature
{
    public override Migration[] Migrations =>
    [
        new("race/1", "create table race_seats_given_up (tournament text not null references tournaments on delete cascade, resident integer not null, primary key (tournament, resident))"),
        // Groups took scores for as long as their tables were kept: four weeks, in which ranks still changed.
        new("race/2", "update tournaments set seconds = seconds - 28 * 86400 + 300 where seconds > 28 * 86400"),
    ];

    public override CalendarEvent[] Events =>
        [new("RocketTournament", (world, moment) => Race.RunningOrNext(world, moment).When) { News = new("Notification/RocketTournament/Title1", Race.FirstLevel) }];

    public override void AddToStartUp(World world, StartUpSections reply) => reply.Cohort["rt_config"] = Race.RunningOrNext(world, world.Now).Config();
}
