namespace Wemble.LocalServices;

/// <summary>
/// The server of the Champions' Contest. It also stores players' names and avatars. To ban a player, set "banned" in their row.
/// </summary>
sealed class ChampionsFeature : Feature
{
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
        Post("/player/set-username", (champions, call) => champions.SetUsername(call.username));
        Post("/player/set-avatar", (champions, call) => champions.SetAvatar(call.avatar));
        Post("/player/challenge/add", (champions, call) => champions.Join(call.challengeName));
        Post("/player/challenge/inc-score", (champions, call) => champions.IncreaseScore(call.challengeName, call.score));
        Post("/player/challenge/update/claim", (champions, call) => champions.Claim(call.challengeName));
        Post("/leader-board/score-with-player-data", (champions, call) => champions.Leaderboard(call.challengeName, call.limit));
        routes.Open.MapGet("/player/challenge/get-all", (World world, string globalUniqueId) =>
            Ok(world.InTransaction(db => new Champions(world, db, globalUniqueId).OpenChallenges())));
        routes.Open.MapGet("/challenge/get-all", (World world, string type) => Ok(RunningChallenges(world, type)));

        void Post(string path, Func<Champions, ChampionsCall, object> answer) =>
            routes.Open.MapPost(path, (World world, ChampionsCall call) => Ok(world.InTransaction(db =>
            {
                var champions = new Champions(world, db, call.globalUniqueId);
                return answer(champions, call);
            })));
    }

    static object[] RunningChallenges(World world, string type) =>
        type == Challenge.Type ? [Challenge.Running(world).Describe()] : [];

    static object Ok(object data) => new { msg = "ok", data };
}
