/*
 * Checks when DifficultyManager makes a level easier or harder, by other refills or by one move
 * less. Some tests play levels through PlayedLevel to build up wins and losses. Others call Start,
 * which writes the player's history directly and then opens level 19 once. The history lives in
 * DifficultyPref, the inventory and the stored purchase time, and has to be in place before the
 * scene opens, as the decision falls while the level starts.
 */
using Wemble.Level;
using Wemble.Shop;

namespace Wemble.Tests.Level;

public sealed class DifficultyTests : InsideRun
{
    /// <summary>Starts a hard level that has both easier and harder spawn lists.</summary>
    /// <param name="prepare">Sets what the player has and did before this level.</param>
    static DifficultyManager Start(Action prepare, out LevelParts level)
    {
        var run = Run.Current;
        Game.Prepare(run);
        CoreContainer.GameLevelController.LoadedLevelNumber = 19;
        LevelParts built = null!;
        run.Get<LevelScene>().Built += parts =>
        {
            built = parts;
            var data = parts.Level.CurrentLevelData;
            // The easier and harder refills share this one list, so tests that use Start tell them
            // apart by IsLevelGetHarder and not by the list.
            SpwanDataModel list = new() { RuntimeSpawnItems = [new() { Type = SpawnType.Red, percent = 100 }] };
            data.HasDDAHardLevel = true;
            data.SpawnModelHard = list;
            data.HasDDAEasyRound1 = true;
            data.SpawnModelEasyRound1 = list;
        };
        // Runs after Game.Prepare, and before the scene opens so that the new level sees its
        // values.
        prepare();
        run.Scenes.Open(LevelScene.Path);
        run.Play(seconds: 1);
        level = built;
        return built.Root.Find<DifficultyManager>()!;
    }

    /// <summary>
    /// Null means that the level keeps its usual refills.
    /// </summary>
    static SpwanDataModel? RefillsOf(PlayedLevel played) => played.Run.Root.FindBelow<DifficultyManager>()!.AdjustedRefills;

    [Fact]
    public void PlayersWhoKeepLosingALevelGetItsEasierRefills()
    {
        using var played = new PlayedLevel(number: 24);
        int losses = 0;
        // Stops at the first level with other refills, or after 5 losses, which then fails the
        // range below.
        for (; RefillsOf(played) == null && losses < 5; losses++)
        {
            // A retry brings a new LevelManager. Comparing with the old one keeps the wait from
            // ending on the level that was just lost.
            var lost = played.Level;
            played.GiveUp();
            played.Until(() => played.Hand.TryTap("play"));
            played.Until(() => played.Level != lost && played.Level is { LoadingState.Any: false, Grid.IsSettled: true });
        }
        // The number of losses before help is drawn at random, so both 3 and 4 are right.
        Assert.InRange(losses, 3, 4);
        Assert.Same(played.Level.CurrentLevelData.SpawnModelEasyRound1, RefillsOf(played));
    }

    [Fact]
    public void SevenWinsInARowBringTheHarderRefills()
    {
        using var played = new PlayedLevel(number: 0);
        for (int number = 23; number < 30; number++)
        {
            played.Start(number, withLesson: false);
            // Levels 23 to 29 are the seven wins. Each still starts with the usual refills, which
            // proves that six wins are not enough.
            Assert.Null(RefillsOf(played));
            played.WinUntilDialog();
        }
        played.Start(30);
        Assert.NotEmpty(RefillsOf(played)!.RuntimeSpawnItems);
        Assert.Same(played.Level.CurrentLevelData.SpawnModelHard, RefillsOf(played));
    }

    [Theory]
    [InlineData(39_999, 0)]
    [InlineData(40_000, 1)]
    public void RichPlayersGetOneMoveLess(int wealth, int movesLess)
    {
        var difficulty = Start(() =>
        {
            var stock = MainContainer.MetaInventory;
            stock.Rocket = stock.Bomb = stock.Disco = stock.Rake = stock.Trowel = stock.WaterPipe = 1;
            // Six items, one of each, are worth 2 * 2333 = 4666. The coins are therefore 35,333 or
            // 35,334, and the total lies just below the limit or exactly on it.
            stock.CurrentCoin = wealth - 2 * (433 + 633 + 1267);  // boosters and tools count as much as their price
        }, out var level);
        // GetLevelMove gives the moves that the level is meant to have and MoveCount those that
        // the player got, so the difference is what was taken away.
        Assert.Equal(movesLess, level.Level.CurrentLevelData.GetLevelMove(level.Level) - level.Level.MoveCount);
        Assert.Equal(movesLess == 1, difficulty.IsLevelGetHarder);
    }

