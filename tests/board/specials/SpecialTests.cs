using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

public class SpecialTests
{
    const double Frame = 1 / 60.0;

    /// <summary>Taps a special at (x, y) and returns the cells that it hits, with the seconds since the tap.</summary>
    static List<(int X, int Y, double Time)> HitsOf(TestBoard board, RuntimeTileType type, int x, int y, int layers = 0)
    {
        var hits = Probe.Fill(board, (x, y));
        board.Put(x, y, type, layers: layers);
        board.Run.Step();
        double start = board.Run.Clock.Time;
        board[x, y].OnCellClicked();
        board.Settle();
        return [.. hits.Select(hit => (hit.X, hit.Y, hit.Time - start))];
    }

    [Fact]
    public void ARocketHitsItsRowCellByCell()
    {
        using var board = TestBoard.Empty();
        var hits = HitsOf(board, RuntimeTileType.Rocket, 0, 4);
        Assert.Equal(Enumerable.Range(1, 8).Select(x => (x, 4)), hits.Select(hit => (hit.X, hit.Y)));
        for (int i = 0; i < hits.Count; i++)
        {
            double expectedTime = .07 + .04 * i;
            Assert.InRange(hits[i].Time, expectedTime + Frame - 1e-6, expectedTime + 2.1 * Frame);
        }
    }

    [Fact]
    public void VerticalRocketHitsItsColumnInBothDirections()
    {
        using var board = TestBoard.Empty();
        Assert.Equal([(2, 5), (2, 3), (2, 6), (2, 2), (2, 7), (2, 1), (2, 8), (2, 0)],
            HitsOf(board, RuntimeTileType.Rocket, 2, 4, layers: 1).Select(hit => (hit.X, hit.Y)));
    }

    [Fact]
    public void VerticalRocketIsStillVerticalAfterAHint()
    {
        using var board = TestBoard.Empty(2, 1);
        var rocket = board.Put(0, 0, RuntimeTileType.Rocket, layers: 1);
        rocket.PlayHintAnimation();
        board.Run.Play(seconds: 1);
        Assert.Equal(90, rocket.Content.FindBelow<Puppet>()!.Object.Angle, tolerance: .01);
    }

    [Fact]
    public void BombHitsTheCellsAroundItInAFixedOrder()
    {
        using var corner = TestBoard.Empty();
        Assert.Equal([(0, 1), (1, 1), (1, 0), (2, 0), (2, 1), (0, 2), (1, 2)], HitsOf(corner, RuntimeTileType.Bomb, 0, 0)
            .Select(hit => (hit.X, hit.Y)));
        using var middle = TestBoard.Empty();
        Assert.Equal(20, HitsOf(middle, RuntimeTileType.Bomb, 4, 4).Count);
    }

    [Fact]
    public void RocketThatIsHitByARocketFiresInTheOtherDirection()
    {
        using var board = TestBoard.Empty();
        var hits = Probe.Fill(board, (1, 4), (5, 4));
        board.Put(1, 4, RuntimeTileType.Rocket);
        board.Put(5, 4, RuntimeTileType.Rocket);
        board.Tap(1, 4);
        board.Settle();
        Assert.Equal(8, hits.Count(hit => hit.X == 5));
    }

    [Fact]
    public void APinwheelClearsItsColourOnly()
    {
        using var board = new TestBoard("rbr", "brb", "bbg");
        board.Put(2, 2, RuntimeTileType.Pinwheel, MatchType.Red);
        board.Tap(2, 2);
        board.Settle();
        Assert.Equal("___\nbb_\nbbb", board.ToString());
    }

    [Theory]
    [InlineData(4, ItemType.None)]
    [InlineData(5, ItemType.Rocket)]
    [InlineData(8, ItemType.Bomb)]
    [InlineData(10, ItemType.DiscoBall)]
    public void SpecialOfAGroupAppearsInTheTappedCell(int size, ItemType special)
    {
        using var board = new TestBoard(new string('b', size));
        board.Tap(2, 0);
        board.Settle();
        Assert.Equal(special, board[2, 0].CurrentItem?.ItemType ?? ItemType.None);
        Assert.Equal(special == ItemType.None ? 0 : 1, board.Grid.Cells.Count(cell => cell.HasContent));
        if (special == ItemType.DiscoBall) Assert.Equal(MatchType.Blue, board[2, 0].CurrentItem!.MatchType);
    }

    /// <summary>A single special fires and sends a copy to its target. If two are joined, both are counted.</summary>
    [Theory]
    [InlineData(RuntimeTileType.Rocket, ItemType.Rocket, 1)]
    [InlineData(RuntimeTileType.Bomb, ItemType.Bomb, 1)]
    [InlineData(RuntimeTileType.Pinwheel, ItemType.DiscoBall, 1)]
    [InlineData(RuntimeTileType.Rocket, ItemType.DiscoAndRocketAndBomb, 2)]
    public void SpecialThatFiresOnTheLastMoveReachesItsTargetAndWins(RuntimeTileType type, ItemType target, int count)
    {
        using var board = new TestBoard(["___"],
            level => (level.NumOfMoves, level.LevelTargets[0]) = (1, new(target, MatchType.None, count)));
        for (int x = 0; x < count; x++) board.Put(x, 0, type, MatchType.Red);
        board.Tap(0, 0);
        Assert.True(board.Run.PlayUntil(() => board.Level.recentlyStateChanged));
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }

    /// <summary>
    /// The bombs and rockets that a pinwheel has made fire one by one. Meanwhile the player may join them with other specials.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void SpecialThatIsHitWhileItIsCombinedCountsOnce(int x)
    {
        using var board = TestBoard.Empty(2, 1);
        var counter = new KindCollector(board.Grid, ItemType.Rocket);
        board.Grid.Collectors.Add(counter);
        board.Put(0, 0, RuntimeTileType.Rocket);
        board.Put(1, 0, RuntimeTileType.Rocket);
        board.Tap(0, 0);
        board.Run.Play(seconds: .1);
        board[x, 0].CurrentItem!.Hit(HitType.SpecialItem, MatchType.None);
        board.Settle();
        Assert.Equal(2, counter.TotalItemCollected);
        Assert.All(board.Grid.Cells, cell => Assert.Null(cell.CurrentItem));
    }

    [Theory]
    [InlineData(RuntimeTileType.Rocket)]
    [InlineData(RuntimeTileType.Bomb)]
    [InlineData(RuntimeTileType.Pinwheel)]
    [InlineData(RuntimeTileType.DoubleBomb)]
    public void SpecialThatIsDestroyedWhileItFiresReleasesTheBoard(RuntimeTileType type)
    {
        using var board = TestBoard.Empty(3, 1);
        var special = board.Put(0, 0, type, MatchType.Red);
        board[0, 0].Hit(HitType.SpecialItem);
        Assert.True(board.Level.WinLocker.Any && board.Grid.FallManager.IsPaused);
        special.Object.Destroy();
        board.Run.Step();
        Assert.False(board.Level.WinLocker.Any || board.Grid.FallManager.IsPaused || board.Grid.SpecialsAtWork.Any);
        Assert.All(board.Grid.Cells, cell => Assert.True(cell.CanItemFallInside));
    }
}
