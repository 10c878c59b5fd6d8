using Wemble.Board;

namespace Wemble.Tests.Board;

public class MovesTests
{
    [Fact]
    public void AMoveIsSpentWhenTheBoardHasSettled()
    {
        using var board = new TestBoard("bb", "bp", "ry", "gg");
        board.Settle();
        board.Tap(0, 3);
        board.Run.Step();
        Assert.True(board.Grid.FallManager.IsAnyItemFalling);
        Assert.Equal(20, board.Level.MoveCount);
        board[0, 1].OnCellClicked();  // ignored, because the board still moves
        board.Settle();
        Assert.Equal("__\nbb\nbp\nry", board.ToString());
        Assert.Equal(19, board.Level.MoveCount);
    }

    [Fact]
    public void SecondTapOnTwoCombinedRocketsCostsNoSecondMove()
    {
        using var board = TestBoard.Empty(9, 1);
        board.Put(0, 0, RuntimeTileType.Rocket);
        board.Put(1, 0, RuntimeTileType.Rocket);
        board.Tap(0, 0);
        Assert.True(board.Run.PlayUntil(() => board.Level.MoveCount == 19));
        Assert.True(board[0, 0].HasContent && board.Grid.AcceptsTaps);
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(19, board.Level.MoveCount);
    }

    [Fact]
    public void TapOnALoneTileCostsNoMove()
    {
        using var board = new TestBoard("rb", "gg");
        board.Settle();
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(20, board.Level.MoveCount);
    }
}
