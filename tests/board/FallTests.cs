using System.Numerics;
using Wemble.Board;

namespace Wemble.Tests.Board;

public class FallTests
{
    [Theory]
    [InlineData(1, 12)]
    [InlineData(3, 19)]
    public void FallTakesTheExpectedNumberOfFrames(int cells, int expectedFrames)
    {
        var fall = new Fall();
        var place = new Vector3(0, 10, 0);
        for (int i = 1; i <= cells; i++) fall.AddTarget(new(0, 10 - i, 0));
        int frames = 1;
        while (!fall.Advance(ref place, 1 / 60f))
        {
            frames++;
            Assert.True(place.Y >= 10 - cells, "The item is drawn below the cell where it lands.");
        }
        Assert.Equal(expectedFrames, frames);
        Assert.Equal(10 - cells, place.Y);
    }

    /// <summary>On the board, a falling item gets its next position in each frame. This must not slow it down.</summary>
    [Theory]
    [InlineData(1, 12)]
    [InlineData(3, 19)]
    public void FallOnTheBoardTakesTheSameNumberOfFrames(int cells, int expectedFrames)
    {
        using var board = TestBoard.Empty(1, cells + 1);
        var tile = board.Put(0, 0, RuntimeTileType.SolidColor, MatchType.Red);
        int frames = 0;
        do
        {
            board.Run.Step();
            frames++;
        }
        while (tile.IsFalling);
        Assert.Equal((expectedFrames, board[0, cells].Position), (frames, tile.Object.Position));
    }

    [Fact]
    public void FallIsNeverFasterThanThirtyUnitsASecond()
    {
        var fall = new Fall();
        var place = new Vector3(0, 100, 0);
        fall.AddTarget(Vector3.Zero);
        float fastest = 0;
        while (!fall.Advance(ref place, 1 / 60f)) fastest = MathF.Max(fastest, fall.Velocity);
        Assert.Equal(30, fastest);
    }

    [Fact]
    public void ItemsFallAcrossAMissingCell()
    {
        using var board = new TestBoard("ryy", "b r", "__y");
        board.Settle();
        Assert.Equal("__y\nr r\nbyy", board.ToString());
    }

    [Fact]
    public void ItemsLeaveAPortalJustAboveItsEntryCellWhereNoOthersFallIn()
    {
        using var board = new TestBoard(["rg", "yr", "_r", "__"], model =>
        {
            var portal = model.CellDatas[3];  // the lowest cell of the left column leads to the lowest cell of the right column
            portal.IsPortalExitPoint = true;
            portal.PortalEnterX = 1;
            portal.PortalEnterY = 3;
        });
        var lowest = board.Grid.Cells.Select(cell => cell.CurrentItem!).First(item => item is { MatchType: MatchType.Yellow });
        Assert.Null(board[1, 2].FirstExistingBottomCell);
        float highest = 0;
        Assert.True(board.Run.PlayUntil(() =>
        {
            if (lowest.Object.Position.X > .5f) highest = MathF.Max(highest, lowest.Object.Position.Y);
            return lowest.CurrentCell == board[1, 3] && !lowest.IsFalling;
        }));
        Assert.InRange(highest, board[1, 3].Position.Y + .5f, board[1, 3].Position.Y + 1);
        board.Settle();
        Assert.Equal("_g\n_r\n_r\nry", board.ToString());
    }

    [Fact]
    public void TilesThatSpawnQuicklyKeepTheirDistance()
    {
        using var board = new TestBoard(["_", "_", "_"], TestBoard.Refill);
        Assert.True(board.Run.PlayUntil(() => board[0, 0].HasContent && board[0, 1].HasContent));
        float distance = board[0, 0].CurrentItem!.Object.Position.Y - board[0, 1].CurrentItem!.Object.Position.Y;
        Assert.InRange(distance, 1.55f, 1.65f);
    }

    [Fact]
    public void NothingFallsIntoACellUntilAllItsBlocksAreReleased()
    {
        using var board = new TestBoard(["rr", "gg"], TestBoard.Refill);
        var first = board[0, 1].BlockFalls(board.Grid);
        var second = board[0, 1].BlockFalls(board.Grid);
        first.Dispose();
        board[0, 1].Hit(HitType.SpecialItem);
        board.Run.Play(1);
        Assert.False(board[0, 1].HasContent);
        second.Dispose();
        board.Settle();
        Assert.True(board[0, 1].HasContent);
    }
}
