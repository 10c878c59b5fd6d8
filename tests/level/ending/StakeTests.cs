using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Events;
using Wemble.Level;
using Wemble.Passes;
using Wemble.Ui;
using Lose = LocalizationTerms.Core.Popup.LevelLose;
using Win = LocalizationTerms.Core.Popup.LevelWin;

namespace Wemble.Tests.Level;

/// <summary>How a level ends while passes, events or a tournament are active.</summary>
public sealed class StakeTests : IDisposable
{
    readonly PlayedLevel played = new(number: 0);

    public void Dispose() => played.Dispose();

    void Start() => played.Start(5, withLesson: false);

    /// <param name="medals">What a win gives at the first attempt.</param>
    /// <param name="medalsAfterLoss">What it gives at later attempts.</param>
    static void ActivatePass(Pass pass, int medals, int medalsAfterLoss)
    {
        pass.IsCurrentlyActivated = true;
        pass.IsTutorialDone = true;
        pass.MedalsTable = [new() { medalCount = medals }, new() { maxTry = 99, medalCount = medalsAfterLoss }];
    }

    static void ActivateHotStreak(int wins)
    {
        HotStreakPref.IsActive = true;
        HotStreakPref.Level = wins;
    }

    static void ActivateTournament() => CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;

    BeginnersLuckLogic ActivateBeginnersLuck()
    {
        var luck = played.Run.Get<BeginnersLuckLogic>();
        luck.ActivateNow();
        luck.OnLevelStart(4);
        luck.OnWin(4, DifficultyUi.Normal);
        return luck;
    }

    /// <summary>Closes the shown page of the lose dialog. The next one must have this text, and no heart may be taken yet.</summary>
    void CloseAndExpect(string words)
    {
        played.Hand.Tap("close");
        played.Run.Play(.4);
        Assert.True(played.Hand.Sees(words), words);
        Assert.Equal(5, played.Inventory.Heart);
    }

    [Fact]
    public void GivingUpFirstShowsWhatElseItCostsOneByOneAndThenTakesIt()
    {
        ActivateHotStreak(2);
        var luck = ActivateBeginnersLuck();
        ActivatePass(MainContainer.SeasonPassContainer, 5, 3);
        ActivatePass(MainContainer.MiniSeasonPassContainer, 2, 1);
        Start();
        played.Lose();
        foreach (string words in new[] { Lose.HotStreak, Lose.BeginnersLuck, Lose.SeasonPoints, Lose.MiniSeasonPoints, Lose.YouLostHeart })
            CloseAndExpect(words);
        played.Until(() => played.Dialog is LevelStartPanelManager);
        Assert.Equal((4, 0, 0, true),
            (played.Inventory.Heart, HotStreakLogic.GetLevel(), luck.MedalCount, MainContainer.LastLevelStateModel.LoseLastLevel));
    }

    [Fact]
    public void OnlyWhatThePlayerWouldLoseIsShownAndMedalsStayVisibleWithTheHeart()
    {
        ActivateHotStreak(0);
        ActivateBeginnersLuck();
        ActivatePass(MainContainer.SeasonPassContainer, 1, 1);
        Start();
        played.Lose();
        CloseAndExpect(Lose.BeginnersLuck);
        CloseAndExpect(Lose.YouLostHeart);
        Assert.True(played.Hand.Sees(Lose.BeginnersLuck));
    }

    [Fact]
    public void AfterTheFirstWarningPlayersCanPayToContinueButNotWatchAVideo()
    {
        ActivateHotStreak(2);
        played.Run.OfferVideos();
        Start();
        played.Lose();
        CloseAndExpect(Lose.HotStreak);
        Assert.False(played.Hand.TryTap("watch"));
        played.Hand.Tap("continue");
        played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
        Assert.Equal(2, HotStreakLogic.GetLevel());
    }

