using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

public class ComboTests
{
    const double Frame = 1 / 60.0;

    /// <summary>
    /// Puts specials into a column, from the centre of the board downwards, and joins them. B is a bomb, and H and V are a horizontal and a
    /// vertical rocket. Returns the cells that the combo hits, with the seconds since it appeared.
    /// </summary>
    static List<(int X, int Y, double Time)> HitsOf(string specials, Action<TestBoard>? meanwhile = null)
    {
        using var board = TestBoard.Empty();
        Probe.Fill(board);
        for (int i = 0; i < specials.Length; i++)
            board.Put(4, 4 + i, specials[i] == 'B' ? RuntimeTileType.Bomb : RuntimeTileType.Rocket, layers: specials[i] == 'V' ? 1 : 0);
        board.Tap(4, 4);
        Assert.True(board.Run.PlayUntil(() => board[4, 4].CurrentItem is ICombo));
        double start = board.Run.Clock.Time;
        var hits = Probe.Fill(board, (4, 4));
        meanwhile?.Invoke(board);
        board.Settle();
        Assert.Equal(19, board.Level.MoveCount);
        return [.. hits.Select(hit => (hit.X, hit.Y, hit.Time - start))];
    }

    /// <param name="rows">How many rows on each side of the combo's own row are hit. -1 means that its own row isn't hit either.</param>
    /// <param name="columns">The same for columns.</param>
    [Theory]
    [InlineData("HV", 0, 0, 16, .07, .25)]
    [InlineData("BH", 1, -1, 26, 1, 1.25)]
    [InlineData("BV", -1, 1, 26, 1, 1.25)]
    [InlineData("BHV", 1, 1, 44, 1, 1.25)]
    public void RocketCombosHitWholeRowsAndColumns(string specials, int rows, int columns, int cells, double firstHit, double lastHit)
    {
        var hits = HitsOf(specials);
        Assert.All(hits, hit => Assert.True(Math.Abs(hit.Y - 4) <= rows || Math.Abs(hit.X - 4) <= columns));
        Assert.Equal(cells, hits.DistinctBy(hit => (hit.X, hit.Y)).Count());
        Assert.Equal(firstHit, hits[0].Time, tolerance: 1.1 * Frame);
        Assert.Equal(lastHit, hits[^1].Time, tolerance: 1.1 * Frame);
    }

    [Fact]
    public void DoubleBombHitsItsSquareOnceEvenIfItIsHitAgain()
    {
        var hits = HitsOf("BB", board => board[4, 4].Hit(HitType.SpecialItem));
        Assert.Equal((48, 48), (hits.Count, hits.DistinctBy(hit => (hit.X, hit.Y)).Count()));
        Assert.All(hits, hit => Assert.True(Math.Abs(hit.X - 4) <= 3 && Math.Abs(hit.Y - 4) <= 3));
        Assert.All(hits, hit => Assert.Equal(1.75, hit.Time, tolerance: 1.1 * Frame));
    }

    [Fact]
    public void DoublePinwheelHitsNearCellsBeforeFarOnes()
    {
        using var board = TestBoard.Empty(13, 9);
        var hits = Probe.Fill(board, (0, 0), (0, 1));
        board.Put(0, 0, RuntimeTileType.Pinwheel, MatchType.Red);
        board.Put(0, 1, RuntimeTileType.Pinwheel, MatchType.Blue);
        board.Tap(0, 0);
        double start = board.Run.Clock.Time + .3;
        board.Settle();
        double TimeOf(int x) => hits.Find(hit => hit.X == x && hit.Y == 0).Time - start;
        Assert.InRange(TimeOf(1), 1.6 - 1e-6, 1.6 + 4 * Frame);
        Assert.InRange(TimeOf(12), 2.37 - 1e-6, 2.37 + 4 * Frame);
    }

    [Fact]
    public void PinwheelAndBombTurnAllTilesOfTheColourIntoBombs()
    {
        using var board = new TestBoard("     ", "     ", "   gg", "     ", "     ", "_g   ", "_    ");
        var made = new List<(int, int)>();
        board.Put(0, 5, RuntimeTileType.Pinwheel, MatchType.Green);
        board.Put(0, 6, RuntimeTileType.Bomb);
        board.Tap(0, 5);
        board.Run.PlayUntil(() =>
        {
            foreach (var cell in board.Grid.Cells)
                if (cell.CurrentItem is BombTile && cell.X > 0 && !made.Contains((cell.X, cell.Y))) made.Add((cell.X, cell.Y));
            return made.Count == 3;
        }, atMost: 4);
        Assert.Equal([(3, 2), (4, 2), (1, 5)], made);
        board.Settle();
        Assert.All(board.Grid.Cells, cell => Assert.False(cell.HasContent));
    }

    /// <summary>The move is spent while the rockets still fly. In the frame in which they end, nothing has fallen yet.</summary>
    [Fact]
    public void WatermelonThatFallsAfterTheRocketsOfTheLastMoveCanWinTheLevel()
    {
        using var board = new TestBoard(["r           ", "rrr         "], level =>
        {
            (level.NumOfMoves, level.LevelTargets[0]) = (1, new(ItemType.Watermelon, MatchType.None, 1));
            level.CellDatas[1].IsExitPoint = true;
        });
        board.Put(0, 0, RuntimeTileType.Watermelon);
        board.Put(1, 1, RuntimeTileType.Rocket);
        board.Put(2, 1, RuntimeTileType.Rocket);
        board.Tap(1, 1);
        Assert.True(board.Run.PlayUntil(() => board.Level.recentlyStateChanged || board.Grid.IsSettled));
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }

    /// <summary>Only the last rocket reaches the crate, long after the move was spent.</summary>
    [Fact]
    public void LastRocketOfAPinwheelComboCanWinTheLevelAfterTheLastMove()
    {
        using var board = new TestBoard(["g  ", "g  ", "g  ", "g _", "   ", "rr "], level =>
            (level.NumOfMoves, level.LevelTargets[0]) = (1, new(ItemType.Crate, MatchType.None, 1)));
        board.Put(0, 5, RuntimeTileType.Pinwheel, MatchType.Green);
        board.Put(1, 5, RuntimeTileType.Rocket);
        board.Put(2, 3, RuntimeTileType.Crate, layers: 1);
        foreach (var cell in board.Grid.Cells) cell.BlockFalls(board.Grid);
        board.Grid.LevelBuilder.RocketCreated += rocket => ((RocketTile)rocket).Turn(isHorizontal: true);
        board.Tap(0, 5);
        Assert.True(board.Run.PlayUntil(() => board.Level.MoveCount == 0));
        board.Run.Play(seconds: 1);
        Assert.Equal(LevelOutcome.Playing, board.Level.Outcome);
        Assert.True(board.Run.PlayUntil(() => board.Level.recentlyStateChanged));
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }
}
