using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tournaments;
using Wemble.Ui;
using static Wemble.Tests.Tournaments.ContestGame;

namespace Wemble.Tests.Tournaments;

public sealed class ChampionsTests
{
    public static TheoryData<string> Troubles => ContestGame.Troubles;

    internal static void Join(ContestGame game, int cups = 0)
    {
        Assert.True(game.Await(TournamentLogic.Current.FetchNewContest()));
        Assert.True(game.Await(TournamentLogic.Current.Join(ChampionsPref.JoinableContest!, withReminder: false)));
        TournamentLogic.Current.IncreaseScore(cups);
        Assert.True(game.Await(game.Run.Get<CupUpload>().Send()));
    }

    static ResponseLeaderBoard FetchLeaderboard(ContestGame game) =>
        game.Await(TournamentApi.LeaderboardData(ChampionsPref.CurrentTournamentName, 1000)).Data!;

    static int PrizeOf(int rank) =>
        ChampionsPref.JoinedContest!.RewardContent.rewardConfig.reward.Find(prize => prize.Covers(rank))!.RewardItems.Coins();

    [Fact]
    public void PlayerJoinsPlaysAndClaimsThePrizeAfterTheLastLevel()
    {
        using var game = new ContestGame(name: null);
        game.OpenMap();
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
        game.WaitFor<UpdateForNewLevel>();
        game.Tap("go on");
        game.WaitFor<TournamentStartPopup>();
        game.Tap("go on");
        game.WaitFor<TournamentUsernamePopup>();
        game.Tap("confirm");
        game.WaitFor<PurchaseFeedback>();
        Assert.True(game.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.Profile.NameError1));
        game.Tap("go on");
        game.WaitFor<TournamentUsernamePopup>();
        game.Hand.Type("Sara");
        game.Run.Play(.1);
        game.Tap("confirm");
        game.WaitFor<ProfilePopup>();
        game.Tap("avatar-owl");
        game.Tap("go on");
        game.WaitFor<TournamentLeaderboardPopup>();
        Assert.Equal((1, "20", true),
            (game.RequestsTo("challenge/add"), TournamentPref.Avatar,
            NotificationController.NotifIdTournamentEnd.NotificationId != NotificationHelper.None));

        game.Tap("play");
        var level = game.Play();
        Assert.Equal(1, MainContainer.CurrentLevelStateModel.LevelNumber);
        game.Win(level);
        Assert.True(game.Hand.Sees(ContestParts.Format(LocalizationTerms.Core.Popup.LevelWin.LevelWon, Kit.Digits(1))));
        game.GoOnToTheMap();
        game.Until("the table is to greet", () => MetaPopupWrapperPrefs.GetPopupList().Contains("Tournament"));
        Assert.Equal((10, 1, 2, 0), (TournamentPref.CurrentCup, TournamentPref.CurrentGoldMedal, TournamentPref.CurrentLevel,
            MainContainer.MetaInventory.CurrentStar));