    [Theory]
    [InlineData("free", "off", 2, "gifts")]
    [InlineData("free", "off", 1, "hearts")]
    [InlineData("free", "paid", 2, "gifts")]
    [InlineData("free", "free", 2, "mini")]
    [InlineData("paid", "off", 2, "")]
    [InlineData("off", "off", 2, "")]
    public void ActivePassAdvertisesItsPaidTrackWithTheFirstWarning(string season, string mini, int hearts, string card)
    {
        foreach (var (pass, track) in new (Pass, string)[] { (MainContainer.SeasonPassContainer, season),
            (MainContainer.MiniSeasonPassContainer, mini) })
            (pass.IsCurrentlyActivated, pass.IsPremiumPurchased, pass.IsTutorialDone) = (track != "off", track == "paid", true);
        (string Name, string Words)[] cards = [("gifts", Lose.SeasonGifts), ("hearts", Lose.SeasonHearts), ("mini", Lose.MiniSeasonHearts)];
        string Seen() => string.Concat(cards.Where(c => played.Hand.Sees(c.Words)).Select(c => c.Name));
        ActivateHotStreak(1);
        played.Inventory.Heart = hearts;
        Start();
        played.Lose();
        Assert.Equal("", Seen());
        played.Hand.Tap("close");
        played.Run.Play(.4);
        Assert.Equal(card, Seen());
    }

    [Fact]
    public void CollectedItemsAndCurrencyAreShownBeforeTheyAreLost()
    {
        var controller = CoreContainer.GameLevelController;
        controller.IsCollectItemModeForRocketTournamentActive = true;
        controller.GetCollectItemTypesForRocketTournament = [ItemType.Rocket];
        ActivateCurrency();
        Start();
        var collectors = played.Level.Object.Find<LevelCollectors>()!;
        played.Level.Grid.Cells.First(cell => cell.CurrentItem?.ItemType == ItemType.Rocket)
            .CurrentItem!.Hit(HitType.SpecialItem, MatchType.None);
        played.Run.Play(3);
        CollectCurrency(collectors);
        played.Lose();
        CloseAndExpect(Kit.Times(collectors.RocketTournament.TotalItemCollected));
        CloseAndExpect(Kit.Times(collectors.CurrencyCollectedCount));
        CloseAndExpect(Lose.YouLostHeart);
    }

    void ActivateCurrency()
    {
        MainContainer.CurrencyInfoModel.IsActive = true;
        MainContainer.CurrencyInfoModel.Sprite = played.Run.Get<Pictures>().Of("pine-cone");
        MainContainer.CurrencyCollectionModel.MaxCount = 1000;
        MainContainer.CurrencyCollectionModel.Chance = 100;
    }

