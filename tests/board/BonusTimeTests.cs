/*
 * Plays the bonus time at the end of a level, in which moves left over turn tiles into rockets,
 * and checks that it reports its end exactly once, whether it runs through or is skipped.
 */
using Wemble.Board;

namespace Wemble.Tests.Board;

public class BonusTimeTests
{
    [Theory]
    [InlineData(10, "rbrb", 4)]
    [InlineData(2, "rbrb", 2)]
    [InlineData(0, "rbrb", 0)]
    public void MovesLeftBecomeRockets(int moves, string tiles, int rockets)
    {
        // The extra cell at the end is for the bomb. Ten moves on four tiles make only four
        // rockets, yet the move count still drops to 0.
        using var board = new TestBoard($"{tiles}_");
        board.Put(tiles.Length, 0, RuntimeTileType.Bomb);
        board.Level.MoveCount = moves;
        var bonus = board.Grid.Object.Add(new BonusTime(board.Grid));
        int made = 0, ends = 0;
        board.Grid.LevelBuilder.RocketCreated += _ => made++;
        bonus.Finished += () => ends++;
        bonus.StartAnimateMove();
        Assert.True(board.Run.PlayUntil(() => ends > 0, atMost: 20));
        // Two more seconds would reveal a late rocket or a second ending.
        board.Run.Play(seconds: 2);
        Assert.Equal((rockets, 0, 1), (made, board.Level.MoveCount, ends));
        Assert.False(board[tiles.Length, 0].HasContent);  // the special that was there has fired too
    }

    [Fact]
    public void SkippingEndsBonusTimeOnce()
    {
        using var board = new TestBoard("rbrbrbrbrbrb");
        var bonus = board.Grid.Object.Add(new BonusTime(board.Grid));
        int ends = 0;
        bonus.Finished += () => ends++;
        bonus.StartAnimateMove();
        board.Run.Play(seconds: 1);
        bonus.Skip();
        bonus.Skip();
        // This leaves time for the skipped animation to end by itself as well, which would raise
        // the count to 2.
        board.Run.Play(seconds: 15);
        Assert.Equal(1, ends);
        Assert.False(board.Grid.FallManager.IsPaused);
    }
}