        TournamentLogic.Current.IncreaseScore(5000);
        game.Run.Play(4);
        MainContainer.PopupManager.RemoveAllDialogs();
        string week = ChampionsPref.CurrentTournamentName!;
        int coins = Coins, prize = PrizeOf(rank: 1);
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.Tap(LocalizationTerms.General.Utils.Claim);
        game.UnpackGift();
        Assert.Equal((coins + prize, false, 1), (Coins, ChampionsPref.IsUserAddedToTournament, TournamentPref.CurrentLevel));
        Assert.NotEqual(week, ChampionsPref.JoinableContest!.Name);
    }

    [Fact]
    public void ContestOfAMonthFromAnotherServerLastsAMonth()
    {
        using var game = new ContestGame();
        Assert.True(game.Await(TournamentLogic.Current.FetchNewContest()));
        var (offer, now) = (ChampionsPref.JoinableContest!, game.Run.Clock.Utc);
        ResponseChallengeInfo ofAMonth = new()
        {
            Name = offer.Name, RewardContent = offer.RewardContent, StartTime = now.ToUnixTimeSeconds(),
                FinishTime = now.AddDays(30).ToUnixTimeSeconds(),
        };
        Assert.True(game.Await(TournamentLogic.Current.Join(ofAMonth, withReminder: false)));
        TournamentLogic.Current.SwitchToClaimIfOver();
        game.Run.Clock.Shift(TimeSpan.FromDays(8));
        TournamentLogic.Current.SwitchToClaimIfOver();
        Assert.Equal((false, ofAMonth.FinishTime), (ChampionsPref.IsClaimMode, ChampionsPref.FinishTime?.ToUnixTimeSeconds()));
    }

    [Fact]
    public void CupsThatTwoComputersOfAPlayerSendCountOnce()
    {
        using var game = new ContestGame();
        Join(game, cups: 10);
        game.Run.Get<CupUpload>().Add(5);
        game.Run.Get<CloudSockets>().BeforeGardenUpload.CallAll();
        string garden = game.Await(MainContainer.SaveSystemManager.Marshals().BackupGameData());
        Assert.True(game.Await(game.Run.Get<CupUpload>().Send()));
        game.Await(MainContainer.SaveSystemManager.Marshals().RestoreGameData(garden));  // as the other computer does
        Assert.Equal((10, 5), (TournamentPref.CurrentCup, game.Run.Get<CupUpload>().PendingPoints));
        Assert.True(game.Await(game.Run.Get<CupUpload>().Send()));
        Assert.Equal((15, 15), (TournamentPref.CurrentCup,
            FetchLeaderboard(game).rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId())!.Score));
    }

    [Theory]
    [InlineData(1, DifficultyUi.Normal, 1)]
    [InlineData(5, DifficultyUi.Normal, 1)]
    [InlineData(9, DifficultyUi.Difficult, 2)]
    [InlineData(21, DifficultyUi.Super, 2)]
    [InlineData(29, DifficultyUi.Difficult, 2)]
    public void HardLevelsGiveDoubleCups(int level, DifficultyUi difficulty, int times)
    {
        using var game = new ContestGame();
        while (TournamentPref.CurrentLevel < level) TournamentLevels.GoToNextLevel();
        Assert.Equal(difficulty, TournamentLevels.GetCurrentLevelDifficulty());
        Assert.Equal([10 * times, 7 * times, 5 * times, 3 * times, 3 * times], ((int[])[1, 2, 3, 4, 9])
            .Select(turn => TournamentLevels.GetCupByPlayedTurn(turn, difficulty)));
    }

    [Fact]
    public void DrawnLevelsStartEasyAndEachFourthIsHard()
    {
        using var game = new ContestGame();
        TournamentLevels.ChooseBoardForCurrentLevel();
        var first = ChampionsPref.DrawnBoards!;
        var kinds = first.Select(number => game.Run.Get<LevelSource>().Load(number).LevelDifficulty).ToList();
        Assert.Equal((25, DifficultyLevel.Easy), (kinds.Count, kinds[0]));
        Assert.Equal([4, 8, 12, 16, 20, 24], kinds.Index().Where(kind => kind.Item >= DifficultyLevel.Hard).Select(kind => kind.Index));
        TournamentPref.CurrentLevel = 26;
        TournamentLevels.ChooseBoardForCurrentLevel();
        Assert.NotEqual(first, ChampionsPref.DrawnBoards);
    }

    [Fact]
    public void TournamentLevelHasItsOwnDifficultyAndNoLesson()
    {
        using var game = new ContestGame();
        while (TournamentPref.CurrentLevel < 21) TournamentLevels.GoToNextLevel();
        (CoreContainer.GameLevelController.LevelTypeData, CoreContainer.GameLevelController.LoadedLevelNumber) =
            (LevelType.EndLevelTournament, 1);
        game.Run.Scenes.Open(LevelScene.Path);
        game.Run.Play(4);
        Assert.Null(game.Run.Root.FindBelow<Spotlight>());
        var played = MainContainer.CurrentLevelStateModel;
        Assert.Equal((21, DifficultyUi.Super, DifficultyUi.Normal),
            (played.LevelNumber, CoreContainer.LevelManager!.CurrentLevelData.DifficultyUi, played.LevelUiDifficulty));
    }

    [Fact]
    public void CollectedItemsAreStoredWithTheWinAndThoseOfBonusTimeWithTheDialog()
    {
        using var game = new ContestGame();
        Join(game);
        var running = ChampionsPref.JoinedContest!;
        running.RewardContent.ServerConfig =
            new() { IsActive = true, IsCustomItemCollect = true, CollectItemType = (int)Wemble.Board.ItemType.SolidColorYellow };
        ChampionsPref.JoinedContest = running;
        game.OpenMap();
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        game.Tap("play");
        var level = game.Play();
        var items = level.Object.Find<LevelCollectors>()!.Tournament;
        var tile = level.Grid.Cells.Select(cell => cell.CurrentItem).First(item => item?.ItemType == items.Kind)!;
        items.Collect(tile);
        foreach (var target in level.Targets.GetTargets())
            while (!target.IsReached) level.Targets.Decrease(target.Type, target.Color);
        game.Until("the win is stored", () => TournamentLogic.Cups == 1);
        items.Collect(tile);
        game.Win(level);
        game.Until("all has arrived", () => ChampionsPref.ScoreIncreaseInServer == 0);
        Assert.Equal((true, items.TotalItemCollected), (items.TotalItemCollected >= 2, TournamentPref.CurrentCup));
    }

    [Fact]
    public void EntryPriceIsTakenOnce()
    {
        using var game = new ContestGame();
        game.OpenMap();
        TournamentServerConfig.SaveTournamentConfigFromData(new() { IsActive = true, HasEntryCoin = true, EntryCoin = 500 });
        MainContainer.MetaInventory.CurrentCoin = 300;
        game.Show<TournamentStartPopup>(TournamentStartPopup.Path).JoinsAutomatically = true;
        game.Tap("pay");
        Assert.Equal((true, 300), (Top is ShopBundlePopup, Coins));
        MainContainer.PopupManager.RemoveLastDialog();

        MainContainer.MetaInventory.CurrentCoin = 600;
        game.World.Faults.Add(Trouble("/player/challenge/add", "500"));
        game.Tap("pay");
        game.WaitFor<PurchaseFeedback>().CloseSelf();
        game.Tap("go on");
        game.WaitFor<TournamentLeaderboardPopup>();
        Assert.Equal(100, Coins);
    }

    [Fact]
    public void GiftsComeOneAfterAnotherAndOnlyOnce()
    {
        using var game = new ContestGame();
        Join(game);
        game.OpenMap();
        (ChampionsPref.LastMedalCount, TournamentPref.CurrentGoldMedal) = (2, 16);
        var (coins, rockets) = (Coins, MainContainer.MetaInventory.Rocket);
        int first = TournamentConfig.Current.GiftConfigs[0].mData.RewardItems.Coins();
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        game.UnpackGift();
        Assert.Equal((coins + first, rockets), (Coins, MainContainer.MetaInventory.Rocket));
        game.UnpackGift();
        game.Run.Play(3);
        Assert.Equal((true, coins + first, rockets + 1), (Top is TournamentLeaderboardPopup, Coins, MainContainer.MetaInventory.Rocket));
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(31, false)]
    public void OfferedContestIsStoredForHalfAnHour(int minutes, bool isUsed)
    {
        using var game = new ContestGame();
        game.Await(TournamentLogic.Current.FetchNewContest());
        game.Run.Clock.Shift(TimeSpan.FromMinutes(minutes));
        Assert.Equal((isUsed, isUsed), (ChampionsPref.JoinableContest != null, game.Run.Get<Prefs>().Has("tournament_current_active")));
    }

    [Theory, MemberData(nameof(Troubles))]
    public void FailedJoinShowsAnErrorAndTheNextTapJoins(string trouble)
    {
        using var game = new ContestGame();
        game.OpenMap();
        game.Show<TournamentStartPopup>(TournamentStartPopup.Path);
        foreach (string path in (string[])["/player/set-username", "/player/set-avatar", "/player/challenge/add"])
        {
            game.World.Faults.Add(Trouble(path, trouble));
            game.Tap("go on");
            game.WaitFor<PurchaseFeedback>().CloseSelf();
            game.WaitFor<TournamentStartPopup>();
        }
        game.Tap("go on");
        game.WaitFor<TournamentLeaderboardPopup>();
        Assert.Single(FetchLeaderboard(game).rankData, row => row.Username == "Sara");
    }

    [Theory]
    [InlineData("Sara")]
    [InlineData(null)]  // joins after the profile dialog
    public void SilentServerIsNotTakenForOneWithoutAContest(string? name)
    {
        using var game = new ContestGame(name: name);
        game.OpenMap();
        game.Show<TournamentStartPopup>(TournamentStartPopup.Path);
        game.Run.Clock.Shift(TimeSpan.FromMinutes(31));  // the offer is too old now, so the server is asked again
        game.World.Faults.Add(new("/challenge/get-all") { Status = 500 });
        game.Tap("go on");
        if (name == null)
        {
            game.WaitFor<TournamentUsernamePopup>();
            game.Hand.Type("Sara");
            game.Run.Play(.1);
            game.Tap("confirm");
            game.WaitFor<ProfilePopup>();
            game.Tap("go on");
        }
        game.WaitFor<PurchaseFeedback>();
        game.Run.Play(1);  // the clock below the message goes on
        Assert.True(game.Hand.Sees(LocalizationTerms.Fixed.Tournament.ServerIsUpdating));
    }

    [Theory, MemberData(nameof(Troubles))]
    public void CupsCountOnceWhateverHappensToTheirUpload(string trouble)
    {
        using var game = new ContestGame();
        Join(game, cups: 20);
        game.World.Faults.Add(Trouble("/player/challenge/inc-score", trouble));
        game.Run.Get<CupUpload>().Add(10);
        Assert.False(game.Await(game.Run.Get<CupUpload>().Send()));
        TournamentLogic.Current.IncreaseScore(7);
        Assert.True(game.Await(game.Run.Get<CupUpload>().Send()));
        Assert.Equal((37, 37, 0), (TournamentPref.CurrentCup, FetchLeaderboard(game).rankData.Single(row => row.Username == "Sara")
            .Score, ChampionsPref.ScoreIncreaseInServer));
    }

    [Theory, MemberData(nameof(Troubles))]
    public void FailedClaimLosesNothingAndTheNextOneGivesThePrize(string trouble)
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        int coins = CoinsEarned, prize = PrizeOf(rank: 1);
        game.World.Faults.Add(Trouble("/player/challenge/update/claim", trouble));
        Assert.False(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        Assert.Equal((5000, coins), (TournamentPref.CurrentCup, CoinsEarned));
        Assert.Null(game.Await(TournamentClaim.ClaimUserReward()).ErrorMessage);
        Assert.Equal(coins + prize, CoinsEarned);
    }

    [Fact]
    public void ClaimThatCannotBeSavedIsNotSentAndCanBeRepeated()
    {
        using var folder = new TempFolder();
        var inTheWay = Directory.CreateDirectory(Path.Combine(folder, "wemble.key.new"));
        using var game = new ContestGame(data: folder);
        game.Await(TournamentLogic.Current.FetchNewContest());
        game.Await(TournamentLogic.Current.Join(ChampionsPref.JoinableContest!, withReminder: false));
        game.Run.Clock.Shift(TimeSpan.FromDays(7));
        var claim = game.Await(TournamentClaim.ClaimUserReward());
        Assert.Equal((false, LocalizationTerms.Save.Full.Text, 0),
            (claim.IsFinal, claim.ErrorMessage, game.RequestsTo("update/claim")));
        inTheWay.Delete();
        game.Run.Play(12);
        Assert.Null(game.Await(TournamentClaim.ClaimUserReward()).ErrorMessage);
    }

    [Fact]
    public void PlayerWhoseClockIsAheadKeepsPlayingWithoutAnError()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        TournamentPref.CurrentGoldMedal = 4;
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.Run.WithServer(game.World, TimeSpan.FromDays(5));
        TournamentLogic.Current.SwitchToClaimIfOver();
        var claim = game.Await(TournamentClaim.ClaimUserReward());
        TournamentLogic.Current.SwitchToClaimIfOver();
        Assert.Equal((false, null, 5000, 4, false), (claim.IsFinal, claim.ErrorMessage, TournamentPref.CurrentCup,
            TournamentPref.CurrentGoldMedal, ChampionsPref.IsClaimMode));
    }

    /// <summary>The clock was ahead for a while, and is right now.</summary>
    [Fact]
    public void ClaimThatComesTooSoonShowsTheRemainingTimeAgain()
    {
        using var game = new ContestGame();
        Join(game);
        game.Run.Clock.Shift(ChampionsPref.FinishTime!.Value - game.Run.Clock.Utc - TimeSpan.FromHours(3));
        ChampionsPref.IsClaimMode = true;
        Assert.False(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        Assert.Equal((false, ChampionsPref.FinishTime), (ChampionsPref.IsClaimMode, TournamentLogic.Current.ExpectedEnd));
    }

    [Fact]
    public void LateCupsAreExplainedAndPointsOfAGiftCodeCountInTheNextContest()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        TournamentLogic.Current.IncreaseScore(10);
        game.Until("the server has refused them", () => ChampionsPref.IsClaimMode);
        Assert.Equal((LocalizationTerms.Fixed.Tournament.ScoreAfterEnd, 5000), (TournamentLogic.Current.Error, TournamentLogic.Cups));

        TournamentLogic.Current.AddGiftCodePoints(7);
        Assert.True(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        Join(game);
        Assert.Equal((null, 7), (TournamentLogic.Current.Error, TournamentPref.CurrentCup));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(false, -6)]
    public void LatePointsOfAGiftCodeCountInTheNextContest(bool isServerDown, int hoursBehind)
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        if (isServerDown) game.World.Faults.Add(new("/player/challenge/inc-score") { IsUnreachable = true });
        else game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.Run.Clock.Shift(TimeSpan.FromHours(hoursBehind));
        TournamentLogic.Current.AddGiftCodePoints(7);
        game.Run.Play(2);
        if (isServerDown) game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.World.Faults.Clear();
        TournamentLogic.Current.CheckAndStartTournament();
        game.Until("it is over", () => ChampionsPref.IsClaimMode);
        Assert.True(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        Join(game);
        Assert.Equal(7, TournamentPref.CurrentCup);
    }

    [Fact]
    public void ForgottenContestIsFoundAgainAndGivesItsPrizeOnce()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        ChampionsPref.ResetCurrentTournament();
        MainContainer.MetaInventory.LastLevel = 60;
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.World.Faults.Add(Trouble("/player/challenge/get-all", "offline"));
        TournamentLogic.Current.CheckAndStartTournament();
        game.Run.Play(1);
        TournamentLogic.Current.CheckAndStartTournament();
        game.Until("it is found", () => ChampionsPref.IsClaimMode);
        int coins = CoinsEarned, prize = PrizeOf(rank: 1);
        game.World.Faults.Add(Trouble("/player/challenge/update/claim", "lost"));
        Assert.False(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        game.Await(TournamentClaim.ClaimUserReward());
        Assert.Equal(coins + prize, CoinsEarned);
    }

    [Fact]
    public void ServerThatLostThePlayersEntryGetsAllCupsAgain()
    {
        using var game = new ContestGame();
        Join(game, cups: 20);
        game.World.InTransaction(db => db.Run($"delete from champion_entries"));
        game.Run.Get<CupUpload>().Add(10);
        Assert.False(game.Await(game.Run.Get<CupUpload>().Send()));
        Assert.True(game.Await(game.Run.Get<CupUpload>().Send()));
        Assert.Equal(20 + 10, FetchLeaderboard(game).rankData.Single(row => row.Username == "Sara").Score);
    }

    [Fact]
    public void ServerThatLosesEachScoreGetsOnlyOneRepetition()
    {
        using var game = new ContestGame();
        Join(game, cups: 50);
        game.World.InTransaction(db =>
            db.Run($"create trigger forgetful after update of score on champion_entries begin update champion_entries set score = 0; end"));
        game.World.InTransaction(db => db.Run($"update champion_entries set score = 0"));
        int before = game.RequestsTo("inc-score");
        TournamentLogic.Current.IncreaseScore(10);
        game.Run.Play(5);
        Assert.Equal(2, game.RequestsTo("inc-score") - before);
    }

    [Fact]
    public void ScoreThatArrivesDuringTheClaimChangesTheRank()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.World.Faults.Add(new("/player/challenge/update/claim") { LateSeconds = 2 });
        int coins = CoinsEarned, prize = PrizeOf(rank: 2);
        var claim = TournamentClaim.ClaimUserReward();
        game.Run.Play(1);
        game.World.InTransaction(db =>
        {
            db.Run($"insert into champions (player, name) values ('other', 'Bita')");
            db.Run($"insert into champion_entries (week, player, score, since) select week, 'other', 6000, since from champion_entries");
        });
        game.Await(claim);
        Assert.Equal(coins + prize, CoinsEarned);
    }

    [Fact]
    public void RestoredServerGivesNoPrizeAgain()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        Assert.True(game.Await(TournamentClaim.ClaimUserReward()).IsFinal);
        game.World.InTransaction(db => db.Run($"update champion_entries set claimed = 0"));
        TournamentLogic.Current.CheckAndStartTournament();
        game.Run.Play(2);
        Assert.False(ChampionsPref.IsUserAddedToTournament);
    }

    [Fact]
    public void BannedPlayerIsNotAskedToClaimAgain()
    {
        using var game = new ContestGame();
        Join(game, cups: 5000);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.World.InTransaction(db => db.Run($"update champions set banned = 1"));
        Assert.Equal(LocalizationTerms.Fixed.Tournament.AccountBlocked, game.Await(TournamentClaim.ClaimUserReward()).ErrorMessage);
        TournamentLogic.Current.CheckAndStartTournament();
        game.Run.Play(2);
        Assert.False(ChampionsPref.IsUserAddedToTournament);
    }

    [Fact]
    public void ContestContinuesIfTheServerDoesNotKnowIt()
    {
        using var game = new ContestGame();
        Join(game, cups: 20);
        ChampionsPref.CurrentTournamentName = "another-servers";
        game.OpenMap();
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        game.Run.Play(2);
        Assert.Equal((true, 20), (ChampionsPref.IsUserAddedToTournament, TournamentPref.CurrentCup));
    }

    [Fact]
    public void OlderPrizeThatIsFoundDuringAJoinDoesNotEndTheNewContest()
    {
        using var game = new ContestGame();
        Join(game, cups: 20);
        ChampionsPref.ResetCurrentTournament();
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        Assert.True(game.Await(TournamentLogic.Current.FetchNewContest()));
        game.World.Faults.Add(new("/player/challenge/add") { LateSeconds = 2 });
        var joining = TournamentLogic.Current.Join(ChampionsPref.JoinableContest!, withReminder: false);
        TournamentLogic.Current.CheckAndStartTournament();
        game.Until("the older one is found", () => ChampionsPref.IsClaimMode);
        Assert.True(game.Await(joining));
        Assert.False(ChampionsPref.IsClaimMode);
    }

    [Fact]
    public void FirstOfOverlappingPrizesCounts()
    {
        using var game = new ContestGame();
        Join(game);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.World.InTransaction(db => db.Run($"update champion_entries set claimed = 1"));
        var running = ChampionsPref.JoinedContest!;
        running.RewardContent.rewardConfig.reward =
            [.. from it in ((int Min, int Max)[])[(1, 1), (2, 10), (5, 20)] select new RewardInfo { MinPos = it.Min, MaxPos = it.Max,
                RewardItems = [new(RewardType.Coin, it.Max)] }];
        (ChampionsPref.JoinedContest, ChampionsPref.IsClaimSent) = (running, true);
        int seventh = FetchLeaderboard(game).rankData[6].Score + 1;
        game.World.InTransaction(db => db.Run($"update champion_entries set score = {seventh}"));
        int coins = CoinsEarned;
        game.Await(TournamentClaim.ClaimUserReward());
        Assert.Equal(coins + 10, CoinsEarned);
    }

    [Fact]
    public void RequestsFailAfterFortySeconds()
    {
        using var game = new ContestGame();
        game.World.Faults.Add(new("/") { NeverAnswers = true });
        var (claim, table) = (TournamentApi.Claim("any"), TournamentApi.LeaderboardData("any", 100));
        game.Run.Play(39);
        Assert.False(claim.IsCompleted || table.IsCompleted);
        Assert.Equal(("", null), (game.Await(claim).Failure, game.Await(table).Failure));
    }

    [Theory]
    [InlineData("/leader-board", "half", "End Tournament Loaderboard List:{")]
    [InlineData("/player/challenge/add", "offline", "End Tournament Add User :The connection")]
    [InlineData("/player/challenge/inc-score", "offline", "End Tournament IncScore : Network Error: The connection")]
    [InlineData("/player/challenge/inc-score", "half", "End Tournament IncScore : Server Error: {")]
    public void AFailedRequestIsReportedByItsName(string path, string trouble, string report)
    {
        using var game = new ContestGame();
        game.World.Faults.Add(Trouble(path, trouble));
        game.Await(path switch
        {
            "/leader-board" => TournamentApi.LeaderboardData("any", 100),
            "/player/challenge/inc-score" => TournamentApi.IncreaseScore("any", 1),
            _ => TournamentApi.AddUserChallenge("any") as Task,
        });
        Assert.StartsWith(report, game.Run.Get<EventJournal>().Events[^1].Detail, StringComparison.Ordinal);
    }

    [Fact]
    public void ClaimNeedsOneRequestIfTheRankIsBeyondTheTable()
    {
        using var game = new ContestGame();
        Join(game);
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        ChampionsPref.CurrentPosition = 1500;
        var settled = game.Await(TournamentClaim.ClaimUserReward());
        Assert.Equal((true, 0, 0, 1),
            (settled.IsFinal, settled.Presents.Count, game.RequestsTo("leader-board"), game.RequestsTo("claim")));
    }

    [Fact]
    public void SeveralPresentsOpenBeforeADialogThatWaits()
    {
        using var game = new ContestGame();
        game.OpenMap();
        MainContainer.PopupManager.RemoveAllDialogs();
        Present.ShowAll([.. new[] { 10, 20 }.SelectMany(coins => Present.CreateAndSave("test", [new(RewardType.Coin, coins)]))]);
        MainContainer.PopupManager.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        foreach (var next in new[] { typeof(GiftUnpackerPopup), typeof(TaskInboxPopup) })
        {
            var gift = MainContainer.PopupManager.Top!;
            game.Run.PlayUntil(() =>
            {
                if (!gift.IsGone) game.Hand.TryTap("go on");
                return gift.IsGone;
            });
            game.Run.Step();
            Assert.IsType(next, Assert.Single(game.Run.Root.FindAllBelow<BasePopup>()));
        }
    }

    [Fact]
    public void PlayerWhoWinsNoPrizeIsToldSo()
    {
        using var game = new ContestGame();
        Join(game, cups: 10);
        game.OpenMap();
        game.Run.Clock.Shift(TimeSpan.FromDays(5));
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        game.Tap(LocalizationTerms.General.Utils.Claim);
        game.Run.Play(3);
        Assert.Equal((false, true), (ChampionsPref.IsUserAddedToTournament, game.Hand.Sees(LocalizationTerms.Contest.Champions.NoPrize)));
    }

    [Fact]
    public void FailedTableShowsAnErrorUntilARetrySucceeds()
    {
        using var game = new ContestGame();
        Join(game, cups: 200);
        game.OpenMap();
        game.World.Faults.Add(Trouble("/leader-board", "500"));
        var table = game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path).Object.FindBelow<Table>()!;
        Assert.True(game.Hand.Sees(LocalizationTerms.General.Error.LoadingData));
        game.Tap("retry");
        game.Run.Play(.5);
        Assert.False(game.Hand.Sees(LocalizationTerms.General.Error.LoadingData));
        Assert.Equal((100, 1), (table.Lines.Count, table.Lines.Count(line => !line.IsResident)));
        Assert.Equal(table.Lines.Single(line => line.IsOwn).Rank, ChampionsPref.CurrentPosition);
    }

    [Fact]
    public void CupsThatAreNotSentYetDoNotChangeTheSavedRank()
    {
        using var game = new ContestGame();
        Join(game, cups: 200);
        game.OpenMap();
        int rank = FetchLeaderboard(game).rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId())!.Rank;
        game.World.Faults.Add(new("/player/challenge/inc-score") { IsUnreachable = true });
        TournamentLogic.Current.IncreaseScore(5000);
        var table = game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path).Object.FindBelow<Table>()!;
        Assert.Equal((1, rank), (table.Lines.Single(line => line.IsOwn).Rank, ChampionsPref.CurrentPosition));
    }

    [Fact]
    public void IdleTableStoresNothing()
    {
        using var game = new ContestGame();
        Join(game, cups: 200);
        game.OpenMap();
        game.Show<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        var prefs = game.Run.Get<Prefs>();
        string[] Stored() =>
            [.. prefs.Names.Where(name => name.StartsWith("tournament_", StringComparison.Ordinal))
            .Select(name => $"{name} {prefs.Int(name)} {prefs.Text(name)}")];
        string[] before = Stored();
        game.Run.Play(3);
        Assert.Equal(before, Stored());
    }

    /// <summary>If the ranks were final when the player left, the rank stays taken. Otherwise its prize would be given twice.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 2)]
    public void DeletedAccountLeavesBothContestsAndNoNameRemains(int daysLater, int rank)
    {
        using var sara = new ContestGame(name: "Sara");
        Join(sara, cups: 9000);
        RaceTests.Racing(9000, game: sara);
        using var bita = new ContestGame(name: "Bita", world: sara.World);
        Join(bita, cups: 8000);
        RaceTests.Racing(8000, game: bita);
        string group = RocketTournamentPref.Name!;
        using (sara.Run.Enter())
        {
            sara.OpenMap();
            sara.Run.Clock.Shift(TimeSpan.FromDays(daysLater));
            sara.Until("connected", () => Wemble.Online.JwtUtility.IsConnected);
            sara.Run.Watch(MainContainer.SaveSystemManager.DeleteAccount(), "deleting");
            sara.Until("the game begins anew", () => sara.Run.Get<Restart>().IsRequested);
        }
        bita.Run.Clock.Shift(TimeSpan.FromDays(daysLater));
        var race = bita.Await(RaceServer.ListRecords(group)).Value!;
        Assert.Equal((rank, rank, 30), (FetchLeaderboard(bita).Position, race.Find(record => record.IsOwn)!.Rank, race.Count));
        Assert.Equal(0,
            bita.World.InTransaction(db =>
            db.One<int>($"select (select count(*) from champions where name = 'Sara') + (select count(*) from tournament_records where metadata like '%Sara%')")));
    }

    [Fact]
    public void EachOfFivePlayersWithWrongClocksGetsTheirPrizeOnce() =>
        Assert.Empty(Wemble.Stage.ContestClocks.PlayAWeek(seed: 1, rounds: 5));

    [Fact]
    public void KilledGamesLoseNoPrizeAndGetNoneTwice() => Assert.Empty(Wemble.Stage.ContestKills.PlayAWeek(seed: 1, kills: 12));
}