    /// <summary>Collects more than 3, because all other numbers in the dialog are smaller.</summary>
    void CollectCurrency(LevelCollectors collectors) => played.Until(() =>
    {
        played.Level.Grid.Cells.FirstOrDefault(cell => cell.CurrentItem is SolidColor { HasCurrencyTag: true })?.Hit(HitType.SpecialItem);
        return collectors.CurrencyCollectedCount > 3;
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void QuitDialogShowsAStreakInsteadOfTheTargets(bool hasStreak)
    {
        ActivateHotStreak(hasStreak ? 1 : 0);
        Start();
        played.Level.SpendMove();
        CoreContainer.LevelExit!.QuiteLevel();
        played.Run.Play(.4);
        Assert.Equal((hasStreak, !hasStreak),
            (played.Hand.Sees(Lose.HotStreak), played.Hand.Sees(LocalizationTerms.Core.Popup.ExitLevel.Reminds)));
    }

    [Fact]
    public void TournamentLevelGivesFewerCupsAfterALossAndNoStar()
    {
        ActivateTournament();
        ActivateHotStreak(1);
        Start();
        played.Lose();
        CloseAndExpect(LocalizationTerms.Contest.Champions.NextTry);
        CloseAndExpect(Lose.YouLostHeart);
        played.Until(() => played.Dialog is LevelStartPanelManager);
        foreach (var (cups, goldMedals) in new[] { (7, 0), (7 + 10, 1) })
        {
            Start();
            played.WinUntilDialog();
            played.TapOnToTheMap();
            Assert.Equal((cups, goldMedals, 0, 5), (Wemble.Tournaments.TournamentLogic.Cups, TournamentPref.CurrentGoldMedal,
                played.Inventory.CurrentStar, played.Inventory.LastLevel));
        }
    }

    [Theory]
    [InlineData(1, "۱۰", true)]
    [InlineData(2, "۷", false)]
    public void TournamentShowsCupsAndMedalBeforeBonusTime(int attempt, string cups, bool hasMedal)
    {
        ActivateTournament();
        (TournamentPref.LastLevelPlayedCount, TournamentPref.CurrentGoldMedal) = (attempt, 776);
        Start();
        int moves = played.Level.MoveCount;
        played.Win();
        played.Run.Play(3.8);
        Assert.Equal((true, hasMedal, moves), (SeesCups(), played.Hand.Sees("۷۷۷"), played.Level.MoveCount));
        played.Until(() => played.Level.MoveCount < moves);
        Assert.False(SeesCups());

        bool SeesCups() => played.Run.Root.FindAllBelow<Label>().Any(label => label.Text == cups);
    }

    [Fact]
    public void PassesGetTheirPointsBeforeTheAdvertAfterAWin()
    {
        Pass season = MainContainer.SeasonPassContainer, mini = MainContainer.MiniSeasonPassContainer;
        ActivatePass(season, 5, 3);
        ActivatePass(mini, 2, 1);
        var luck = ActivateBeginnersLuck();
        var pointsAtAdverts = new List<int>();
        played.Run.Get<StandInAds>().EndAtOnce();
        (WinInterstitialAdController.GetConfig()!.minLevel, WinInterstitialAdController.GetConfig()!.rate) = (1, 1);
        played.Run.Logged += line =>
        {
            if (line.EndsWith("opened 'Win' ad.", StringComparison.Ordinal)) pointsAtAdverts.Add(season.CollectedPoint);
        };
        Start();
        played.WinUntilDialog();
        Assert.Equal((5, 2), (season.CollectedPoint, luck.MedalCount));
        played.TapOnToTheMap();
        Assert.Equal((5, 5, 2), (season.CollectedPoint, season.PointClaimedFromLevel, mini.CollectedPoint));
        Assert.Equal([5], pointsAtAdverts);
    }

    [Fact]
    public void PagesAfterAWinKeepTheirOrderAndExplanationsAppearOnce()
    {
        ActivateHotStreak(2);
        PiggyBankPrefs.IsActive = true;
        ABTestRepository.BeginnersLuckActivision.Set(0);
        (EventSunflowerPref.IsSunflowerActive, EventSunflowerPref.Wins, EventSunflowerRewardModel.Current.RewardItems[1]) =
            (true, 7, [new(RewardType.Rake, 2)]);

        Assert.Equal(["reward", "streak", "bank explained", "bank", "flower explained", "flower", "gift"], StepsOfAWin());
        Assert.Equal((500, 8, 2), (PiggyBankPrefs.CoinCount, EventSunflowerPref.Wins, played.Inventory.Rake));
        Assert.Equal(["reward", "bank", "flower"], StepsOfAWin());
        Assert.Equal((1000, 9, 2), (PiggyBankPrefs.CoinCount, EventSunflowerPref.Wins, played.Inventory.Rake));
    }

    List<string> StepsOfAWin()
    {
        (string Name, string Words)[] pages =
        [
            ("bank explained", Win.PiggyBank.WinPiggyBankTutorial), ("flower explained", Win.SunFlower.WinSunflowerTutorial1),
            ("reward", Win.Title),
            ("streak", Win.WinHotstreakTextPart1), ("bank", LocalizationTerms.General.Popup.PiggyBank.IconTitle),
            ("flower", Win.SunFlower.Title),
        ];
        var seen = new List<string>();
        Start();
        played.WinUntilDialog();
        for (int taps = 0; taps < 100 && !played.Run.Scenes.IsOpen("Meta"); taps++)
        {
            string? page = played.Dialog is GiftUnpackerPopup ? "gift" : pages.FirstOrDefault(p => played.Hand.Sees(p.Words)).Name;
            if (page != null && !seen.Contains(page)) seen.Add(page);
            played.Hand.TryTap("go on");
            played.Run.Play(.3);
        }
        return seen;
    }

    [Fact]
    public void BackKeyClosesWinPagesButNotTheExplanationOfThePiggyBank()
    {
        PiggyBankPrefs.IsActive = true;
        Start();
        played.WinUntilDialog();
        for (int i = 0; i < 5; i++)
        {
            played.Hand.Key(EditKey.Back);
            played.Run.Play(1);
        }
        Assert.True(played.Hand.Sees(Win.PiggyBank.WinPiggyBankTutorial));
    }
}