    /// <summary>
    /// A purchase 23.9 hours ago protects the refills, one 24.1 hours ago no longer does. A stored
    /// time that cannot be read counts as no recent purchase. The move is lost in each case.
    /// </summary>
    [Theory]
    [InlineData(23.9, false)]
    [InlineData(24.1, true)]
    [InlineData(0, true, "soon")]
    public void RichPlayersWhoPaidWithinADayKeepTheUsualRefillsButLoseAMove(double hoursAgo, bool isHarder, string? storedTime = null)
    {
        var difficulty = Start(() =>
        {
            MainContainer.MetaInventory.CurrentCoin = 40_000;
            SODatabase.SetLastPurchaseTime();
            if (storedTime != null) Run.Get<Prefs>().Set("LastPurchaseTimeKey", storedTime);
            // The purchase is stored at the present time and the clock moved on afterwards, which
            // makes it hoursAgo old when the level starts.
            Run.Clock.Shift(TimeSpan.FromHours(hoursAgo));
        }, out var level);
        Assert.Equal((isHarder, 1), (difficulty.CanOverideDifficulty,
            level.Level.CurrentLevelData.GetLevelMove(level.Level) - level.Level.MoveCount));
    }

    [Fact]
    public void WhetherAPlayerIsRichIsDecidedOncePerLevel()
    {
        using var played = new PlayedLevel(number: 19);
        played.Inventory.CurrentCoin = 40_000;
        played.Start(19);
        // The first start of level 19 already decided this, so the new coins change nothing on a
        // retry.
        Assert.False(DifficultyPref.IsUserRich);
        // Recording another level makes the next start of 19 count as a new level, and the coins
        // are looked at again.
        DifficultyPref.UpdateLeveData(20);
        played.Start(19);
        Assert.True(DifficultyPref.IsUserRich);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void OnlyTestersSeeWhyALevelIsEasierOrHarder(int shown)
    {
        Start(() => Run.Get<Prefs>().Set("difficulty_manager_debugger_shown", shown), out _);
        Run.Play(3);
        Assert.Equal(shown == 1, Hand.Sees("other refills: False"));
    }

    /// <summary>
    /// Three days away are enough and two are not, but 32 are too many, so the help for absence has
    /// an upper limit as well.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, false)]
    [InlineData(6, 0, 0, true)]
    [InlineData(0, 3, 0, true)]
    [InlineData(0, 2, 0, false)]
    [InlineData(0, 32, 0, false)]
    [InlineData(0, 0, 7, true)]
    public void LossesAndDaysMakeALevelEasierAndWinsMakeItHarder(int losses, int days, int wins, bool changes)
    {
        var difficulty = Start(() =>
        {
            for (int i = 0; i < losses; i++) DifficultyPref.IncreaseLoseCount(19);
            for (int i = 0; i < wins; i++) DifficultyPref.IncreaseWinCount();
            // The level is recorded before the clock moves, so that the player seems to have been
            // stuck on it for that many days.
            DifficultyPref.UpdateLeveData(19);
            Run.Clock.Shift(TimeSpan.FromDays(days));
        }, out _);
        // Losses and days change the level without making it harder, which means easier; only the
        // wins set IsLevelGetHarder.
        Assert.Equal((changes, wins > 0), (difficulty.CanOverideDifficulty, difficulty.IsLevelGetHarder));
    }

    [Fact]
    public void WinsAndLossesInARowAreCounted()
    {
        using var played = new PlayedLevel();
        played.Win();
        Assert.Equal((1, 0), (DifficultyPref.GetWinCount(), DifficultyPref.GetLoseCount()));
        played.Start(5);
        played.Level.SpendMove();
        CoreContainer.LevelExit!.ExitCurrentLevel();
        // Leaving after a spent move counts as a loss and sets the wins in a row back to 0.
        Assert.Equal((0, 1), (DifficultyPref.GetWinCount(), DifficultyPref.GetLoseCount()));
    }

    [Fact]
    public void RandomThresholdStaysBelowItsUpperBoundAndIsDrawnOnce()
    {
        var draws = new SortedSet<int>();
        for (int seed = 0; seed < 40; seed++)
        {
            // Each seed gets a run of its own, as a stored draw would otherwise be returned again.
            using var run = new Run(new() { Seed = seed });
            using var here = run.Enter();
            int drawn = DifficultyPref.GetOrDrawLossesBeforeHelp(true, 2, 4);
            draws.Add(drawn);
            // Different bounds must not matter any more, because the first draw was stored.
            Assert.Equal(drawn, DifficultyPref.GetOrDrawLossesBeforeHelp(true, 5, 9));
        }
        // The upper bound 4 is never drawn. The set is sorted, so the order of the seeds plays no
        // part.
        Assert.Equal([2, 3], draws);
    }
}
