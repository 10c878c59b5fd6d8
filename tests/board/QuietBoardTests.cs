using Wemble.Board;

namespace Wemble.Tests.Board;

public class QuietBoardTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LargestGroupIsHintedAfterTwoSecondsWithoutMovement(bool isBlocked)
    {
        using var board = new TestBoard("rrrrrr", "gggbyb");
        board.Settle();
        board.Grid.HintManager.Reset();
        board.Run.Play(2);
        Assert.Null(board.Grid.HintManager.LastShown);
        var falls = board.Grid.FallManager;
        var blocker = isBlocked ? falls.FallBlocker : falls.MechanicAnimation;
        using (blocker.Hold(board.Grid)) board.Run.Step();  // the two seconds begin again after a blocked frame
        board.Run.Play(1.9);
        Assert.Null(board.Grid.HintManager.LastShown);
        board.Run.Play(.2);
        Assert.Equal(6, board.Grid.HintManager.LastShown!.Size);
    }

    [Fact]
    public void HintAppearsOnlyWithoutTaps()
    {
        using var board = new TestBoard("rrggbb");
        var hints = board.Grid.HintManager;
        board.Run.Play(1.8);
        board.Tap(0, 0);
        board.Run.Play(1.8);
        Assert.Null(hints.LastShown);
        board.Run.Play(.4);
        Assert.NotNull(hints.LastShown);
    }

    [Fact]
    public void ShuffleKeepsTheSameTiles()
    {
        using var board = new TestBoard("rgry", "grgb", "ypyp");
        var tiles = TilesOf(board);
        Assert.True(board.Grid.ShuffleManager.IsAnyItemShuffling);
        Assert.True(board.Run.PlayUntil(() => board.Grid.IsSettled));
        Assert.Equal(tiles.ToHashSet(), TilesOf(board).ToHashSet());
        Assert.All(board.Grid.Cells, cell => Assert.Equal(cell, cell.CurrentItem!.CurrentCell));
        Assert.NotEmpty(board.Grid.ChainManager.Chains);
    }

    [Fact]
    public void NoShuffleStartsWhileRocketsStillFly()
    {
        using var board = new TestBoard(["_rgry", "_grgb", "ypypy", "pypyp"], level =>
        {
            foreach (int upper in new[] { 0, 1 }) level.CellDatas[upper].TileType = RuntimeTileType.Rocket;
        });
        board.Settle();
        bool isShuffledEarly = false;
        board.Grid.ShuffleManager.ShuffleStarted += () => isShuffledEarly |= board.Grid.SpecialsAtWork.Any;
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(19, board.Level.MoveCount);
        Assert.False(isShuffledEarly);
    }

    [Fact]
    public void TilesThatCanNeverPairGetARocketAfterThreeShuffles()
    {
        using var board = new TestBoard("r r r");
        int shuffles = 1;  // the first one begins before the test listens
        board.Grid.ShuffleManager.ShuffleStarted += () => shuffles++;
        Assert.True(board.Run.PlayUntil(() => board.Grid.IsSettled));
        Assert.Equal(3, shuffles);
        Assert.Single(board.Grid.Cells, cell => cell.CurrentItem is { ItemType: ItemType.Rocket });
    }

    [Fact]
    public void TilesThatCanPairDoSoAtTheFourthShuffleAtLatest()
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            using var board = new TestBoard(["r g b y p o rg"], null, seed);
            int shuffles = 1;
            board.Grid.ShuffleManager.ShuffleStarted += () => shuffles++;
            Assert.True(board.Run.PlayUntil(() => board.Grid.IsSettled));
            Assert.InRange(shuffles, 1, 4);
            Assert.DoesNotContain(board.Grid.Cells, cell => cell.CurrentItem is { ItemType: ItemType.Rocket });
        }
    }

    [Fact]
    public void BoardAcceptsNoTapsDuringAShuffle()
    {
        using var board = new TestBoard("rgry", "grgb", "ypyp");
        Assert.True(board.Grid.ShuffleManager.IsAnyItemShuffling);
        Assert.False(board.Grid.AcceptsTaps);
    }

    /// <summary>
    /// The last tile reaches its target after the board has looked for moves in that frame. The board must not count as settled before the
    /// shuffle.
    /// </summary>
    [Fact]
    public void BoardIsNotSettledWhileAShuffleIsDue()
    {
        using var board = new TestBoard(["rrgbgb"], model => model.LevelTargets.Add(new(ItemType.SolidColorRed, MatchType.Red, 5)));
        board.Tap(0, 0);
        board.Run.Step();
        Assert.True(board.Run.PlayUntil(() => board.Grid.IsSettled));
        Assert.Contains(board.Grid.Cells, cell => cell.IsIncludedInAnyChain || cell.CurrentItem is RocketTile);
    }

    static List<CellContent> TilesOf(TestBoard board) => [.. board.Grid.Cells.Select(cell => cell.CurrentItem!)];

    [Fact]
    public void BoardWithoutTilesIsNotShuffled()
    {
        using var board = new TestBoard("__", "__");
        board.Run.Play(3);
        Assert.False(board.Grid.ShuffleManager.IsAnyItemShuffling);
        Assert.Equal(GridState.Idle, board.Grid.CurrentState);
    }

    [Fact]
    public void BubbleIsRemovedOnlyByTheGroupOfItsTile()
    {
        using var board = new TestBoard("ryy", "rgb");
        board[0, 0].AddBubble();
        board.Settle();
        board.Tap(1, 0);
        board.Settle();
        Assert.True(board[0, 0].HasBubble);
        board.Tap(0, 1);
        Assert.False(board[0, 0].HasBubble);
    }

    [Fact]
    public void TileFliesToItsTargetAndCountsWhenItArrives()
    {
        using var board = new TestBoard(["rrg", "gby"], model => model.LevelTargets.Add(new(ItemType.SolidColorRed, MatchType.Red, 5)));
        board.Settle();
        board.Tap(0, 0);
        Assert.Equal(2, board.Level.ItemsMovingToTarget.Count);
        Assert.False(board[0, 0].HasContent);
        Assert.Equal(5, board.Level.Targets.GetRemainingTargetCount(ItemType.SolidColorRed, MatchType.Red));
        board.Settle();
        Assert.Equal(3, board.Level.Targets.GetRemainingTargetCount(ItemType.SolidColorRed, MatchType.Red));
        Assert.Equal(0, board.Grid.LevelBuilder.ItemInBoard(ItemType.SolidColorRed));
    }
}
