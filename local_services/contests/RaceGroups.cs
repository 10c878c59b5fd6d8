namespace Wemble.LocalServices;

/// <summary>A group of the Rocket Race is full from its first moment: residents sit on all seats that no player has taken.</summary>
static class RaceGroups
{
    public static IEnumerable<TournamentRecord> Records(World world, Db db, TournamentGroup group) => Seated(world, db, group).Select(rival =>
        new TournamentRecord($"resident-{rival.Who.Number}", rival.Who.Name, rival.Score, 0, Json.Write(new { un = rival.Who.Name, av = rival.Who.Avatar }), rival.Since));

    /// <summary>A player has joined: the lowest of them gets up.</summary>
    public static void MakeRoom(World world, Db db, TournamentGroup group)
    {
        if (Seated(world, db, group).OrderBy(rival => rival.Score).ThenBy(rival => rival.Who.Pace).FirstOrDefault() is { } lowest)
            db.Run($"insert into race_seats_given_up values ({group.Id}, {lowest.Who.Number})");
    }

    /// <summary>A player's seat is free again: the last who got up sits down.</summary>
    public static void FillSeat(Db db, string group) =>
        db.Run($"delete from race_seats_given_up where rowid = (select max(rowid) from race_seats_given_up where tournament = {group})");

    static IEnumerable<RivalScore> Seated(World world, Db db, TournamentGroup group)
    {
        if (Race.BeginningAt(world, group.Start) is not { } race) return [];
        var gone = db.All<int>($"select resident from race_seats_given_up where tournament = {group.Id}");
        return race.Residents(Convert.ToInt64(World.Hash(group.Id)[..12], 16), group.Category, group.Seats).Where(rival => !gone.Contains(rival.Who.Number));
    }
}
