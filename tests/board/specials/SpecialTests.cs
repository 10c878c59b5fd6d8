using Wemble.Board;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tests.Board;

public class SpecialTests
{
    const double Frame = 1 / 60.0;

    static TestBoard Empty(int columns = 9, int rows = 9) => new([.. Enumerable.Repeat(new string('_', columns), rows)]);

    /// <summary>Hits of one special at (x, y), timed from the tap.</summary>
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
        using var board = Empty();
        var hits = HitsOf(board, RuntimeTileType.Rocket, 0, 4);
        Assert.Equal(Enumerable.Range(1, 8).Select(x => (x, 4)), hits.Select(hit => (hit.X, hit.Y)));
        for (int i = 0; i < hits.Count; i++) Assert.InRange(hits[i].Time, .07 + .04 * i + Frame - 1e-6, .07 + .04 * i + 2.1 * Frame);
    }

    [Fact]
    public void AnUprightRocketHitsItsColumnInBothDirections()
    {
        using var board = Empty();
        Assert.Equal([(2, 5), (2, 3), (2, 6), (2, 2), (2, 7), (2, 1), (2, 8), (2, 0)], HitsOf(board, RuntimeTileType.Rocket, 2, 4, layers: 1).Select(hit => (hit.X, hit.Y)));
    }

    [Fact]
    public void AnUprightRocketStandsAlsoAfterAHint()
    {
        using var board = Empty(2, 1);
        var rocket = board.Put(0, 0, RuntimeTileType.Rocket, layers: 1);
        rocket.PlayHintAnimation();
        board.Run.Play(seconds: 1);
        Assert.Equal(90, rocket.Content.FindBelow<Puppet>()!.Object.Angle, tolerance: .01);
    }

    [Fact]
    public void ABombHitsTwoRingsInTheirOrder()
    {
        using var corner = Empty();
        Assert.Equal([(0, 1), (1, 1), (1, 0), (2, 0), (2, 1), (0, 2), (1, 2)], HitsOf(corner, RuntimeTileType.Bomb, 0, 0).Select(hit => (hit.X, hit.Y)));
        using var middle = Empty();
        Assert.Equal(20, HitsOf(middle, RuntimeTileType.Bomb, 4, 4).Count);
    }

    [Fact]
    public void RocketsInTheWayTurnAcross()
    {
        using var board = Empty();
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

    /// <summary>Two or more touching specials: which cells are hit, when first and when last, after the gathering.</summary>
    [Theory]
    [InlineData(RuntimeTileType.Rocket, RuntimeTileType.Rocket, 16 - 1, .07, .07 + 3 * .06)]
    [InlineData(RuntimeTileType.Bomb, RuntimeTileType.Bomb, 48 - 1, 1.75, 1.75)]
    public void TouchingSpecialsCombine(RuntimeTileType first, RuntimeTileType second, int cells, double from, double to)
    {
        using var board = Empty();
        var hits = Probe.Fill(board, (4, 4), (4, 5));
        board.Put(4, 4, first);
        board.Put(4, 5, second);
        board.Run.Step();
        double start = board.Run.Clock.Time + .3;
        board.Tap(4, 4);
        board.Settle();
        Assert.Equal(cells, hits.Select(hit => (hit.X, hit.Y)).Distinct().Count());
        Assert.InRange(hits[0].Time - start, from - Frame, from + 4 * Frame);
        Assert.InRange(hits[^1].Time - start, to - Frame, to + 4 * Frame);
    }

    [Fact]
    public void TwoPinwheelsSweepTheBoardInRings()
    {
        using var board = Empty(13, 9);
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
    public void APinwheelAndABombTurnTheColourIntoBombs()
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

    [Fact]
    public void ACountedRocketSweepsAndSendsACopy()
    {
        using var board = new TestBoard(["___", "___", "___"], level => level.LevelTargets.Add(new(ItemType.Rocket, MatchType.None, 1)));
        board.Put(0, 2, RuntimeTileType.Rocket);
        board.Tap(0, 2);
        board.Settle();
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Rocket));
    }

    [Theory]
    [InlineData(BoosterType.Trowel, 1, .7, 0)]
    [InlineData(BoosterType.WaterPipe, 5, .6, .05)]
    [InlineData(BoosterType.Rake, 7, null, .1)]
    public void ToolsHitWithoutAMove(BoosterType type, int count, double? first, double apart)
    {
        using var board = Empty(7, 5);
        var hits = Probe.Fill(board);
        var used = new List<BoosterType>();
        board.Grid.ToolUsed += used.Add;
        board.Grid.SelectTool(type switch { BoosterType.Trowel => new Trowel(board.Grid), BoosterType.WaterPipe => new WaterPipe(board.Grid), _ => new Rake(board.Grid) });
        board.Run.Step();
        double start = board.Run.Clock.Time;
        int moves = board.Level.MoveCount;
        board.Tap(3, 2);
        board.Settle();
        Assert.Equal(count, hits.Count);
        if (first is { } time) Assert.InRange(hits[0].Time - start, time, time + 3 * Frame);
        for (int i = 1; i < count; i++) Assert.InRange(hits[i].Time - hits[i - 1].Time, apart - Frame / 2, apart + Frame * 1.1);
        Assert.Equal([type], used);
        Assert.Equal(moves, board.Level.MoveCount);
    }

    [Theory]
    [InlineData(10, "rbrb", 4)]
    [InlineData(2, "rbrb", 2)]
    [InlineData(0, "rbrb", 0)]
    public void MovesLeftBecomeRockets(int moves, string tiles, int rockets)
    {
        using var board = new TestBoard($"{tiles}_");
        board.Put(tiles.Length, 0, RuntimeTileType.Bomb);
        board.Level.MoveCount = moves;
        var bonus = board.Grid.Object.Add(new BonusTime(board.Grid));
        int made = 0, ends = 0;
        board.Grid.LevelBuilder.RocketCreated += _ => made++;
        bonus.Finished += () => ends++;
        bonus.StartAnimateMove();
        Assert.True(board.Run.PlayUntil(() => ends > 0, atMost: 20));
        board.Run.Play(seconds: 2);
        Assert.Equal((rockets, 0, 1), (made, board.Level.MoveCount, ends));
        Assert.False(board[tiles.Length, 0].HasContent);  // what stood there fires too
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
        board.Run.Play(seconds: 15);
        Assert.Equal(1, ends);
        Assert.False(board.Grid.FallManager.IsPaused);
    }
}
