using Wemble.Level;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Stage;
using Wemble.Tournaments;
using Wemble.Ui;
using static Wemble.Tests.Tournaments.ContestGame;
using Pref = Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tests.Tournaments;

public sealed class RaceTests
{
    public static TheoryData<string> Troubles => ContestGame.Troubles;

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    /// <summary>Stores the configuration of the race as the start of the game does, and then checks it as the map does.</summary>
    internal static void StoreRaceConfig(ContestGame game)
    {
        ABTestRepository.RocketTournamentConfig.Save(Race.RunningOrNext(game.World, game.World.Now).Config().ToJsonString());
        Logic.CheckAndShowLeaderboard();
        game.Run.Play(.5);
    }

    internal static ContestGame Racing(int score, int league = 1, ContestGame? game = null)
    {
        game ??= new(level: 40);
        StoreRaceConfig(game);
        Assert.True(game.Await(RaceServer.WriteLeague(league, league)));
        Logic.Collect(Logic.TicketSize + score);
        Assert.Null(game.Await(RaceJoin.TryToJoinRocketTournament()));
        return game;
    }

    static List<RaceRecord> Records(ContestGame game) => game.Await(RaceServer.ListRecords(Pref.Name!)).Value!;
    static int ScoreAtServer(ContestGame game) => Records(game).Single(record => record.AccountName == Pref.Username).Score;

    [Theory]
    [InlineData(39, 0, false)]
    [InlineData(40, 0, true)]
    [InlineData(40, 3, false)]
    public void RaceRunsOnItsDaysFromLevelForty(int level, int daysLater, bool isOn)
    {
        using var game = new ContestGame(level, now: Tuesday.AddDays(daysLater));
        StoreRaceConfig(game);
        Assert.Equal(isOn, Pref.IsActive);
    }

    [Fact]
    public void GameThatStartsBeforeARaceCollectsTheItemsOfThatRace()
    {
        using var game = new ContestGame(level: 40, now: Tuesday.AddDays(-1));
        StoreRaceConfig(game);
        game.Run.Clock.Shift(TimeSpan.FromDays(1));
        game.Await(RocketTournamentLiveOpsAdapter.RequestTimes());  // as when the answer comes after midnight
        Logic.CheckAndShowLeaderboard();
        game.Until("the race has begun", () => Pref.IsActive);
        Assert.Equal(Race.RunningOrNext(game.World, game.World.Now).CollectedItem.Item, (int)Logic.Config.Item);
    }

