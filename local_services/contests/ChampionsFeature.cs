namespace Wemble.LocalServices;

/// <summary>
/// The server of the Champions' Contest. It also stores players' names and avatars. To ban a player, set "banned" in their row.
/// </summary>
sealed class ChampionsFeature : Feature
{
    /// <summary>What a player's game sends. Each request uses only some of the fields.</summary>
    sealed record Body(string globalUniqueId, string? challengeName = null, string? username = null, string? avatar = null,
        int score = 0, int limit = 100);

    public override Migration[] Migrations =>
    [
        new("champions/1", """
            create table champions (player text primary key, name text not null default '', avatar text not null default '', banned integer not null default 0);
            create table champion_entries (
                week integer not null, player text not null references champions, score integer not null default 0, since integer not null,
                claimed integer not null default 0, primary key (week, player));
            create index champion_entries_by_player on champion_entries (player)
            """),
    ];

    /// <summary>
    /// Deletes a player's data. Keeps their scores of past weeks, because other players' ranks and prizes depend on them.
    /// </summary>
    public override void DeletePlayerData(World world, Db db, string gameId)
    {
        string player = World.Hash(gameId);
        db.Run($"delete from champion_entries where player = {player} and week >= {Challenge.Running(world).Week}");
        db.Run($"update champions set name = '', avatar = '' where player = {player}");
    }

    public override void Map(Routes routes)
    {
        Post("/player/set-username", (player, body) => player.SetUsername(body.username));
        Post("/player/set-avatar", (player, body) => player.SetAvatar(body.avatar));
        Post("/player/challenge/add", (player, body) => player.Join(body.challengeName));
        Post("/player/challenge/inc-score", (player, body) => player.IncreaseScore(body.challengeName, body.score));
        Post("/player/challenge/update/claim", (player, body) => player.Claim(body.challengeName));
        Post("/leader-board/score-with-player-data", (player, body) => player.Leaderboard(body.challengeName, body.limit));
        routes.Open.MapGet("/player/challenge/get-all", (World world, string globalUniqueId) =>
            Ok(world.InTransaction(db => new ChampionsPlayer(world, db, globalUniqueId).UnclaimedChallenges())));
        routes.Open.MapGet("/challenge/get-all", (World world, string type) => Ok(RunningChallenges(world, type)));

        void Post(string path, Func<ChampionsPlayer, Body, object> answer) =>
            routes.Open.MapPost(path, (World world, Body body) =>
                Ok(world.InTransaction(db => answer(new ChampionsPlayer(world, db, body.globalUniqueId), body))));
    }

    static object[] RunningChallenges(World world, string type) =>
        type == Challenge.Type ? [Challenge.Running(world).Describe()] : [];

    static object Ok(object data) => new { msg = "ok", data };
}
