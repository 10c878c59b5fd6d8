namespace Wemble.LocalServices;

/// <summary>Fills the groups of the Rocket Race with residents (computer players). They take all places that no player has.</summary>
static class RaceGroups
{
    /// <summary>The residents' rows in the group's ranking.</summary>
    public static IEnumerable<TournamentRecord> Records(World world, Db db, TournamentGroup group) =>
        SeatedResidents(world, db, group).Select(rival =>
    {
        var resident = rival.Resident;
        string metadata = Json.Write(new { un = resident.Name, av = resident.Avatar });
        return new TournamentRecord($"resident-{resident.Number}", resident.Name, rival.Score, 0, metadata, rival.Since);
    });

    /// <summary>
    /// Called when a player joins the group. Removes the resident with the lowest score. If several have it, the slowest one is removed.
    /// </summary>
    public static void MakeRoom(World world, Db db, TournamentGroup group)
    {
        var lowest = SeatedResidents(world, db, group)
            .OrderBy(rival => rival.Score).ThenBy(rival => rival.Resident.WinsPerDay).FirstOrDefault();
        if (lowest != null) db.Run($"insert into race_seats_given_up values ({group.Id}, {lowest.Resident.Number})");
    }

    /// <summary>Called when a player's place becomes free. The resident who was removed last comes back.</summary>
    public static void FillSeat(Db db, string group) =>
        db.Run($"delete from race_seats_given_up where rowid = (select max(rowid) from race_seats_given_up where tournament = {group})");

    /// <summary>The residents (computer players) who have a place in the group now, with their scores.</summary>
    static IEnumerable<RivalScore> SeatedResidents(World world, Db db, TournamentGroup group)
    {
        var race = Race.BeginningAt(world, group.Start);
        if (race == null) return [];

        // Residents who were removed because players have joined.
        var removed = db.All<int>($"select resident from race_seats_given_up where tournament = {group.Id}");

        // Each group gets its own number, made from the first 12 hexadecimal digits of a hash, and so its own selection of residents.
        long groupNumber = Convert.ToInt64(World.Hash(group.Id)[..12], 16);
        return race.Residents(groupNumber, group.Category, group.Seats).Where(rival => !removed.Contains(rival.Resident.Number));
    }
}
