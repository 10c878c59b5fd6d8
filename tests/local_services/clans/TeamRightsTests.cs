using static Wemble.Tests.LocalServices.TeamServer;

namespace Wemble.Tests.LocalServices;

public sealed class TeamRightsTests : IDisposable
{
    readonly TeamServer town = new();
    readonly Member leader, member, stranger, asker;
    readonly string team;

    /// <summary>The leader has written a message and asked for lives, the member has given one, and the asker wants to join.</summary>
    public TeamRightsTests()
    {
        (leader, member, stranger, asker) = (town.Player("Leader"), town.Player("Member"), town.Player("Stranger"), town.Player("Asker"));
        team = leader.FoundTeam("Garden Birds");
        member.Join(team);
        stranger.FoundTeam("Others");
        leader.PostOk("team/update/", TeamSettings(null, isPrivate: true));
        asker.Join(team);
        leader.PostOk("chat/", new { message = "Hello" });
        leader.PostOk("player/heart/request/");
        member.PostOk("player/heart/donate/", About(leader));
    }

    public void Dispose() => town.Dispose();

    static object About(Member one) => new { player_id = one.Id };
    object Collection(int lives) => new { inbox_id = (string)leader.Buckets[0]["bucket_id"]!, help_numbers = lives };
    object Hello => new { message_id = (string)leader.Chat("Conversation")[0]["_id"]! };

    string State() => string.Concat(from one in (Member[])[leader, member, stranger, asker]
                                    from path in (string[])["team/info/", "chat/", "player/heart/inbox/", "player/info/"]
                                    select one.Get(path).Text);

    [Fact]
    public void ForbiddenRequestsAreRefusedAndChangeNothing()
    {
        (Member Who, string Path, object? Body, string Term)[] forbidden =
        [
            (member, "team/update/", TeamSettings(null), "LeaderOnly"),
            (member, "team/kick/", About(leader), "LeaderOnly"),
            (member, "team/request/accept/", About(asker), "LeaderOnly"),
            (member, "team/request/reject/", About(asker), "LeaderOnly"),
            (stranger, "team/request/accept/", About(asker), "NoSuchPlayer"),
            (stranger, "team/kick/", About(member), "NoSuchPlayer"),
            (leader, "team/kick/", About(leader), "NoSuchPlayer"),
            (leader, "team/update/", TeamSettings(null, minLevel: 41), "BadLevel"),
            (leader, "team/update/", TeamSettings(null, description: new('x', 121)), "TooLong"),
            (asker, "chat/", new { message = "Let me in" }, "NotInTeam"),
            (stranger, "chat/report/", Hello, "NotFound"),
            (member, "chat/", new { message = " \u202E\n " }, "EmptyMessage"),
            (member, "chat/", new { message = new string('x', 10_000) }, "TooLong"),
            (member, "chat/", """{"message":"\ud83d"}""", "BadRequest"),
            (member, "player/heart/donate/", About(leader), "AlreadyGiven"),
            (leader, "player/heart/donate/", About(leader), "RequestClosed"),
            (stranger, "player/heart/donate/", About(leader), "RequestClosed"),
            (member, "player/heart/consume/", Collection(1), "AlreadyCollected"),
            (leader, "player/heart/consume/", Collection(-1), "BadRequest"),
            (leader, "player/heart/consume/", Collection(99), "BadRequest"),
            (leader, "player/heart/request/", null, "TooSoon"),
            (member, "player/heart/request/", null, "TooSoon"),
            (asker, "team/request/join/", new { team_id = Twenty }, "LevelTooLow"),
            (asker, "team/request/join/", new { team_id = Seeds }, "Full"),
            (asker, "team/request/join/", new { team_id = team }, "AlreadyAsked"),
            (asker, "team/request/join/", new { team_id = "'; DROP TABLE teams" }, "NoSuchTeam"),
            (member, "team/request/join/", new { team_id = Tea }, "AlreadyInTeam"),
            (asker, "team/", TeamSettings(" gardenBIRDS"), "NameTaken"),
            (asker, "team/", TeamSettings("چاي قند پهلو"), "NameTaken"),
            (asker, "team/", TeamSettings("<color=red>"), "BadName"),
            (asker, "team/", TeamSettings("Low", minLevel: 32), "BadLevel"),
        ];
        string before = State();
        foreach (var (who, path, body, term) in forbidden)
        {
            var answer = who.Post(path, body);
            Assert.True(answer.Status is >= 400 and < 500 and not 401
                && answer.StringAt("term").EndsWith($"/{term}"), $"{path} should be {term}: {answer.Text}");
        }
        Assert.Equal(before, State());
        Assert.Equal(403, member.Get("team/pending/").Status);
    }

    [Fact]
    public void PlayersCannotPretendToBeResidents()
    {
        var answer = member.PostOk("player/update/", new { profile_name = "\uE000Residents/Name/Toranj", avatar = (string?)null });
        Assert.Equal("Residents/Name/T", answer.StringAt("profile_name"));
        member.PostOk("chat/", new { message = "\uE000Clan/Title\u202E" });
        Assert.Equal("Clan/Title", (string)leader.Chat()[0]["message"]!);
    }

    [Fact]
    public void TheSixthMessageInTenSecondsIsRefused()
    {
        Assert.Equal([200, 200, 200, 200, 200, 429], Enumerable.Range(0, 6)
            .Select(i => member.Post("chat/", new { message = $"{i}" }).Status));
        town.PassMinutes(.2);
        member.PostOk("chat/", new { message = "Again" });
    }

