using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

public class BottleTests
{
    static SoftDrink PutBottle(TestBoard board, int x, int y, int total, int order = 0,
        SoftDrinkDirection direction = SoftDrinkDirection.LeftToRight) =>
        (SoftDrink)board.Put(x, y, RuntimeTileType.SoftDrink, more: info =>
        {
            info.DrinkDirection = direction;
            info.DrinkItemType = ItemType.SolidColorRed;
            info.DrinkTotalItemCollect = total;
            info.DrinkOrder = order;
        });

    [Fact]
    public void BottlesOfAColourFillOneAfterTheOther()
    {
        using var board = new TestBoard("rr rr rr __ __");
        var second = PutBottle(board, 9, 0, total: 3, order: 2);
        var first = PutBottle(board, 12, 0, total: 3, order: 1);
        foreach (var (tappedX, missingInFirst, missingInSecond) in new[] { (3, 1, 3), (6, 0, 3), (0, 0, 1) })
        {
            board.Tap(tappedX, 0);
            board.Settle();
            Assert.Equal((missingInFirst, missingInSecond), (first.RemainingTiles, second.RemainingTiles));
        }
    }

    [Theory]
    [InlineData(SoftDrinkDirection.LeftToRight, 0, 3, 1, 0)]
    [InlineData(SoftDrinkDirection.RightToLeft, 6, 3, -1, 0)]
    [InlineData(SoftDrinkDirection.BottomToTop, 3, 6, 0, -1)]
    public void CorkFliesToTheEdgeOfTheBoardAndHitsEachCellOnTime(SoftDrinkDirection direction, int x, int y, int dx, int dy)
    {
        using var board = new TestBoard([.. Enumerable.Repeat("_______", 7)]);
        var hits = Probe.Fill(board, (x, y), (x + dx, y + dy));
        PutBottle(board, x, y, total: 1, direction: direction).CollectItem();
        board.Run.PlayUntil(() => board.Grid.BoardRoot.FindBelow<LightTrail>() != null);
        var cork = board.Grid.BoardRoot.FindBelow<Sprite>()!.Object;
        double start = board.Run.Clock.Time;
        for (int step = 1; step <= 5; step++)
        {
            board.Run.PlayUntil(() => hits.Count == step);
            var cell = board[x + (step + 1) * dx, y + (step + 1) * dy];
            Assert.Equal((cell.X, cell.Y), (hits[^1].X, hits[^1].Y));
            double expectedTime = start + .07 + (step - 1) * .04;
            Assert.InRange(hits[^1].Time - expectedTime, -.001, .017);
            Assert.InRange((cork.Position - cell.Position).Length(), 0, .99f);
            Assert.True(board.Grid.FallManager.IsPaused);
        }
        board.Settle();
        Assert.Equal(5, hits.Count);
        Assert.False(board[x, y].HasContent || board[x + dx, y + dy].HasContent);
    }

    [Fact]
    public void TileThatArrivesAfterItsBottleHasLeftStillCountsForTheTarget()
    {
        using var board = new TestBoard(["rbr__"], level => level.LevelTargets.Add(new(ItemType.SolidColorRed, MatchType.Red, 5)));
        var bottle = PutBottle(board, 3, 0, total: 1);
        board[0, 0].Hit(HitType.SpecialItem);
        board.Run.Play(seconds: 1.1);
        board[2, 0].Hit(HitType.SpecialItem);
        board.Run.PlayUntil(() => bottle.IsLeaving);
        Assert.Equal(4, board.Level.Targets.GetRemainingTargetCount(ItemType.SolidColorRed));
        board.Settle();
        Assert.Equal(3, board.Level.Targets.GetRemainingTargetCount(ItemType.SolidColorRed));
        Assert.Equal(0, board.Grid.LevelBuilder.ItemInBoard(ItemType.SolidColorRed));
    }

    [Fact]
    public void BottleThatFiredUnderAChainIsGoneWhenTheChainBreaks()
    {
        using var board = new TestBoard(["__ rr"], level => level.CellDatas[0] = new(RuntimeTileType.SoftDrink, MatchType.None)
        {
            IsCellExist = true, CoverType = CoverType.Chain, DrinkDirection = SoftDrinkDirection.LeftToRight,
                DrinkItemType = ItemType.SolidColorRed,
        });
        board.Tap(3, 0);
        board.Settle();
        board.Run.Play(seconds: 1);
        board[0, 0].Hit(HitType.SpecialItem);
        board.Settle();
        Assert.Equal("__ __", board.ToString());
    }

    [Fact]
    public void CrateThatTheCorkOfTheLastMoveBreaksCanWinTheLevel()
    {
        using var board = new TestBoard(["rr___"],
            level => (level.NumOfMoves, level.LevelTargets[0]) = (1, new(ItemType.Crate, MatchType.None, 1)));
        PutBottle(board, 2, 0, total: 2);
        board.Put(4, 0, RuntimeTileType.Crate, layers: 5);
        board.Tap(0, 0);
        board.Run.Play(seconds: 4);
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }
}
