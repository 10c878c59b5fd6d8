namespace Wemble.LocalServices;

/// <summary>
/// Answers those requests of the game server's protocol that the game uses: sessions, stored objects and tournaments. The names in the
/// requests and replies are those of the protocol.
/// </summary>
sealed class GameServerFeature : Feature
{
    const int MaxObjectsOfUser = 16;

    sealed record Profile(string? display_name = null, string? avatar_url = null);
    sealed record StoredObject(string collection, string key, string? value = null, string? user_id = null);
    sealed record WriteRequest(StoredObject?[] objects);
    sealed record ReadRequest(StoredObject?[] object_ids);

    public override Migration[] Migrations =>
    [
        new("game_server/1", """
            create table game_users (id text primary key, name text not null, display_name text, avatar text);
            create table game_ways (kind text not null, key text not null, user text not null references game_users on delete cascade, password text, primary key (kind, key));
            create table game_objects (user text not null references game_users on delete cascade, collection text not null, key text not null, value text not null,
                primary key (user, collection, key));
            create table tournaments (id text primary key, wanted text not null, title text not null, category integer not null, start integer not null, end integer not null,
                seconds integer not null, seats integer not null, most_writes integer not null, sort text not null, operator text not null, needs_join integer not null);
            create table tournament_records (tournament text not null references tournaments on delete cascade, owner text not null, name text not null,
                score integer not null, writes integer not null, metadata text not null, joined integer not null, scored integer not null, primary key (tournament, owner))
            """),
        new("game_server/2", "alter table tournament_records add late integer not null default 0"),
    ];

    public override void DeletePlayerData(World world, Db db, string gameId) => GameUsers.DeleteByDevice(world, db, gameId);

    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/v2/account/authenticate/{kind}", GameUsers.Authenticate);
        routes.Open.MapPost("/v2/account/session/refresh", GameUsers.Refresh);
        routes.GameUsers.MapPost("/v2/account/link/{kind}", GameUsers.Link);
        routes.GameUsers.MapGet("/v2/account", GetAccount);
        routes.GameUsers.MapPut("/v2/account", ChangeAccount);
        routes.GameUsers.MapPut("/v2/storage", WriteObjects).MaxBodySize = Pipeline.MaxBodySize;  // an object can be a whole saved game
        routes.GameUsers.MapPost("/v2/storage", ReadObjects);
        routes.Open.MapPost("/v2/rpc/createtournamentwhenhasvacancy", TournamentGroups.FindOrCreate);
        routes.GameUsers.MapGet("/v2/tournament", TournamentGroups.List);
        routes.GameUsers.MapPost("/v2/tournament/{id}/join", TournamentRecords.Join);
        routes.GameUsers.MapPut("/v2/tournament/{id}", TournamentRecords.WriteScore);
        routes.GameUsers.MapGet("/v2/tournament/{id}", TournamentRecords.List);
        routes.GameUsers.MapGet("/v2/tournament/{id}/owner/{user}", TournamentRecords.ListAround);
    }

    static object GetAccount(World world, GameUser user)
    {
        var (display_name, avatar_url) =
            world.InTransaction(db => db.One<Profile>($"select display_name, avatar from game_users where id = {user.Id}"))!;
        return new { user = new { id = user.Id, username = user.Name, display_name, avatar_url } };
    }

    static void ChangeAccount(World world, GameUser user, Profile profile)
    {
        string? name = profile.display_name == null ? null : PlayersWords.Clean(profile.display_name);
        world.InTransaction(db =>
            db.Run($"update game_users set display_name = coalesce({name}, display_name), avatar = coalesce({profile.avatar_url}, avatar) where id = {user.Id}"));
    }

    static object WriteObjects(World world, GameUser user, WriteRequest request) => world.InTransaction(db =>
    {
        foreach (var stored in request.objects)
        {
            if (stored?.value == null) throw Refusal.BadRequest;
            db.Run($"insert or replace into game_objects values ({user.Id}, {stored.collection}, {stored.key}, {new LongText(stored.value)})");
        }
        int count = db.One<int>($"select count(*) from game_objects where user = {user.Id}");
        if (count > MaxObjectsOfUser) throw new Refusal(413, "Server/TooLarge");  // this also undoes the inserts
        return new
        {
            acks = request.objects
                .Select(stored => new { stored!.collection, stored.key, version = World.Hash(stored.value!), user_id = user.Id })
                .ToList(),
        };
    });

    /// <summary>Users can only read their own objects.</summary>
    static object ReadObjects(World world, GameUser user, ReadRequest request) => world.InTransaction(db =>
    {
        List<StoredObject> Find(StoredObject id) => db.All<StoredObject>($"""
            select collection, key, value, user from game_objects where user = {user.Id} and collection = {id.collection} and key = {id.key}
            """);
        return new
        {
            objects = request.object_ids.Where(id => id?.user_id == user.Id).Distinct().SelectMany(id => Find(id!))
                .Select(found => new { found.collection, found.key, found.value, found.user_id, permission_read = 1, permission_write = 1 })
                .ToList(),
        };
    });
}