    [Fact]
    public void RaceOfAMonthFromAnotherServerLastsAMonth()
    {
        using var game = new ContestGame(level: 40);
        var (race, now) = (Logic.Config.GeneratorInfo, game.Run.Clock.Utc);
        (race.StartTime, race.EndTimeLocal) = (now.ToUnixTimeSeconds(), now.AddDays(30).ToUnixTimeSeconds());
        Logic.ForceActiveTournament();
        Assert.Equal(race.EndTimeLocal, Pref.FinishTime?.ToUnixTimeSeconds());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(3, 3)]
    public void FullTicketGivesHeartsOnceAndItsSurplusIsTheFirstScore(int surplus, int score)
    {
        using var game = new ContestGame(level: 40);
        StoreRaceConfig(game);
        game.OpenMap();
        Logic.Collect(Logic.TicketSize + surplus);
        game.Show<BasePopup>(RocketTournamentPreRequirementPopup.Path).CloseSelf();
        game.Run.Play(1);
        Assert.True(Logic.CanCollectItem());  // the player hasn't seen the full ticket yet
        game.Run.Scenes.Open("Meta");
        game.WaitFor<GiftUnpackerPopup>();
        Assert.False(Logic.CanCollectItem());
        Assert.Equal(60, MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart));
        game.UnpackGift();
        game.WaitFor<RocketTournamentStartPopup>().CloseSelf();
        game.Run.Play(1);
        game.Show<BasePopup>(RocketTournamentPreRequirementPopup.Path);
        Assert.IsType<RocketTournamentStartPopup>(Top);
        game.Tap("go on");
        var lines = game.WaitFor<RocketTournamentLeaderboardPopup>().Object.FindBelow<Table>()!.Lines;
        Assert.Equal((score, 30, 29, true),
            (lines.Single(line => line.IsOwn).Score, lines.Count, lines.Count(line => line.IsResident), Logic.CanCollectItem()));
    }

    [Fact]
    public void MissingTableAppearsAfterARetry()
    {
        using var game = Racing(score: 5);
        game.OpenMap();
        game.World.Faults.Add(Trouble("/v2/tournament", "500"));
        var table = game.Show<RocketTournamentLeaderboardPopup>(RocketTournamentLeaderboardPopup.Path).Object.FindBelow<Table>()!;
        Assert.Empty(table.Lines);
        game.Tap("retry");
        game.Until("the table has come", () => table.Lines.Count == 30);
    }

    [Fact]
    public void ItemsOfAWonLevelAreStoredWithTheWinAndSentFromTheMap()
    {
        using var game = Racing(score: 5);
        Logic.Config.CollectInfo.ItemMustCollect = [Wemble.Board.ItemType.SolidColorYellow];
        Pref.RunningConfig = Logic.Config;
        game.OpenMap();
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
        var level = game.Play();
        var items = level.Object.Find<LevelCollectors>()!.RocketTournament;
        foreach (var cell in level.Grid.Cells.Where(cell => cell.CurrentItem?.ItemType == items.Kind).Take(2))
            items.Collect(cell.CurrentItem!);
        game.Win(level);
        Assert.Equal(2, Pref.ScoreMustSendToServer);
        game.GoOnToTheMap();
        game.Until("it is sent", () => Pref.Score == 7);
    }

    [Theory, MemberData(nameof(Troubles))]
    public void ItemsCountOnceWhateverHappensToTheirUpload(string trouble)
    {
        using var game = Racing(score: 5);
        game.World.Faults.Add(Trouble("/v2/tournament", trouble));
        foreach (int items in (int[])[10, 7])
        {
            Logic.Collect(items);
            game.Await(game.Run.Get<RaceUpload>().Send());
        }
        Assert.Equal((22, 22), (Pref.Score, ScoreAtServer(game)));
    }

    [Theory]
    [InlineData(1, 30, 30, 1)]
    [InlineData(5, 1, 30, 5)]
    [InlineData(3, 5, 30, 4)]
    [InlineData(3, 6, 30, 3)]
    [InlineData(3, 25, 30, 3)]
    [InlineData(3, 26, 30, 2)]
    [InlineData(3, 1, 9, 3)]
    [InlineData(3, 1, 10, 4)]
    public void RanksThatChangeTheLeagueAreMarked(int league, int rank, int size, int next)
    {
        using var game = new ContestGame(level: 40);
        var own = new League(Logic.Config, league, GroupSize: 30);
        Assert.Equal(next, own.NextLeagueFor(rank, size));
        var zone = next < league ? TableZone.Down : next > league && size > 10 ? TableZone.Up : TableZone.None;
        var line = own.HighlightZone(new(rank, "", "", 0), rank, size);
        Assert.Equal((zone, rank is 5 or 26), (line.Zone, line.ZoneWords != null));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(35)]
    public void LateClaimGivesThePrizeAndGiftsOfItsOwnRaceOnce(int daysLater)
    {
        using var game = Racing(score: 9000, league: 2);
        int coins = Coins;
        int gift = Logic.Config.GiftConfigs[0]
            .Data.RewardItems.Coins(), prize = new League(Logic.Config, 2, GroupSize: 30).PrizeOf(1)!.RewardItems.Coins();
        game.Run.Clock.Shift(TimeSpan.FromDays(daysLater));
        StoreRaceConfig(game);
        Logic.Config.Gifts().GiveReachedGifts(Logic.Config.GiftConfigs[0].ScoreAmount);
        var result = game.Await(RaceClaim.ClaimReward())!;
        Assert.Equal((3, 3, coins + gift + prize), (result.NextLeagueNumber, result.Presents.Count, CoinsEarned));
        Assert.Equal((false, 2, 3), (Pref.IsActive, Pref.Category, game.Await(RaceServer.ReadNextLeague())));
    }

    [Theory]
    [InlineData(3, 3, false)]
    [InlineData(1, -2, true)]
    public void RaceEndsByTheServersClockAndNotThePlayers(int daysLater, int daysAhead, bool isOver)
    {
        using var game = Racing(score: 9000);
        game.Run.Clock.Shift(TimeSpan.FromDays(daysLater));
        game.Run.WithServer(game.World, clockIsAheadBy: TimeSpan.FromDays(daysAhead));
        Logic.SwitchToClaimIfOver();
        int coins = CoinsEarned;
        game.Await(Logic.UpdateCurrentUserRank());
        Assert.Equal((isOver, !isOver), (Pref.MustClaim, Logic.CanCollectItem()));
        Assert.Equal((isOver, isOver), (game.Await(RaceClaim.ClaimReward()) != null, CoinsEarned > coins));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void ScoreThatARestoredServerHasLostIsSentAgain(int wonSince)
    {
        using var game = Racing(score: 50);
        int before = ScoreAtServer(game);
        game.World.InTransaction(db => db.Run($"update tournament_records set score = 10"));
        if (wonSince > 0) Logic.Collect(wonSince);
        game.Await(Logic.UpdateCurrentUserRank());
        Assert.Equal((before + wonSince, before + wonSince, 0), (ScoreAtServer(game), Pref.Score, Pref.ScoreMustSendToServer));
    }

    [Theory]
    [InlineData("best", 50)]
    [InlineData("set", 5)]
    public void EachScoreIsSentOnceIfTheServerDoesNotAddThemUp(string kept, int score)
    {
        using var game = Racing(score: 50);
        game.World.InTransaction(db => db.Run($"update tournaments set operator = {kept}"));
        Logic.Config.GeneratorInfo.Operator = kept;
        Logic.Collect(5);
        game.Await(Logic.UpdateCurrentUserRank());
        Assert.Equal((score, 0), (Pref.Score, Pref.ScoreMustSendToServer));
    }

    [Fact]
    public void RaceThatARestoredServerHasLostGoesOnInAnotherGroupWithTheSameScore()
    {
        using var game = Racing(score: 5);
        game.OpenMap();
        game.World.InTransaction(db => db.Run($"delete from tournaments"));
        Logic.Collect(8);
        game.Show<BasePopup>(RocketTournamentLeaderboardPopup.Path);
        game.Until("the score has arrived", () => Pref.Score == 5 + 8);
        Assert.Equal(5 + 8, ScoreAtServer(game));
    }

    [Theory, MemberData(nameof(Troubles))]
    public void PlayerWhosePlaceWasTakenAfterARestoreJoinsTheNextGroupWithTheSameScore(string trouble)
    {
        using var game = Racing(score: 5);
        string group = Pref.Name!, nextGroup = group[..^1] + "2";
        game.World.InTransaction(db =>
        {
            db.Run($"update tournament_records set owner = 'Bita', name = 'Bita'");
            db.Run($"update tournaments set seats = 1");
        });
        game.World.Faults.Add(Trouble($"/v2/tournament/{nextGroup}/join", trouble));
        game.Await(RaceJoin.ListWithOwnRecord(group));
        var (records, _) = game.Await(RaceJoin.ListWithOwnRecord(Pref.Name!));
        Assert.Equal((nextGroup, 5), (Pref.Name, records!.Single(record => record.IsOwn).Score));
    }

    [Theory]
    [InlineData(50_000, 5 + 50_000)]  // a bot that plays day and night
    [InlineData(1_000_000, 5)]
    public void OnlyAScoreThatNobodyCanReachIsRefused(int points, int expectedScore)
    {
        using var game = Racing(score: 5);
        game.Await(RaceServer.SendPoints(Pref.Name!, points));
        Assert.Equal(expectedScore, ScoreAtServer(game));
    }

    /// <summary>With their claim, older games send the whole score again.</summary>
    [Fact]
    public void HighScoreThatIsSentAgainAfterTheEndIsNotRefused()
    {
        using var game = Racing(score: 50_000);
        game.Run.Clock.Shift(TimeSpan.FromDays(3));
        Assert.NotNull(game.Await(RaceServer.SendPoints(Pref.Name!, 50_000)));
        Assert.Equal(50_000, ScoreAtServer(game));
    }

    /// <summary>
    /// The server was restored from a backup, or is another one. The player must not get a prize for the last known rank as long as the
    /// ranks may still change.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(4, true)]
    public void RaceContinuesToItsEndIfTheServerDoesNotKnowIt(int daysLater, bool isOver)
    {
        using var game = Racing(score: 9000);
        game.Run.Clock.Shift(TimeSpan.FromDays(daysLater));
        using var other = World.Simulated(game.Run.Clock, seed: 2);
        game.Run.WithServer(other);
        // Twice, because the first request still uses the session of the old server.
        for (int sessions = 0; sessions < 2; sessions++) game.Await(Logic.UpdateCurrentUserRank());
        Assert.Equal((isOver, isOver), (Pref.MustClaim, game.Await(RaceClaim.ClaimReward()) != null));
    }

    [Fact]
    public void PlayerWhoseClockIsAheadKeepsRacingWithoutAnError()
    {
        using var game = Racing(score: 1);
        game.OpenMap();
        game.Run.Clock.Shift(TimeSpan.FromDays(3));
        game.Run.WithServer(game.World, TimeSpan.FromDays(3));
        Logic.SwitchToClaimIfOver();
        Assert.True(Pref.MustClaim);
        game.Show<RocketTournamentLeaderboardPopup>(RocketTournamentLeaderboardPopup.Path);
        game.Until("the server was asked", () => !Pref.MustClaim);
        game.Run.Play(3);
        Assert.Equal((true, true, false), (Top is RocketTournamentLeaderboardPopup, Logic.CanCollectItem(), Pref.MustClaim));
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(6, 2)]
    public void LateScoreDoesNotImproveTheRankButCountsForTheGifts(int minutesLate, int rank)
    {
        using var first = Racing(score: 9000);
        using var game = Racing(score: 1, game: new(level: 40, name: "Bita", world: first.World));
        game.Run.Clock.Shift(Pref.FinishTime!.Value - game.Run.Clock.Utc + TimeSpan.FromMinutes(minutesLate));
        first.World.InTransaction(db => db.Run($"update tournament_records set score = 8000 where score = 1"));
        Logic.Collect(5000);
        Assert.True(game.Await(game.Run.Get<RaceUpload>().Send()));
        game.Run.Clock.Shift(TimeSpan.FromMinutes(9));
        var result = game.Await(RaceClaim.ClaimReward())!;
        Assert.Equal((rank, 4), (result.Rank, result.Presents.Count));
    }

    [Fact]
    public void OpenTableGivesThePrizeWhenTheRanksAreFinal()
    {
        using var game = Racing(score: 1);
        game.OpenMap();
        game.Run.Clock.Shift(Pref.FinishTime!.Value - game.Run.Clock.Utc + TimeSpan.FromMinutes(4));
        game.Show<RocketTournamentLeaderboardPopup>(RocketTournamentLeaderboardPopup.Path);
        game.Run.Play(30);
        Assert.True(Pref.IsUserJoined);
        game.Run.Clock.Shift(TimeSpan.FromMinutes(1));
        game.Run.Play(30);
        Assert.False(Pref.IsUserJoined);
    }

    /// <summary>They request a group that accepts scores until its table is deleted.</summary>
    [Fact]
    public void EarlierVersionsOfTheGameRaceInTheSameGroup()
    {
        using var game = Racing(score: 5);
        var race = Logic.Config.GeneratorInfo;
        Assert.Equal(Pref.Name, game.Await(NakamaServerApi.CreateTournamentOnServer(new()
        {
            id = $"{race.TournamentNameTag}{race.TournamentNumber}_C1_", category = 1, start_time = race.StartTime,
                end_time = race.EndTimeServer,
            duration = race.EndTimeServer - race.StartTime, max_size = race.MaxUser, max_num_score = race.MaxScore,
        })));
    }

    [Fact]
    public void PrizeGreetsDailyUntilItIsClaimedAndThenTheNewLeagueIsShown()
    {
        using var game = Racing(score: 9000);
        string group = Pref.Name!;
        foreach (var (hours, greets) in new[] { (1, true), (23, false), (2, true), (48, true), (0, true) })
        {
            game.Run.Clock.Shift(TimeSpan.FromHours(hours));
            Logic.CheckAndShowLeaderboard();
            Logic.CheckAndRequestPopups();
            Assert.Equal(greets, MetaPopupWrapperPrefs.GetPopupList().Contains("RocketTournamentLeaderboard"));
            MetaPopupWrapper.RemoveRequestedPopup("RocketTournamentLeaderboard");
        }
        game.OpenMap();
        game.Show<BasePopup>(RocketTournamentLeaderboardPopup.Path);
        for (int gift = 0; gift < 4; gift++) game.UnpackGift();
        game.WaitFor<LeagueUpgradePopup>();
        Assert.True(game.Hand.Sees(LocalizationTerms.Core.Feature.RocketTournament.Leauge1));
        Assert.Equal(9000, game.Await(RaceServer.ListRecords(group)).Value![0].Score);
    }

    [Theory, MemberData(nameof(Troubles))]
    public void FailedJoinOrClaimChangesNothingAndTheNextOneWorks(string trouble)
    {
        foreach (string path in (string[])["/v2/storage", "/v2/rpc", "/v2/tournament"])
        {
            using var game = new ContestGame(level: 40);
            StoreRaceConfig(game);
            game.Await(RaceServer.WriteLeague(2, Pref.Category = 3));
            Logic.Collect(Logic.TicketSize + 9000);
            game.World.Faults.Add(Trouble(path, trouble));
            Assert.NotNull(game.Await(RaceJoin.TryToJoinRocketTournament()));
            Assert.Equal((false, 3), (Pref.IsUserJoined, Pref.Category));
            Assert.Null(game.Await(RaceJoin.TryToJoinRocketTournament()));
            if (path == "/v2/rpc") continue;

            game.Run.Clock.Shift(TimeSpan.FromDays(3));
            int coins = CoinsEarned;
            // The upload of scores would meet the fault first, but its failure doesn't matter after the end. So the claim must meet it.
            game.World.Faults.Add(Trouble(path == "/v2/tournament" ? $"{path}/{Pref.Name}/join" : path, trouble));
            Assert.Null(game.Await(RaceClaim.ClaimReward()));
            Assert.Equal((true, coins), (Pref.IsUserJoined, CoinsEarned));
            Assert.Equal(4, game.Await(RaceClaim.ClaimReward())!.NextLeagueNumber);
        }
    }

    [Fact]
    public void RefusedSessionIsReplacedForTheNextRequest()
    {
        using var game = new ContestGame(level: 40);
        StoreRaceConfig(game);
        Logic.Collect(Logic.TicketSize + 5);
        SpoilSession();
        Assert.NotNull(game.Await(RaceJoin.TryToJoinRocketTournament()));
        Assert.Null(game.Await(RaceJoin.TryToJoinRocketTournament()));
        SpoilSession();
        Assert.Equal("Auth token invalid", game.Await(RaceServer.ListRecords(Pref.Name!)).Failure);
        Assert.Equal(5, ScoreAtServer(game));

        void SpoilSession()
        {
            AccountPrefs.Set("nakama_session_id", AccountPrefs.Text("nakama_session_id") + "AAAA");
            game.Run.Set(new NakamaClientManager(game.Run));
        }
    }

    [Fact]
    public void TheEndOfARaceIsNotReportedAsAnError()
    {
        using var game = Racing(score: 5);
        game.Run.Clock.Shift(TimeSpan.FromDays(3));
        game.Await(Logic.UpdateCurrentUserRank());
        Assert.NotNull(game.Await(RaceClaim.ClaimReward()));
        var reports = game.Run.Get<EventJournal>().Events.Select(report => report.Detail);
        Assert.DoesNotContain(reports, report => report.StartsWith("RT:", StringComparison.Ordinal));
    }

    [Fact]
    public void GroupThatLostThePlayersRecordAddsItAgainOrEndsTheRace()
    {
        using var game = Racing(score: 5);
        game.World.InTransaction(db => db.Run($"delete from tournament_records"));
        Logic.Collect(8);
        Assert.Equal(5 + 8, ScoreInTable());

        // As after a join whose reply was lost.
        game.World.InTransaction(db => db.Run($"update tournament_records set score = 0"));
        Assert.Equal(5 + 8, ScoreInTable());

        game.World.InTransaction(db => db.Run($"delete from tournament_records"));
        game.Run.Clock.Shift(TimeSpan.FromDays(3));
        Assert.NotNull(game.Await(RaceClaim.ClaimReward()));

        int ScoreInTable() => game.Await(RaceJoin.ListWithOwnRecord(Pref.Name!)).Value!.Single(record => record.IsOwn).Score;
    }

    [Fact]
    public void StoredAnswerWithoutTimesKeepsTheRaceClosedInAnyTimeZone()
    {
        using var game = new ContestGame(level: 40, zone: TimeZoneInfo.CreateCustomTimeZone("Tehran", new(3, 30, 0), "", ""));
        game.Run.Get<Prefs>().Set("rocket-tournament-liveops-activation-key", """{"LiveOpsStatus":0,"StartTime":"0001-01-01T00:00:00","EndJoinTime":"0001-01-01T00:00:00"}""");
        StoreRaceConfig(game);
        Assert.False(Pref.IsActive);

        // The answer of this run counts from the next scene on.
        StoreRaceConfig(game);
        Assert.True(Pref.IsActive);
        Assert.Equal(28 * 86400, Logic.Config.GeneratorInfo.EndTimeServer - Logic.Config.GeneratorInfo.EndTimeLocal);
    }

    [Fact]
    public void TwoPlayersMeetInOneGroupOfThirty()
    {
        using var first = Racing(score: 5);
        string group = Pref.Name!;
        using var second = Racing(score: 8, game: new(level: 40, name: "<color=red>x", world: first.World));
        var records = Records(second);
        Assert.Equal((group, 30), (Pref.Name, records.Count));
        Assert.Equal([("<color=red>x", true), ("Sara", false)],
            records.Where(record => !Wemble.Online.ServerWords.IsResident(record.Name))
                .Select(record => (record.Name, record.AccountName == Pref.Username)));
        Assert.DoesNotContain(records, record => $"{record}".Contains("DEVICE_ID", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("{ broken")]
    [InlineData("[1]")]
    [InlineData("""{ "un": {}, "av": [] }""")]
    [InlineData("""{ "un": "a", "un": "b" }""")]
    public void UnreadableMetadataCountsAsEmpty(string json) => Assert.Equal(default, RaceServer.ReadMetadata(json));

    /// <summary>
    /// The items of the first three wins fill the ticket. The test takes the average over several races of each kind, so that the random
    /// residents of one race don't decide.
    /// </summary>
    [Theory]
    [InlineData(1, 8, 3, 7)]
    [InlineData(3, 8, 10, 14)]
    [InlineData(5, 8, 18, 22)]
    [InlineData(5, 16, 1, 1.5)]
    public void ResidentsOfHigherLeaguesScoreMore(int league, int levelsADay, double best, double worst)
    {
        using var world = World.Simulated(new Clock(Tuesday.AddDays(70), TimeZoneInfo.Utc));
        var ranks = from week in Enumerable.Range(0, 9)
                    let race = Race.RunningOrNext(world, Tuesday.AddDays(7 * week))
                    let score = 3 * levelsADay * race.CollectedItem.Mean - 3 * race.CollectedItem.Median
                    select 1 + race.Residents(week, league, 30).Count(resident => resident.Score > score);
        Assert.InRange(ranks.Average(), best, worst);
    }
}
