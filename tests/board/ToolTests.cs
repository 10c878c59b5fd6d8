using Wemble.Board;

namespace Wemble.Tests.Board;

public class ToolTests
{
    const double Frame = 1 / 60.0;

    /// <param name="firstHit">Seconds from the tap to the first hit. Null: not checked.</param>
    /// <param name="interval">Seconds between two hits.</param>
    [Theory]
    [InlineData(BoosterType.Trowel, 1, .7, 0)]
    [InlineData(BoosterType.WaterPipe, 5, .6, .05)]
    [InlineData(BoosterType.Rake, 7, null, .1)]
    public void ToolsHitTheirCellsWithoutCostingAMove(BoosterType type, int hitCells, double? firstHit, double interval)
    {
        using var board = TestBoard.Empty(7, 5);
        var hits = Probe.Fill(board);
        var used = new List<BoosterType>();
        board.Grid.ToolUsed += used.Add;
        Select(board, type);
        board.Run.Step();
        double start = board.Run.Clock.Time;
        int moves = board.Level.MoveCount;
        board.Tap(3, 2);
        board.Settle();
        Assert.Equal(hitCells, hits.Count);
        if (firstHit is { } seconds) Assert.InRange(hits[0].Time - start, seconds, seconds + 3 * Frame);
        for (int i = 1; i < hitCells; i++)
            Assert.InRange(hits[i].Time - hits[i - 1].Time, interval - Frame / 2, interval + Frame * 1.1);
        Assert.Equal([type], used);
        Assert.Equal(moves, board.Level.MoveCount);
    }

    [Theory]
    [InlineData(BoosterType.WaterPipe, 4)]
    [InlineData(BoosterType.Rake, 3)]
    public void NothingFallsUntilTheWholeLineIsCleared(BoosterType type, int cells)
    {
        using var board = new TestBoard(["rrg", "gby", "byr", "yrb"], TestBoard.Refill);
        Select(board, type);
        board.Tap(1, 2);
        int mostEmpty = 0;
        Assert.True(board.Run.PlayUntil(() =>
        {
            if (board.Grid.FallManager.IsAnyItemFalling) return true;
            mostEmpty = board.Grid.Cells.Count(cell => !cell.HasContent);
            return false;
        }));
        Assert.Equal(cells, mostEmpty);
        board.Settle();
        Assert.All(board.Grid.Cells, cell => Assert.True(cell.HasContent));
    }

    [Fact]
    public void ToolStaysSelectedAfterATapOnAnEmptyCell()
    {
        using var board = new TestBoard("rr_");
        Select(board, BoosterType.Trowel);
        board.Tap(2, 0);
        Assert.NotNull(board.Grid.SelectedTool);
    }

    static void Select(TestBoard board, BoosterType type) => board.Grid.SelectTool(
        type switch { BoosterType.Trowel => new Trowel(board.Grid), BoosterType.WaterPipe => new WaterPipe(board.Grid),
            _ => new Rake(board.Grid) });
}
