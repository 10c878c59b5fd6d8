using System.Numerics;
using Wemble.Board;

namespace Wemble.Tests.Board;

public class LooksTests
{
    /// <summary>A broken item swells and shrinks, and is used again from the pool soon after. It must look normal then.</summary>
    [Theory]
    [InlineData(RuntimeTileType.Balloon)]
    [InlineData(RuntimeTileType.Crate)]
    [InlineData(RuntimeTileType.CrateColored)]
    [InlineData(RuntimeTileType.Buxus)]
    public void ABrokenItemLooksNormalWhenItIsUsedAgain(RuntimeTileType type)
    {
        using var board = new TestBoard("__");
        var first = board.Put(0, 0, type, MatchType.Red, layers: 1);
        board.Run.Play(seconds: 1);
        board[0, 0].Hit(HitType.ForceToDestructItem);
        board.Run.Play(seconds: .5);
        var next = board.Put(1, 0, type, MatchType.Red, layers: 1);
        board.Run.Play(seconds: .5);
        Assert.Same(first, next);
        Assert.Equal((true, Vector3.One, Vector3.Zero), (next.Content.ActiveInTree, next.Content.Scale, next.Content.Position));
    }

    [Fact]
    public void LargeItemReturnsToItsPositionAfterATrowelHit()
    {
        using var board = new TestBoard("__", "__");
        var nest = board.Put(0, 1, RuntimeTileType.EggBasket, layers: 3);
        board.Grid.SelectTool(new Trowel(board.Grid));
        board.Tap(1, 0);
        board.Settle();
        board.Run.Play(seconds: 1);
        Assert.Equal(2, nest.HitsLeft);
        Assert.Equal((new(.5f, .5f, 0), 0), (nest.Content.Position, nest.Content.Angle));
    }

    /// <summary>A bomb fires two pinwheels at once.</summary>
    [Fact]
    public void NoSpotlightOrTurnedTileRemainsAfterSpecialsHaveFired()
    {
        using var board = new TestBoard(["rgbrg", "gbrgb", "brgbr", "rgbrg", "gbrgb"], TestBoard.Refill);
        board.Run.PlayUntil(() => board.Grid.IsSettled);
        board.Put(0, 3, RuntimeTileType.Pinwheel, MatchType.Red);
        board.Put(1, 4, RuntimeTileType.Pinwheel, MatchType.Blue);
        board.Put(0, 4, RuntimeTileType.Bomb).Hit(HitType.SpecialItem, MatchType.None);
        board.Run.Play(seconds: 1);
        Assert.Equal(2, board.Grid.BoardRoot.FindAllBelow<Spotlight>().Count());
        Assert.True(board.Run.PlayUntil(() => board.Grid.IsSettled));
        board.Run.Play(seconds: .4);
        Assert.Null(board.Grid.BoardRoot.FindBelow<Spotlight>());
        Assert.All(board.Grid.Cells, cell =>
            Assert.Equal((0, Vector3.One), (cell.CurrentItem!.Content.Angle, cell.CurrentItem.Content.Scale)));
    }

    [Fact]
    public void OfManyBombsAtOnceOnlyTheFirstFlashes()
    {
        using var board = new TestBoard("____");
        for (int x = 0; x < 4; x++) board.Put(x, 0, RuntimeTileType.Bomb);
        board[0, 0].Hit(HitType.SpecialItem);
        board.Run.Play(seconds: .25);
        var blasts = board.Grid.BoardRoot.FindAllBelow<Burst>().Select(burst => burst.Name)
            .Where(name => name.StartsWith("bomb-blast", StringComparison.Ordinal)).ToList();
        Assert.Equal(4, blasts.Count);
        Assert.Single(blasts, "bomb-blast");
    }

    [Fact]
    public void TileThatIsHitBehindTheFrameIsVisibleOnItsWayToTheTarget()
    {
        using var board = new TestBoard(["_"], level =>
        {
            TestBoard.Refill(level);
            for (var colour = MatchType.Yellow; colour <= MatchType.Green; colour++)
                level.LevelTargets.Add(new(SolidColor.GetItemTypeFromColor(colour), colour, 9));
        });
        var tile = board[0, 0].CurrentItem!;
        board[0, 0].Hit(HitType.SpecialItem);
        Assert.True(tile.IsMovingToTarget);
        Assert.Null(tile.Content.Find<Block>()!.ClipArea);
        Assert.Equal(board[0, 0].Position, tile.Object.Position);
    }
}
