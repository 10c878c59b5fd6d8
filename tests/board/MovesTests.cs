using Wemble.Board;

namespace Wemble.Tests.Board;

public class MovesTests
{
    [Fact]
    public void AMoveIsChargedWhenTheBoardHasSettled()
    {
        using var board = new TestBoard("rr", "bp", "ry", "gg");
        board.Settle();
        board.Tap(0, 3);
        board.Run.Step();
        Assert.True(board.Grid.FallManager.IsAnyItemFalling);
        Assert.Equal(20, board.Level.MoveCount);
        board.Settle();
        Assert.Equal("__\nrr\nbp\nry", board.ToString());
        Assert.Equal(19, board.Level.MoveCount);
    }

    [Fact]
    public void ALoneTileCostsNoMove()
    {
        using var board = new TestBoard("rb", "gg");
        board.Settle();
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(20, board.Level.MoveCount);
    }
}
