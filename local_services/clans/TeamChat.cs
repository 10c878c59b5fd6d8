namespace Wemble.LocalServices;

/// <summary>SAVE: stored as numbers; they travel by their names.</summary>
enum ChatKind { Conversation, Join, Leave, Kick, LifeRequest, JoinRequest }

/// <summary>What is said in a team, for its members alone.</summary>
sealed class TeamChat(TeaHouse house)
{
    const int Kept = 100, Longest = 200, MostInARush = 5, RushSeconds = 10, ReportsToRemove = 3;

    sealed record Entry(long Id, DateTimeOffset At, ChatKind Kind, long Person, string Text);

    Db Db => house.Db;

    public long Add(long team, ChatKind kind, long person, string text = "") =>
        Db.Insert($"insert into team_chat (team, at, kind, person, text) values ({team}, {house.Now}, {kind}, {person}, {text})");

    /// <summary>
    /// Newest first, by the clock: what residents said before a player came in is written down when they do. Open requests are never pushed
    /// out by talk.
    /// </summary>
    public object SeenBy(long me)
    {
        long team = house.Teams.Of(me)?.Id ?? 0;
        Db.Run($"delete from team_chat where id in (select id from team_chat where team = {team} and kind < {ChatKind.LifeRequest} order by at desc, id desc limit -1 offset {Kept})");
        var entries = Db.All<Entry>($"""
            select id, at, kind, person, text from team_chat where team = {team} and id not in (select message from team_reports where player = {me})
            order by kind >= {ChatKind.LifeRequest} desc, at desc, id desc
            """);
        var shown = entries.Where(entry => entry.Kind != ChatKind.LifeRequest || house.Lives.IsShownTo(me, entry.Id)).Take(Kept);
        return new { chats = shown.OrderByDescending(entry => entry.At).ThenByDescending(entry => entry.Id).Select(Record).ToList() };
    }

    object Record(Entry entry)
    {
        var who = house.People.Of(entry.Person);
        var donors = entry.Kind == ChatKind.LifeRequest ? house.Lives.Donors(entry.Id).ConvertAll(Person.Key) : [];
        var owner = new
        {
            id = Person.Key(who.Id), profile_name = who.Name, full_name = who.Name, avatar = who.Avatar, is_online = who.IsOnline,
                level = who.Level,
            help_points = who.HelpPoints, donation_count = donors.Count, donors,
        };
        var at = TimeZoneInfo.ConvertTime(entry.At, house.World.Clock.LocalTimeZone);
        return new { _id = $"{entry.Id}", owner, created_time = $"{at.Hour:00}:{at.Minute:00}", type = $"{entry.Kind}",
            message = entry.Text };
    }

    public object Write(long me, string message)
    {
        var team = house.Teams.Own(me);
        string text = TeamWords.Within(message, Longest);
        if (text == "") throw TeaHouse.No(400, "EmptyMessage");
        if (SaidLately(me) >= MostInARush) throw TeaHouse.No(429, "TooFast");
        Add(team.Id, ChatKind.Conversation, me, text);
        house.Residents.Nod(team);
        return SeenBy(me);
    }

    int SaidLately(long me) =>
        Db.One<int>($"select count(*) from team_chat where person = {me} and kind = {ChatKind.Conversation} and at > {house.Now.AddSeconds(-RushSeconds)} and at <= {house.Now}");

    public object Report(long me, string message)
    {
        var team = house.Teams.Own(me);
        if (!long.TryParse(message, out long id)) throw Refusal.NotFound;
        bool isAnothersWord =
            Db.Any($"select 1 from team_chat where id = {id} and team = {team.Id} and kind = {ChatKind.Conversation} and person <> {me}");
        if (!isAnothersWord) throw Refusal.NotFound;

        Db.Run($"insert or ignore into team_reports values ({id}, {me})");
        int reports = Db.One<int>($"select count(*) from team_reports where message = {id}");
        if (reports >= ReportsToRemove) Db.Run($"delete from team_chat where id = {id}");
        return SeenBy(me);
    }
}
