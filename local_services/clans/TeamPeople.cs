namespace Wemble.LocalServices;

/// <summary>Names, faces, levels and help points.</summary>
sealed class TeamPeople(TeaHouse house)
{
    const int LongestName = 16, LongestAvatar = 32, OnlineMinutes = 5, SittingMinutes = 4;

    sealed record Profile(string Name, string Avatar, int Level, DateTimeOffset Seen);

    readonly Dictionary<long, Person> residentsNow = [];

    Db Db => house.Db;
    World World => house.World;

    public Resident ResidentOf(long id) => World.Residents.All[(int)(-1 - id)];

    public void See(long player) =>
        Db.Run($"insert into clan_profiles (player, seen) values ({player}, {house.Now}) on conflict do update set seen = excluded.seen");

    public long Known(string key)
    {
        long? id = Person.FromKey(key);
        if (id == null || !Exists(id.Value)) throw TeaHouse.No(404, "NoSuchPlayer");
        return id.Value;
    }

    bool Exists(long id) => Person.IsResident(id) ? id >= -Residents.Count : Db.Any($"select 1 from clan_profiles where player = {id}");

    public int Level(long id) =>
        Person.IsResident(id)
        ? World.Residents.Level(ResidentOf(id), house.Now) : Db.One<int>($"select level from clan_profiles where player = {id}");

    /// <summary>For replies. Who has deleted their account has no name.</summary>
    public Person Of(long id)
    {
        if (Person.IsResident(id))
        {
            if (!residentsNow.TryGetValue(id, out var resident))
            {
                resident = OfResident(id);
                residentsNow[id] = resident;
            }
            return resident;
        }
        var profile = Db.One<Profile>($"select name, avatar, level, seen from clan_profiles where player = {id}")
            ?? new("", "", 0, default);
        return new(id, profile.Name, profile.Avatar, profile.Level, Points(id),
            house.Now - profile.Seen < TimeSpan.FromMinutes(OnlineMinutes));
    }

    /// <summary>What residents give each other is not counted one by one: their points grow with the days.</summary>
    Person OfResident(long id)
    {
        var resident = ResidentOf(id);
        var now = house.Now;
        int days = Math.Max(0, (now - World.Began).Days);
        int points = (int)(World.Chance(id) * 200 + days * resident.Pace / 8) + Points(id);
        bool isSitting = World.Residents.Wins(resident, now.AddMinutes(-SittingMinutes), now.AddMinutes(SittingMinutes)).Any();
        return new(id, resident.Name, resident.Avatar, Level(id), points, isSitting);
    }

    public int Points(long id) => Db.One<int>($"select points from clan_help where person = {id}");
    public void AddPoint(long id) => Db.Run($"insert into clan_help values ({id}, 1) on conflict do update set points = points + 1");

    public object Record(long id) => Record(Of(id));
    public object OwnRecord(long me) => Record(Of(me), (int)house.Lives.WaitLeft(me).TotalSeconds);
    public static object Record(Person one) => Record(one, wait: 0);

    static object Record(Person one, int wait) => new
    {
        id = Person.Key(one.Id), profile_name = one.Name, score = one.Level, level = one.Level, avatar = one.Avatar,
            help_points = one.HelpPoints, is_online = one.IsOnline,
        heart_request_wait = wait,
    };

    /// <summary>Never refused: the game can't open its teams without it.</summary>
    public object Update(long me, string? name, string? avatar)
    {
        if (name != null) name = TeamWords.Cut(name, LongestName);
        if (avatar != null) avatar = TeamWords.Cut(avatar, LongestAvatar);
        Db.Run($"update clan_profiles set name = coalesce({name}, name), avatar = coalesce({avatar}, avatar) where player = {me}");
        return Record(me);
    }

    /// <summary>The game's word: bounded, not proved. Who has won the last level stands one beyond it.</summary>
    public object SetLevel(long me, int level)
    {
        Db.Run($"update clan_profiles set level = {Math.Clamp(level, 1, World.Content.LastLevel + 1)} where player = {me}");
        return Record(me);
    }

    /// <summary>The account goes, and all that it said.</summary>
    public void Forget(long me)
    {
        var team = house.Teams.Of(me);
        if (team != null) house.Joining.Leave(team, me);
        Db.Run($"delete from team_chat where person = {me}");
        Db.Run($"delete from clan_help where person = {me}");
        World.TopLists = null;
    }
}
