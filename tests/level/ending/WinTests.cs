using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public sealed class WinTests : InFolder
{
    static void WinHardLevel(PlayedLevel played)
    {
        LevelRewardConfig.Current.HardLevelCoin = 40;
        played.Level.CurrentLevelData.DifficultyUi = DifficultyUi.Difficult;
        played.Level.MoveCount = 6;
        played.Win();
    }

    [Fact]
    public void WonLevelGivesTheCoinsThatItsDialogShowsAndReturnsToTheMap()
    {
        using var played = new PlayedLevel();
        int coins = played.Inventory.CurrentCoin;
        WinHardLevel(played);
        played.Until(() => played.Dialog is WinPopup);
        played.Run.Play(1);
        Assert.True(played.Hand.Sees(Kit.Digits(46)));
        Assert.Equal((coins, 0), (played.Inventory.CurrentCoin, played.Inventory.CurrentStar));

        played.Hand.Tap(LocalizationTerms.General.Utils.Continue);
        played.Until(() => played.Run.Scenes.IsOpen("Meta"));
        Assert.Equal((coins + 46, 1, 5), (played.Inventory.CurrentCoin, played.Inventory.CurrentStar, played.Inventory.LastLevel));
    }

    [Fact]
    public void WinningMoveDoesNotCountAsASavedMove()
    {
        using var played = new PlayedLevel(number: 0);
        played.Start(7, withLesson: false);
        int coins = played.Inventory.CurrentCoin + LevelRewardConfig.Current.GetCoinByLevelDifficulty(DifficultyUi.Normal);
        played.Level.MoveCount = 11;
        played.Level.Grid.UserClickOnCell(played.Level.Grid.ChainManager.Chains.First().Cells[0]);
        played.WinUntilDialog();
        played.TapOnToTheMap();
        Assert.Equal(coins + 10, played.Inventory.CurrentCoin);
    }

    [Theory]
    [InlineData(0.02)]
    [InlineData(3)]
    [InlineData(15)]
    public void RewardIsGivenOnceIfTheGameIsKilledDuringTheCelebration(double seconds)
    {
        int coins;
        using (var played = new PlayedLevel(data: folder))
        {
            coins = played.Inventory.CurrentCoin;
            played.Level.SpendMove();
            WinHardLevel(played);
            played.Run.Play(seconds);
            Assert.Equal((false, 0), (GameLoopPref.ReserveToAddCoinAndStar, GameLoopPref.ReserveCoin));
        }
        for (int start = 0; start < 2; start++)
        {
            using var next = new PlayedLevel(number: 0, data: folder);
            Assert.Equal((coins + 46, 1, 5, 5),
                (next.Inventory.CurrentCoin, next.Inventory.CurrentStar, next.Inventory.LastLevel, next.Inventory.Heart));
        }
    }

    sealed class FailingStep : BaseWinStep
    {
        public override IEnumerator<Wait> Show()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("the step");
        }
    }

    [Fact]
    public void ErrorInAFeaturePreventsNeitherTheRewardNorTheReturnToTheMap()
    {
        using var played = new PlayedLevel(strict: false);
        played.Level.AttemptSockets.Won.Add(FeaturesType.HotStreak, () => throw new InvalidOperationException("the win"));
        played.Level.AttemptSockets.WinSteps.Add(FeaturesType.HotStreak, () => new FailingStep());
        WinHardLevel(played);
        played.TapOnToTheMap();
        Assert.Equal((2000 + 46, 1, 5), (played.Inventory.CurrentCoin, played.Inventory.CurrentStar, played.Inventory.LastLevel));
        Assert.Equal(2, played.Run.Log.Count(line => line.StartsWith("error in", StringComparison.Ordinal)));
    }

    [Fact]
    public void TapSkipsBonusTimeButNotTheCheerBeforeItAndCostsNoCoins()
    {
        using var played = new PlayedLevel();
        WinHardLevel(played);
        played.Run.Play(1.5);
        Assert.False(played.Hand.TryTap("hurry"));
        played.Until(() => played.Hand.TryTap("hurry"));
        played.Run.Play(1.5);
        Assert.IsType<WinPopup>(played.Dialog);
        played.TapOnToTheMap();
        Assert.Equal(2000 + 46, played.Inventory.CurrentCoin);
    }

    [Theory]
    [InlineData("double", 92)]
    [InlineData("go on", 46)]
    public void DoubledCoinsAreOwedAtOnceAndTheOfferEndsWithTheRewardScreen(string first, int coins)
    {
        using (var played = new PlayedLevel(data: folder))
        {
            played.Run.OfferVideos();
            WinHardLevel(played);
            played.Until(() => played.Dialog is WinPopup);
            played.Run.Play(2);
            played.Hand.Tap(first);
            played.Run.Play(.1);
            Assert.False(played.Hand.TryTap("double"));
        }
        using var next = new PlayedLevel(number: 0, data: folder);
        Assert.Equal(2000 + coins, next.Inventory.CurrentCoin);
    }

    [Fact]
    public void VideoDoublesTheCoins()
    {
        using var played = new PlayedLevel();
        played.Run.OfferVideos();
        WinHardLevel(played);
        played.Until(() => played.Dialog is WinPopup);
        played.Run.Play(2);
        played.Hand.Tap("double");
        played.Run.Play(1.5);
        Assert.True(played.Hand.Sees(Kit.Digits(92)));
        played.Hand.Tap("go on");
        played.Until(() => played.Run.Scenes.IsOpen("Meta"));
        Assert.Equal((2000 + 92, 92), (played.Inventory.CurrentCoin, played.Run.Get<ResourceJournal>().Balance(Currencies.Coin)));
    }
}
