using Wemble.Board;
using Wemble.DevTools;
using Wemble.Level;
using Wemble.Tests.Board;
using Wemble.Tests.Level;

namespace Wemble.Tests.DevTools;

public class BotTests
{
    /// <summary>Bombs stand where the row has no tile.</summary>
    [Theory]
    [InlineData("__rrrrrgg", 1)]
    [InlineData("_brrrrrgg", 6)]
    [InlineData("_brgg", 4)]
    [InlineData("rb_g", 2)]
    public void BotPrefersACombinationThenALargeGroupThenASmallOneThenASpecial(string row, int tapped)
    {
        using var board = new TestBoard([row], level =>
        {
            foreach (var cell in level.CellDatas.Where(cell => cell.TileType == RuntimeTileType.Empty))
                cell.TileType = RuntimeTileType.Bomb;
        });
        for (int seed = 0; seed < 10; seed++) Assert.Equal(board[tapped, 0], new SimpleMind(new Random(seed)).Choose(board.Grid));
    }

    [Fact]
    public void BotWaitsUntilTheLevelIsReadyAndPlaysUntilNoMoveIsLeft()
    {
        using var level = new TestLevel(30);
        level.Run.Step();
        level.Level.MoveCount = 3;
        int taps = 0;
        level.Grid.TapAccepted += _ => taps++;
        CoreContainer.BotAgent!.StartRunning();
        level.Run.Play(seconds: 2.4);
        Assert.Equal(0, taps);
        Assert.True(level.Run.PlayUntil(() => BotLog(level).Contains("Bot: Level State Finished"), atMost: 20));
        Assert.Equal((3, 0), (taps, level.Level.MoveCount));
        Assert.Equal(["Bot: Init", "Bot: Start View Grid", "Bot: Start Find ", "Bot: Start Find ", "Bot: Start Find ",
            "Bot: Level State Finished"], BotLog(level));
    }

    /// <summary>
    /// In levels 3 and 4, the lessons also want a rocket and a pinwheel to be tapped while there are groups. In level 10, the trowel must
    /// be used on a crate.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(10)]
    public void BotFinishesLevelsWhoseLessonsIgnoreMostTaps(int number)
    {
        using var level = new TestLevel(number, hasLesson: true);
        CoreContainer.BotAgent!.StartRunning();
        Assert.True(level.Run.PlayUntil(() => level.Level.recentlyStateChanged, atMost: 120));
    }

    [Fact]
    public void StoppedBotMakesNoMoreMovesEvenIfItWasStartedTwice()
    {
        using var level = new TestLevel(30);
        var bot = CoreContainer.BotAgent!;
        bot.StartRunning();
        bot.StartRunning();
        Assert.True(level.Run.PlayUntil(() => level.Level.MovesSpent == 1, atMost: 20));
        bot.Stop();
        level.Settle();
        int spent = level.Level.MovesSpent;
        level.Run.Play(seconds: 8);
        Assert.Equal((spent, "Bot: Force Stop"), (level.Level.MovesSpent, BotLog(level)[^1]));
    }

    static List<string> BotLog(TestLevel level) => [.. level.Run.Log.Where(line => line.StartsWith("Bot:", StringComparison.Ordinal))];
}
