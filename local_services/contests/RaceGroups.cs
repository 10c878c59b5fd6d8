namespace Wemble.LocalServices;

/// <summary>
/// Fills the groups of the Rocket Race with residents (computer players). They take all seats that no player has. The table
/// race_seats_given_up lists the residents whose seats were given to players.
/// </summary>
static class RaceGroups
{
    /// <summary>The residents' rows in the group's ranking.</summary>
    public static IEnumerable<TournamentRecord> ResidentRecords(World world, Db db, TournamentGroup group) =>
        SeatedResidents(world, db, group).Select(standing =>
        {
            var resident = standing.Resident;
            string metadata = Json.Write(new { un = resident.Name, av = resident.Avatar });
            string owner = $"resident-{resident.Number}";
            return new TournamentRecord(owner, resident.Name, standing.Score, Writes: 0, metadata, standing.ScoredAt);
        });

    /// <summary>
    /// Called when a player joins the group. Removes the resident with the lowest score. If several have it, the slowest one is removed.
    /// </summary>
    public static void MakeRoom(World world, Db db, TournamentGroup group)
    {
        var lowest = SeatedResidents(world, db, group)
            .OrderBy(standing => standing.Score).ThenBy(standing => standing.Resident.WinsPerDay).FirstOrDefault();
        if (lowest != null) db.Run($"insert into race_seats_given_up values ({group.Id}, {lowest.Resident.Number})");
    }

    /// <summary>Called when a player's seat becomes free. The resident who was removed last comes back.</summary>
    public static void FillSeat(Db db, string group) =>
        db.Run($"delete from race_seats_given_up where rowid = (select max(rowid) from race_seats_given_up where tournament = {group})");

    /// <summary>The residents (computer players) who have a seat in the group now, with their scores.</summary>
    static IEnumerable<ResidentStanding> SeatedResidents(World world, Db db, TournamentGroup group)
    {
        var race = Race.BeginningAt(world, group.Start);
        if (race == null) return [];

        // Each group gets its own number, made from the first 12 hexadecimal digits of a hash, and so its own selection of residents.
        long groupNumber = Convert.ToInt64(World.Hash(group.Id)[..12], 16);

        // Choose a resident for each seat, then leave out those whose seats were given to players.
        var removed = db.All<int>($"select resident from race_seats_given_up where tournament = {group.Id}");
        return race.Residents(groupNumber, league: group.Category, count: group.Seats)
            .Where(standing => !removed.Contains(standing.Resident.Number));
    }
}
