namespace Wemble.LocalServices;

/// <summary>
/// The server of the teams, which the game's code calls clans: profiles, members, chat, lives and rankings. The player is known from the
/// request's token. The server checks whether the player may do what the request asks for.
/// </summary>
sealed class ClansFeature : Feature
{
    sealed record NewProfile(string? profile_name = null, string? avatar = null);
    sealed record NewLevel(int level);
    sealed record AboutPlayer(string player_id);
    sealed record AboutTeam(string team_id);
    sealed record NewMessage(string message);
    sealed record AboutMessage(string message_id);
    sealed record LifeCollection(string inbox_id, int help_numbers);

    // The columns "person", "owner" (the leader), "founder" and "donor" hold the id of a player or of a resident, see Person.
    public override Migration[] Migrations =>
    [
        new("clans/1", """
            create table clan_profiles (player integer primary key references players on delete cascade, name text not null default '',
                avatar text not null default '', level integer not null default 1, seen integer not null default 0, next_ask integer not null default 0);
            create table clan_help (person integer primary key, points integer not null);
            create table clan_rankings (id integer primary key, period integer not null, json text not null);
            create table teams (id integer primary key autoincrement, term text, name text not null, description text not null, avatar text not null,
                min_level integer not null, private integer not null, owner integer not null, founder integer not null,
                planned_day integer not null default 0, nodded integer not null default 0);
            create table team_seats (number integer primary key autoincrement, person integer not null unique, team integer not null references teams on delete cascade);
            create index team_seats_of_team on team_seats (team);
            create table team_bans (team integer not null references teams on delete cascade, person integer not null, until integer not null, primary key (team, person));
            create table team_chat (id integer primary key autoincrement, team integer not null references teams on delete cascade, at integer not null,
                kind integer not null, person integer not null, text text not null);
            create index team_chat_of_team on team_chat (team);
            create index team_chat_of_person on team_chat (person);
            create table team_reports (message integer not null references team_chat on delete cascade, player integer not null, primary key (message, player));
            create table team_gifts (request integer not null references team_chat on delete cascade, donor integer not null, primary key (request, donor));
            create table team_lives (id integer primary key autoincrement, player integer not null references players on delete cascade,
                request integer not null, bucket text not null, donor integer not null);
            create table team_doings (id integer primary key autoincrement, team integer not null references teams on delete cascade, at integer not null,
                kind integer not null, about integer not null, text text not null);
            create index team_doings_by_time on team_doings (at)
            """),
        new("clans/2", "drop table clan_rankings"),
    ];

    public override void CorrectFutureDates(World world, Db db) => TeamContext.CorrectFutureDates(world, db);

    public override void Map(Routes routes)
    {
        MapPlayers(routes.Players);
        MapTeams(routes.Players);
        MapJoining(routes.Players);
        MapChat(routes.Players);
        MapLives(routes.Players);
    }

    public override void BeforeDeleting(World world, Db db, Player player) =>
        TeamContext.Handle(world, player, context => context.People.DeletePlayer(player.Id));

