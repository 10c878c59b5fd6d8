namespace Wemble.LocalServices;

/// <summary>The profiles of players and residents (computer players): names, avatars, levels and help points.</summary>
sealed class TeamPeople(TeamContext context)
{
    const int MaxNameLength = 16, MaxAvatarLength = 32;

    // Players count as online for some minutes after a request, residents for some minutes before and after they win a level.
    const int PlayerOnlineMinutes = 5, ResidentOnlineMinutes = 4;

    sealed record Profile(string Name, string Avatar, int Level, DateTimeOffset Seen);

    readonly Dictionary<long, Person> residentCache = [];

    Db Db => context.Db;
    World World => context.World;

    /// <summary>Residents have the ids -1, -2 and so on, see <see cref="Person.IdOf"/>.</summary>
    public Resident ResidentOf(long id) => World.Residents.All[(int)(-1 - id)];

    /// <summary>Remembers that the player has sent a request now. Adds a profile for a new player.</summary>
    public void NoteOnline(long player) =>
        Db.Run($"insert into clan_profiles (player, seen) values ({player}, {context.Now}) on conflict do update set seen = excluded.seen");

    /// <summary>Reads an id that a game has sent, and refuses the request if nobody has it.</summary>
    public long RequireId(string key)
    {
        long? id = Person.FromKey(key);
        if (id == null || !Exists(id.Value)) throw TeamContext.NewRefusal(404, "NoSuchPlayer");
        return id.Value;
    }

    bool Exists(long id) => Person.IsResident(id) ? id >= -Residents.Count : Db.Any($"select 1 from clan_profiles where player = {id}");

    public int Level(long id) =>
        Person.IsResident(id)
            ? World.Residents.Level(ResidentOf(id), context.Now)
            : Db.One<int>($"select level from clan_profiles where player = {id}");

    /// <summary>Returns the profile of a player or of a resident (computer player).</summary>
    public Person Of(long id)
    {
        if (Person.IsResident(id))
        {
            if (residentCache.TryGetValue(id, out var knownResident)) return knownResident;
            var resident = MakeResident(id);
            residentCache[id] = resident;
            return resident;
        }

        var profile = Db.One<Profile>($"select name, avatar, level, seen from clan_profiles where player = {id}");
        profile ??= new(Name: "", Avatar: "", Level: 0, Seen: default);  // the player has deleted the account
        var timeSinceLastRequest = context.Now - profile.Seen;
        bool isOnline = timeSinceLastRequest < TimeSpan.FromMinutes(PlayerOnlineMinutes);
        return new(id, profile.Name, profile.Avatar, profile.Level, StoredHelpPoints(id), isOnline);
    }

    /// <summary>Describes a resident (a computer player).</summary>
    Person MakeResident(long id)
    {
        var resident = ResidentOf(id);
        var now = context.Now;

        // A help point stands for a life that the resident has given. Lives given to players are stored. Lives given to other residents are
        // invented here.
        int daysSinceStart = Math.Max(0, (now - World.Began).Days);
        double inventedAtStart = World.SeededRandom(id) * 200;
        double inventedSinceStart = daysSinceStart * resident.WinsPerDay / 8;  // one for eight wins
        int helpPoints = StoredHelpPoints(id) + (int)(inventedAtStart + inventedSinceStart);

        // Residents are online around the time of each win.
        var nearbyWins = World.Residents.WinTimes(resident, now.AddMinutes(-ResidentOnlineMinutes), now.AddMinutes(ResidentOnlineMinutes));
        return new(id, resident.Name, resident.Avatar, Level(id), helpPoints, IsOnline: nearbyWins.Any());
    }

    /// <summary>How many lives this person has given, without those between residents.</summary>
    public int StoredHelpPoints(long id) => Db.One<int>($"select points from clan_help where person = {id}");

    /// <summary>
    /// Counts a life that the donor has given to the asker. Lives between residents aren't counted here, because
    /// <see cref="MakeResident"/> adds an invented number of them.
    /// </summary>
    public void AddHelpPoint(long donor, long asker)
    {
        bool isBetweenResidents = Person.IsResident(asker) && Person.IsResident(donor);
        if (isBetweenResidents) return;
        Db.Run($"insert into clan_help values ({donor}, 1) on conflict do update set points = points + 1");
    }

    public object Describe(long id) => Describe(Of(id));
    public static object Describe(Person person) => Describe(person, waitSeconds: 0);

    /// <summary>The player's own profile also tells how long the player must wait to ask for lives.</summary>
    public object DescribeSelf(long player) => Describe(Of(player), (int)context.Lives.WaitLeft(player).TotalSeconds);

    static object Describe(Person person, int waitSeconds) => new
    {
        id = Person.Key(person.Id), profile_name = person.Name, score = person.Level, level = person.Level, avatar = person.Avatar,
        help_points = person.HelpPoints, is_online = person.IsOnline, heart_request_wait = waitSeconds,
    };

    /// <summary>
    /// Changes the name or the avatar. Null leaves it as it is. Texts that are too long are shortened and not refused, because the game
    /// can't open its teams if this request fails.
    /// </summary>
    public object Update(long player, string? name, string? avatar)
    {
        if (name != null) name = TeamWords.CleanAndShorten(name, MaxNameLength);
        if (avatar != null) avatar = TeamWords.CleanAndShorten(avatar, MaxAvatarLength);
        Db.Run($"update clan_profiles set name = coalesce({name}, name), avatar = coalesce({avatar}, avatar) where player = {player}");
        return Describe(player);
    }

    /// <summary>
    /// Stores the level that the game has sent. The server can't check it, and only limits it. After the last level players are one level
    /// higher.
    /// </summary>
    public object SetLevel(long player, int level)
    {
        Db.Run($"update clan_profiles set level = {Math.Clamp(level, 1, World.Content.LastLevel + 1)} where player = {player}");
        return Describe(player);
    }

    /// <summary>Called before a player's account is deleted. The player leaves the team, and all of their messages are deleted.</summary>
    public void DeletePlayer(long player)
    {
        var team = context.Teams.Of(player);
        if (team != null) context.Joining.Leave(team, player);
        Db.Run($"delete from team_chat where person = {player}");
        Db.Run($"delete from clan_help where person = {player}");
        World.CachedTeamRankings = null;  // they still contain the player
    }
}