    [Fact]
    public void ReportedMessageIsHiddenFromTheReporterAndAfterThreeReportsFromAll()
    {
        var fourth = town.Player("Fourth");
        fourth.Join(team);
        foreach (var one in (Member[])[asker, fourth]) leader.PostOk("team/request/accept/", About(one));
        object hello = Hello;
        foreach (var one in (Member[])[member, member, asker]) one.PostOk("chat/report/", hello);
        Assert.Empty(member.Chat("Conversation"));
        Assert.Single(leader.Chat("Conversation"));
        fourth.PostOk("chat/report/", hello);
        Assert.Empty(leader.Chat("Conversation"));
    }

    [Fact]
    public void KickedPlayerCannotReturnForADay()
    {
        leader.PostOk("team/kick/", About(member));
        Assert.Equal(("", """{"chats":[]}"""), (member.Get("team/info/").Text, member.Get("chat/").Text));
        Assert.EndsWith("KeptOut", member.Post("team/request/join/", new { team_id = team }).StringAt("term"));
        town.PassMinutes(24 * 60 + 1);
        Assert.Equal(201, member.Join(team));
    }

    [Fact]
    public void TeamContinuesWithoutItsLeaderButNotWithoutPlayers()
    {
        leader.PostOk("player/delete_user/");
        Assert.Equal(member.Id, member.Get("team/info/").StringAt("owner"));
        member.PostOk("team/leave/");
        Assert.Equal(404, member.Get($"team/{team}/").Status);
    }

    [Fact]
    public void JoiningATeamWithdrawsRequestsToOthers()
    {
        Assert.Single(leader.List("team/pending/", "players"));
        asker.Join(Tea);
        Assert.Empty(leader.List("team/pending/", "players"));
    }

    [Theory]
    [InlineData("ARDENb", 1)]
    [InlineData("tea and", 1)]
    [InlineData("ماهي", 1)]
    [InlineData("%", 0)]
    [InlineData("", 14)]
    public void SearchMatchesPartsOfNames(string text, int found) =>
        Assert.Equal(found, asker.List($"team/?search={Uri.EscapeDataString(text)}", "results").Length);

    [Fact]
    public void OnlyTeamsThatThePlayerMayJoinAreSuggestedAndACodeFindsATeam()
    {
        Assert.Equal(["14", "13", "1", "2", "3", "4", "5", "6", "9", "11", "12"], asker.List("team/suggested/", "teams")
            .Select(one => (string)one["id"]!));
        string shortId = leader.Get("team/info/").StringAt("team_id");
        Assert.Equal(team, (string)Assert.Single(asker.List($"team/?search={shortId}", "results"))["id"]!);
    }

    [Fact]
    public void LeaderboardsAreUpdatedEveryTenMinutes()
    {
        int Score() => (int)leader.Get("leaderboard/team/?location=true/").Json["team_score"]!;
        Assert.Equal(80, Score());
        leader.PostOk("player/update/level/", new { level = 50 });
        Assert.Equal(80, Score());
        town.PassMinutes(10);
        Assert.Equal(90, Score());
        Assert.Equal(100, leader.Get("leaderboard/player/").Json["top_players"]!.AsObject().Count);
        stranger.PostOk("player/update/level/", new { level = 20 });
        town.PassMinutes(10);
        var own = stranger.Get("leaderboard/player/").Json;
        Assert.Equal(("0", 20), ((string)own["player_rank"]!, (int)own["player_score"]!));
    }

    [Fact]
    public void ChangingTheTeamDoesNotShortenTheWaitForLives()
    {
        int Wait() => (int)member.Get("player/info/").Json["heart_request_wait"]!;
        town.PassMinutes(16);
        member.PostOk("player/heart/request/");
        int wait = Wait();
        member.PostOk("team/leave/");
        member.Join(Tea);
        Assert.Equal(wait, Wait());
    }

    [Fact]
    public void LeaderboardsWorkWithThousandsOfPlayers()
    {
        town.Server.World.InTransaction(db =>
        {
            const int Crowd = 9000;
            db.Run($"with recursive n(i) as (select 1 union all select i + 1 from n where i < {Crowd}) insert into players (name, device, created) select 'p' || i, '', 0 from n");
            db.Run($"insert into clan_profiles (player, name, level) select id, name, 60 from players where device = ''");
        });
        Assert.Equal(200, leader.Get("leaderboard/team/").Status);
        Assert.InRange(int.Parse(member.Get("leaderboard/player/").StringAt("player_rank")), 9001, 9400);
    }

    [Fact]
    public void PlayersRankFollowsTheirLevelBeforeTheLeaderboardIsUpdated()
    {
        leader.Get("leaderboard/player/");
        leader.PostOk("player/update/level/", new { level = 121 });
        foreach (var (who, level) in (ReadOnlySpan<(Member, int)>)[(leader, 121), (member, 40)])
        {
            var list = who.Get("leaderboard/player/").Json;
            var scores = list["top_players"]!.AsObject().Select(one => (int)one.Value!["score"]!).ToArray();
            Assert.Equal(scores.OrderDescending(), scores);
            Assert.Equal((level, who == leader), ((int)list["player_score"]!, (string)list["top_players"]!["1"]!["id"]! == leader.Id));
        }
    }
}