    static void MapPlayers(Routes.Group routes)
    {
        routes.MapGet("player/info/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.People.DescribeSelf(player.Id)));
        routes.MapGet("player/{id}/profile/", (World world, Player player, string id) =>
            TeamContext.Handle(world, player, context => context.People.Describe(context.People.RequireId(id))));
        routes.MapPost("player/update/", (World world, Player player, NewProfile body) =>
            TeamContext.Handle(world, player, context => context.People.Update(player.Id, body.profile_name, body.avatar)));
        routes.MapPost("player/update/level/", (World world, Player player, NewLevel body) =>
            TeamContext.Handle(world, player, context => context.People.SetLevel(player.Id, body.level)));

        routes.MapGet("leaderboard/player/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => new TeamRankings(context).OfPlayers(player.Id)));
        routes.MapGet("leaderboard/team/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => new TeamRankings(context).OfTeams(player.Id)));
    }

    /// <summary>The game understands an empty reply as "no team".</summary>
    static Reply NoTeam => Reply.OfText("", "application/json");

    /// <summary>
    /// The first matching route answers the request. So "team/info/" must stand before "team/{id}/", which would take "info" for an id.
    /// </summary>
    static void MapTeams(Routes.Group routes)
    {
        routes.MapGet("team/info/", (World world, Player player) => TeamContext.Handle(world, player, context =>
        {
            var team = context.Teams.Of(player.Id);
            return team != null ? context.Teams.Describe(team) : NoTeam;
        }));
        routes.MapGet("team/pending/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Joining.Pending(player.Id)));
        routes.MapGet("team/suggested/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Joining.Suggested(player.Id)));
        routes.MapGet("team/", (World world, Player player, string search = "") =>
            TeamContext.Handle(world, player, context => context.Teams.Search(search)));
        routes.MapGet("team/{id}/", (World world, Player player, string id) =>
            TeamContext.Handle(world, player, context => context.Teams.DescribeFor(player.Id, context.Teams.RequireById(id))));
        routes.MapGet("team/{id}/members/", (World world, Player player, string id) =>
            TeamContext.Handle(world, player, context => context.Teams.DescribeMembers(context.Teams.RequireById(id))));
        routes.MapPost("team/", (World world, Player player, TeamSettings body) =>
            TeamContext.Handle(world, player, context => context.Teams.Create(player.Id, body)));
        routes.MapPost("team/update/", (World world, Player player, TeamSettings body) =>
            TeamContext.Handle(world, player, context => context.Teams.Edit(player.Id, body)));
    }

    static void MapJoining(Routes.Group routes)
    {
        routes.MapPost("team/request/join/", (World world, Player player, AboutTeam body) =>
            TeamContext.Handle(world, player, context =>
                new { code = context.Joining.JoinOrRequest(player.Id, context.Teams.RequireById(body.team_id)) }));
        routes.MapPost("team/request/accept/", (World world, Player player, AboutPlayer body) =>
            TeamContext.Handle(world, player, context =>
                context.Joining.Accept(context.Teams.RequireLedBy(player.Id), context.People.RequireId(body.player_id))));
        routes.MapPost("team/request/reject/", (World world, Player player, AboutPlayer body) =>
            TeamContext.Handle(world, player, context =>
                context.Joining.Reject(context.Teams.RequireLedBy(player.Id), context.People.RequireId(body.player_id))));
        routes.MapPost("team/kick/", (World world, Player player, AboutPlayer body) =>
            TeamContext.Handle(world, player, context =>
                context.Joining.Kick(context.Teams.RequireLedBy(player.Id), context.People.RequireId(body.player_id))));
        routes.MapPost("team/leave/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Joining.Leave(context.Teams.RequireOwn(player.Id), player.Id)));
    }

    static void MapChat(Routes.Group routes)
    {
        routes.MapGet("chat/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Chat.DescribeFor(player.Id)));
        routes.MapPost("chat/", (World world, Player player, NewMessage body) =>
            TeamContext.Handle(world, player, context => context.Chat.Write(player.Id, body.message)));
        routes.MapPost("chat/report/", (World world, Player player, AboutMessage body) =>
            TeamContext.Handle(world, player, context => context.Chat.Report(player.Id, body.message_id)));
    }

    static void MapLives(Routes.Group routes)
    {
        routes.MapGet("player/heart/inbox/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Lives.Inbox(player.Id)));
        routes.MapPost("player/heart/request/", (World world, Player player) =>
            TeamContext.Handle(world, player, context => context.Lives.Request(player.Id)));
        routes.MapPost("player/heart/donate/", (World world, Player player, AboutPlayer body) =>
            TeamContext.Handle(world, player, context => context.Lives.Donate(player.Id, context.People.RequireId(body.player_id))));
        routes.MapPost("player/heart/consume/", (World world, Player player, LifeCollection body) =>
            TeamContext.Handle(world, player, context =>
                context.Lives.Collect(player.Id, bucket: body.inbox_id, count: body.help_numbers)));
    }
}
