using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

public class GeneratorsAndBigItemsTests
{
    /// <summary>Returns a function that adds this target to a level.</summary>
    static Action<LevelRuntimeModel> WithTarget(ItemType type, int count, MatchType colour = MatchType.None) =>
        level => level.LevelTargets.Add(new(type, colour, count));

    static void WaitAndHit(TestBoard board, int x, int y, HitType type = HitType.NeighbourItem, MatchType colour = MatchType.Red)
    {
        board.Run.Play(seconds: 1);
        board[x, y].Hit(type, colour);
    }

    static void Put(LevelRuntimeModel level, int x, int y, RuntimeTileType type, int layers = 0, Action<RuntimeCellInfo>? more = null)
    {
        var info = level.CellDatas[x * level.Row + y] =
            new(type, MatchType.None) { IsCellExist = true, HasBaseTile = true, LayerCount = layers };
        more?.Invoke(info);
    }

    [Fact]
    public void WatermelonCountsWhenItFallsOutAtAnExit()
    {
        using var board = new TestBoard(["_", "r", "r"], level =>
        {
            WithTarget(ItemType.Watermelon, 1)(level);
            Put(level, 0, 0, RuntimeTileType.Watermelon);
            level.CellDatas[2].IsExitPoint = true;
        });
        board.Tap(0, 1);
        board.Settle();
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Watermelon));
    }

    /// <summary>A new watermelon comes into the column where one has left, unless the target needs no more.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    public void NewWatermelonsComeOnlyWhileTheTargetNeedsThem(int wanted, int onBoard)
    {
        using var board = new TestBoard(["__", "rg", "rb"], level =>
        {
            WithTarget(ItemType.Watermelon, wanted)(level);
            for (int x = 0; x < 2; x++) Put(level, x, 0, RuntimeTileType.Watermelon, more: info => info.IsSpawnPoint = true);
            level.CellDatas[2].IsExitPoint = true;
        });
        board.Tap(0, 1);
        board.Settle();
        Assert.Equal((wanted - 1, onBoard),
            (board.Level.Targets.GetRemainingTargetCount(ItemType.Watermelon), board.Grid.LevelBuilder.ItemInBoard(ItemType.Watermelon)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WatermelonOnAnExitLeavesAsSoonAsItHasNoChain(bool isChained)
    {
        using var board = new TestBoard(["rg", "_b"], level =>
        {
            WithTarget(ItemType.Watermelon, 1)(level);
            Put(level, 0, 1, RuntimeTileType.Watermelon,
                more: info => (info.IsExitPoint, info.HasCover, info.CoverType) = (true, isChained, isChained ? CoverType.Chain : default));
        });
        board.Run.Play(1);
        Assert.Equal(isChained ? 1 : 0, board.Level.Targets.GetRemainingTargetCount(ItemType.Watermelon));
        if (!isChained) return;
        WaitAndHit(board, 0, 1, HitType.SpecialItem);
        board.Run.Play(2);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Watermelon));
    }

    [Fact]
    public void GiantWatermelonFallsOnlyIfBothColumnsAreFree()
    {
        using var board = new TestBoard(["__", "__", "rr", "rb"], level => Put(level, 0, 1, RuntimeTileType.WatermelonGiant));
        board.Tap(0, 2);
        board.Settle();
        Assert.Equal("__\n??\n??\n_b", board.ToString());
        board[1, 3].Hit(HitType.SpecialItem);
        board.Settle();
        Assert.Equal("__\n__\n??\n??", board.ToString());
    }

    [Fact]
    public void GiantWatermelonStaysAboveAHoleAndRemovesNothingBelowIt()
    {
        using var board = new TestBoard(["__", "__", " _", "_r"], level => Put(level, 0, 1, RuntimeTileType.WatermelonGiant));
        board.Settle();
        Assert.Equal("??\n??\n _\n_r", board.ToString());
    }

    [Fact]
    public void BalloonCountsIfAStatueWithoutItsChainNeedsTheBalloonsCell()
    {
        using var board = new TestBoard(["__", "__"], level =>
        {
            WithTarget(ItemType.Balloon, 1)(level);
            Put(level, 0, 1, RuntimeTileType.CatStatue, more: info => info.CoverType = CoverType.Chain);
            Put(level, 1, 0, RuntimeTileType.Balloon);
        });
        board.Settle();
        board[0, 1].Hit(HitType.SpecialItem);
        board.Settle();
        Assert.IsType<CatStatue>(board[1, 1].CurrentItem!.Master);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Balloon));
    }

    [Fact]
    public void SpecialThatHitsAllCellsOfAStatueCountsAsOneHit()
    {
        using var board = new TestBoard(["__", "__"], level =>
        {
            WithTarget(ItemType.CatStatue, 1)(level);
            Put(level, 0, 1, RuntimeTileType.CatStatue, layers: 1);
        });
        foreach (int left in new[] { 2, 1 })
        {
            board.Run.Play(seconds: 1);
            foreach (var cell in board.Grid.Cells) cell.Hit(HitType.SpecialItem);
            Assert.All(board.Grid.Cells, cell => Assert.Equal(left, cell.CurrentItem!.Master.HitsLeft));
        }
        WaitAndHit(board, 1, 0, HitType.SpecialItem);
        board.Run.Play(seconds: 3);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.CatStatue));
    }

    [Theory]
    [InlineData(29, 2)]
    [InlineData(30, 1)]
    public void StatueIgnoresSpecialsUntilThirtyFramesAfterAHit(int frames, int left)
    {
        using var board = new TestBoard(["__", "__"], level => Put(level, 0, 1, RuntimeTileType.CatStatue, layers: 1));
        WaitAndHit(board, 0, 1, HitType.SpecialItem);
        for (int i = 0; i < frames; i++) board.Run.Step();
        board[0, 1].Hit(HitType.SpecialItem);
        Assert.Equal(left, board[0, 1].CurrentItem!.HitsLeft);
    }

    [Fact]
    public void EachHitReleasesOneEgg()
    {
        using var board = new TestBoard(["__", "__"], level =>
        {
            WithTarget(ItemType.Egg, 5)(level);
            Put(level, 0, 1, RuntimeTileType.EggBasket, layers: 3);
        });
        board[0, 0].Hit(HitType.NeighbourItem);
        board[1, 0].Hit(HitType.NeighbourItem);
        board.Run.Play(seconds: 3);
        Assert.Equal((3, 1), (board.Level.Targets.GetRemainingTargetCount(ItemType.Egg), board[0, 0].CurrentItem!.Master.HitsLeft));
        board[0, 0].Hit(HitType.NeighbourItem);
        board.Run.Play(seconds: 3);
        Assert.Equal(2, board.Level.Targets.GetRemainingTargetCount(ItemType.Egg));
        Assert.All(board.Grid.Cells, cell => Assert.False(cell.HasContent));
    }

    [Fact]
    public void BottlesFillInOrderAndClearTheirLine()
    {
        using var board = new TestBoard(["rrrb", "__gb", "__gg"], level =>
        {
            for (int y = 1; y <= 2; y++)
                Put(level, 0, y, RuntimeTileType.SoftDrink, more: info =>
                    (info.DrinkDirection, info.DrinkItemType, info.DrinkTotalItemCollect, info.DrinkOrder) =
                    (SoftDrinkDirection.LeftToRight, ItemType.SolidColorRed, 3, info == level.CellDatas[1] ? 1 : 2));
        });
        board.Tap(0, 0);
        board.Settle();
        board.Run.Play(seconds: 1);
        Assert.Equal("____\n___b\n??gg", board.ToString());
    }

    [Theory]
    [InlineData(RuntimeTileType.Gaz, ItemType.Gaz, false)]
    [InlineData(RuntimeTileType.RingBox, ItemType.RingBox, true)]
    [InlineData(RuntimeTileType.Snail, ItemType.Snail, true)]
    public void SomeObstaclesCloseAgainAfterAMoveThatDoesNotHitThem(RuntimeTileType type, ItemType target, bool closes)
    {
        using var board = new TestBoard(["_"], WithTarget(target, 1));
        board.Put(0, 0, type);
        WaitAndHit(board, 0, 0);
        board.Level.MoveCount--;
        Assert.Equal(1, board[0, 0].CurrentItem!.HitsLeft);
        board.Level.MoveCount--;
        Assert.Equal(closes ? 2 : 1, board[0, 0].CurrentItem!.HitsLeft);
        for (int i = 0; i < (closes ? 2 : 1); i++) WaitAndHit(board, 0, 0);
        board.Run.Play(seconds: 5);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(target));
    }

    [Fact]
    public void RingBoxClosesAgainAfterTheMoveThatFollowsItsOpening()
    {
        using var board = new TestBoard("_rr bb gg");
        var box = (RingBox)board.Put(0, 0, RuntimeTileType.RingBox);
        foreach (var (x, moves, isOpen) in new[] { (1, 19, true), (4, 18, false) })
        {
            board.Tap(x, 0);
            board.Settle();
            Assert.Equal((moves, isOpen), (board.Level.MoveCount, box.IsOpen));
        }
    }

    [Fact]
    public void ChicksAcceptOnlyTheColourOfTheirFirstHit()
    {
        using var board = new TestBoard(["_"], WithTarget(ItemType.Chicks, 1));
        board.Put(0, 0, RuntimeTileType.Chicks);
        WaitAndHit(board, 0, 0);
        WaitAndHit(board, 0, 0, colour: MatchType.Blue);
        Assert.True(board[0, 0].HasContent);
        WaitAndHit(board, 0, 0);
        board.Run.Play(seconds: 4);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Chicks));
    }

    [Fact]
    public void AGroupOnTwoSidesOfAFrogGivesOneBubble()
    {
        using var board = new TestBoard("rrb", "rbg", "gby");
        board.Put(1, 1, RuntimeTileType.Frog);
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(1, board.Grid.Cells.Count(cell => cell.HasBubble));
    }

    [Theory]
    [InlineData(RuntimeTileType.Frog)]
    [InlineData(RuntimeTileType.Pump)]
    [InlineData(RuntimeTileType.Shampoo)]
    public void ObstaclesAddNothingToTheBoardOnceTheLevelIsWon(RuntimeTileType type)
    {
        using var board = new TestBoard("_b");
        board.Put(0, 0, type);
        board.Level.Targets.Decrease(ItemType.Sperator, MatchType.None);
        WaitAndHit(board, 0, 0, HitType.SpecialItem);
        board.Run.Play(seconds: 3);
        Assert.Equal(("?b", false), (board.ToString(), board[1, 0].HasBubble));
    }

    [Fact]
    public void PumpMakesNoMoreBalloonsOnceTheirTargetIsReached()
    {
        using var board = new TestBoard(["_b"], WithTarget(ItemType.Balloon, 1));
        board.Put(0, 0, RuntimeTileType.Pump);
        WaitAndHit(board, 0, 0);
        board.Run.Play(seconds: 3);
        Assert.IsType<Balloon>(board[1, 0].CurrentItem);
        WaitAndHit(board, 1, 0);
        WaitAndHit(board, 0, 0);
        board.Run.Play(seconds: 3);
        Assert.False(board[1, 0].HasContent);
    }

    [Fact]
    public void TileStillCountsIfAPumpPutsABalloonIntoItsCell()
    {
        using var board = new TestBoard(["_b"], WithTarget(ItemType.SolidColorBlue, 1, MatchType.Blue));
        board.Put(0, 0, RuntimeTileType.Pump);
        WaitAndHit(board, 0, 0);
        board[1, 0].Hit(HitType.SpecialItem);
        board.Run.Play(seconds: 3);
        Assert.IsType<Balloon>(board[1, 0].CurrentItem);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.SolidColorBlue));
    }

    [Fact]
    public void AGroupOnTwoSidesOfAHatFreesTwoLadybugs()
    {
        using var board = new TestBoard(["rrb", "rbg", "gby"], WithTarget(ItemType.Ladybug, 5));
        board.Put(1, 1, RuntimeTileType.Ladybug);
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal(3, board.Level.Targets.GetRemainingTargetCount(ItemType.Ladybug));
    }

    [Fact]
    public void LanternsOfAGroupCountOnlyWhenTheLastOneIsHit()
    {
        using var board = new TestBoard(["___", "_  "], level =>
        {
            WithTarget(ItemType.Lantern, 3)(level);
            foreach (var (x, y, group) in new[] { (0, 0, 1), (1, 0, 1), (0, 1, 1), (2, 0, 2) })
                Put(level, x, y, RuntimeTileType.Lantern, group);
        });
        board.Run.Step();
        board[0, 0].Hit(HitType.NeighbourItem);
        board[1, 0].Hit(HitType.NeighbourItem);
        Assert.Equal(3, board.Level.Targets.GetRemainingTargetCount(ItemType.Lantern));
        board[0, 1].Hit(HitType.NeighbourItem);
        Assert.Equal(0, board.Level.Targets.GetRemainingTargetCount(ItemType.Lantern));
        Assert.True(board[2, 0].HasContent);
    }

    [Fact]
    public void ChainedLanternIsNotLinkedToItsGroup()
    {
        using var board = new TestBoard(["__"], level =>
        {
            Put(level, 0, 0, RuntimeTileType.Lantern, 1, info => (info.HasCover, info.CoverType) = (true, CoverType.Chain));
            Put(level, 1, 0, RuntimeTileType.Lantern, 1);
        });
        board.Run.Step();
        Assert.DoesNotContain(board.Grid.BoardRoot.FindAllBelow<Sprite>(), sprite => sprite.Object.Name == "link");
        board[1, 0].Hit(HitType.NeighbourItem);
        Assert.False(board[1, 0].HasContent);
    }
}
