using Wemble.Board;
using Wemble.DevTools;
using Wemble.Stage;
using Wemble.Tests.Board;

namespace Wemble.Tests.DevTools;

/// <summary>What the table of levels counts, and which figures it reports as wrong.</summary>
public class JudgingTests
{
    [Theory]
    [InlineData(PlayedBy.Special, ItemType.Rocket, Deed.Plays, 0, ItemType.None, true)]
    [InlineData(PlayedBy.Special, ItemType.Bomb, Deed.Plays, 0, ItemType.None, false)]
    [InlineData(PlayedBy.Combo, ItemType.None, Deed.Plays, 0, ItemType.None, false)]
    [InlineData(PlayedBy.Group, ItemType.None, Deed.Takes, 1, ItemType.Crate, false)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Takes, 1, ItemType.Crate, true)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Takes, 2, ItemType.Crate, false)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Hits, 2, ItemType.Crate, true)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Hits, 3, ItemType.Crate, false)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Serves, 2, ItemType.None, true)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Serves, 3, ItemType.None, false)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Brings, 1, ItemType.Crate, false)]
    [InlineData(PlayedBy.Tap, ItemType.None, Deed.Ferries, 1, ItemType.None, false)]
    public void ARocketThatBreaksOneCrateAndCracksAnotherKeepsOnlyThesePromises(PlayedBy by, ItemType special, Deed deed, int count,
        ItemType of, bool isKept)
    {
        using var board = new TestBoard(["_r__", "bb_y"],
            model => model.LevelTargets.AddRange([new(ItemType.Crate, MatchType.None, 3), new(ItemType.SolidColorRed, MatchType.Red, 5)]));
        board.Put(2, 1, RuntimeTileType.Crate, layers: 1);
        board.Put(2, 0, RuntimeTileType.Crate, layers: 1);
        board.Put(3, 0, RuntimeTileType.Crate, layers: 2);
        board.Put(0, 0, RuntimeTileType.Rocket);
        board.Settle();
        var tap = new TapWatch(board.Grid, board[0, 0]);
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(isKept, new Promise("", by, special, deed, count, of, Times: 1).IsKeptBy(tap));
    }

    [Fact]
    public void SpecialThatWasThereAtTheStartIsNotCounted()
    {
        using var board = new TestBoard("rrrrr_", "bbygyg");
        board.Put(5, 0, RuntimeTileType.Rocket, layers: 1);
        board.Settle();
        var tally = new SpecialTally(board.Grid);
        Assert.Equal([(0, 0), (1, 0), (1, 1)], new[] { Tap(5), Tap(3), Tap(3) });

        (int, int) Tap(int column)
        {
            board.Run.Step();
            tally.Count(board[column, 0]);
            board.Tap(column, 0);
            board.Settle();
            return (tally.MadeCount, tally.TappedCount);
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(13)]
    [InlineData(24)]
    public void FollowingALessonKeepsThePromiseOfItsLevel(int number)
    {
        var promise = LevelPlan.All().Find(plan => plan.Number == number)!.Promise;
        Assert.Equal(promise.Times, GameResult.Play($"{number}", seed: 1, run => new RandomMind(run.Get<BotChance>()), promise: promise)
            .PromisedTaps);
    }

    [Fact]
    public void PlannerTapsTheGroupThatReachesTheLastTarget()
    {
        using var board = new TestBoard(["rrrrbb", "rrrryy"],
            model => model.LevelTargets.Add(new(ItemType.SolidColorRed, MatchType.Red, 1)));
        board.Settle();
        Assert.Equal(MatchType.Red, new PlannerMind(board.Run.Get<BotChance>()).Choose(board.Grid)!.CurrentItem!.MatchType);
    }

    static LevelRow RowWithGoodFigures(int number, DifficultyUi looks = DifficultyUi.Normal) => new(
        new(number, "", looks, "", new("", PlayedBy.Combo, ItemType.None, Deed.Plays, 0, ItemType.None, 1)), Moves: 20, MovesForAim: 20,
        new("", 1000, WinShare: .85, MovesLeft: 14, Taps: 15, Shuffles: .04, MaxTapsWithoutProgress: 7, SpecialsTapped: .65,
            Milliseconds: 1),
        SpreadOfMoves: 1.8, PromiseKept: 51, CasualWins: 51, HintWins: 99.9, RandomWins: 60);

    [Fact]
    public void FiguresAtTheirLimitsAreAccepted() => Assert.Empty(RowWithGoodFigures(6).Remarks());

    [Fact]
    public void EachFigureBeyondItsLimitIsReported()
    {
        var row = RowWithGoodFigures(6);
        row = row with
        {
            PlannerGames = row.PlannerGames with
            {
                WinShare = .849, MovesLeft = 15, Shuffles = .05, MaxTapsWithoutProgress = 8, SpecialsTapped = .651,
            },
            SpreadOfMoves = 1.81, PromiseKept = 50, CasualWins = 50,
        };
        Assert.Equal(["too hard", "too many moves left", "long without progress", "too many specials tapped", "luck decides", "shuffles",
            "thinking helps little", "a wall for beginners", "promise not kept"], row.Remarks());
    }

    [Theory]
    [InlineData(4, DifficultyUi.Normal, "too hard, what blinks can lose it")]
    [InlineData(5, DifficultyUi.Normal, "too hard")]
    [InlineData(19, DifficultyUi.Difficult, "too easy, too many moves left")]
    [InlineData(49, DifficultyUi.Super, "too easy, too many moves left, luck decides")]
    public void EachKindOfLevelHasItsOwnLimits(int number, DifficultyUi looks, string misses) =>
        Assert.Equal(misses, string.Join(", ", RowWithGoodFigures(number, looks).Remarks()));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void PlayerWhoFollowsTheHintsWinsTheFirstLevels(int number) =>
        Assert.All(Enumerable.Range(1, 15),
            seed => Assert.True(GameResult.Play($"{number}", seed, run => new HintMind(run.Get<BotChance>())).IsWon, $"Seed {seed}"));
}
