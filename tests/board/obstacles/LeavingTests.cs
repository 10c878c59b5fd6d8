using System.Numerics;
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

/// <summary>What happens to an obstacle after its last hit.</summary>
public class LeavingTests
{
    static readonly Vector3 icon = new(-7, 3, 0);

    static TestBoard BoardWithTarget(ItemType target)
    {
        var board = new TestBoard(["__", "__"], level => level.LevelTargets.Add(new(target, MatchType.None, 9)));
        board.Level.Targets.IconPosition = (_, _) => icon;
        return board;
    }

    static CellContent Put(TestBoard board, RuntimeTileType type) =>
        board.Put(0, 1, type, MatchType.Blue, layers: 1, info => info.ContentColors.Add(MatchType.Blue));

    public static TheoryData<RuntimeTileType> Removable =>
    [
        RuntimeTileType.Balloon, RuntimeTileType.BallonColored, RuntimeTileType.PineCone, RuntimeTileType.Blossom, RuntimeTileType.Crate,
        RuntimeTileType.CratePot, RuntimeTileType.CrateColored, RuntimeTileType.IceCream, RuntimeTileType.Candy, RuntimeTileType.Sunflower,
        RuntimeTileType.SpiderWeb, RuntimeTileType.Buxus, RuntimeTileType.Chain, RuntimeTileType.Lantern, RuntimeTileType.CatStatue,
        RuntimeTileType.Gaz, RuntimeTileType.RingBox, RuntimeTileType.Snail, RuntimeTileType.Chicks, RuntimeTileType.EggBasket,
    ];

    [Theory]
    [MemberData(nameof(Removable))]
    public void ObstacleCountsOnceAndLeavesNothingBehindHoweverOftenItIsHit(RuntimeTileType type)
    {
        foreach (var hit in (HitType[])[HitType.SpecialItem, HitType.ForceToDestructItem])
            foreach (bool isTarget in (bool[])[true, false])
            {
                using var board = BoardWithTarget(ItemType.Bubble);
                var item = Put(board, type);
                var kind = item.ItemType;
                if (isTarget) board.Level.Targets.SetTargets([new(kind, MatchType.None, 9)]);
                for (int i = 0; i < 8; i++)
                {
                    board.Run.Play(seconds: .55);
                    board[0, 1].Hit(hit);
                    board[0, 1].Hit(HitType.SpecialItem);
                }
                board.Run.Play(seconds: 3);
                Assert.Equal(isTarget ? 8 : 0, board.Level.Targets.GetRemainingTargetCount(kind));
                Assert.Equal(0, board.Grid.LevelBuilder.ItemInBoard(kind));
                Assert.All(board.Grid.Cells, cell => Assert.Null(cell.CurrentItem));
                Assert.False(board.Level.WinLocker.Any || board.Level.ItemsMovingToTarget.Any);
                Assert.True(item.Object.IsGone || !item.Object.Active);
            }
    }

    [Theory]
    [InlineData(RuntimeTileType.CatStatue, ItemType.CatStatue)]
    [InlineData(RuntimeTileType.Gaz, ItemType.Gaz)]
    [InlineData(RuntimeTileType.RingBox, ItemType.RingBox)]
    [InlineData(RuntimeTileType.Snail, ItemType.Snail)]
    [InlineData(RuntimeTileType.Chicks, ItemType.Chicks)]
    [InlineData(RuntimeTileType.Sunflower, ItemType.Sunflower)]
    [InlineData(RuntimeTileType.Candy, ItemType.Candy)]
    [InlineData(RuntimeTileType.Ladybug, ItemType.Ladybug)]
    [InlineData(RuntimeTileType.YarnBasket, ItemType.YarnItem, HitType.SpecialItem)]
    [InlineData(RuntimeTileType.EggBasket, ItemType.Egg, HitType.SpecialItem)]
    public void ItemFliesAboveThePanelAndCountsWhenItReachesItsTargetIcon(RuntimeTileType type, ItemType target,
        HitType hit = HitType.ForceToDestructItem)
    {
        using var board = BoardWithTarget(target);
        Put(board, type);
        board[0, 1].Hit(hit);
        board.Run.Play(seconds: .6);
        var flying = board.Grid.BoardRoot.FindBelow<Glitter>()!.Object;
        Assert.Equal(BoardVisuals.OverPanelsLayer, OutermostLayer(flying));
        var last = flying.WorldPosition;
        Assert.True(board.Run.PlayUntil(() =>
        {
            if (board.Level.Targets.GetRemainingTargetCount(target) < 9) return true;
            last = flying.WorldPosition;
            return false;
        }, atMost: 3));
        Assert.InRange(Vector3.Distance(last, icon), 0, .4f);
    }

    static int? OutermostLayer(SceneObject? o) => o == null ? null : OutermostLayer(o.Parent) ?? o.Find<Block>()?.Layer;

    [Theory]
    [InlineData(RuntimeTileType.Watermelon, ItemType.Watermelon)]
    [InlineData(RuntimeTileType.WatermelonGiant, ItemType.WatermelonGiant)]
    public void WatermelonThatTheLastMoveBringsToAnExitWinsTheLevel(RuntimeTileType melon, ItemType target)
    {
        using var board = new TestBoard(["__", "__", "rr"], level =>
        {
            level.NumOfMoves = 1;
            level.LevelTargets[0] = new(target, MatchType.None, 1);
            level.CellAt(0, 1)!.TileType = melon;
            level.CellAt(0, 2)!.IsExitPoint = level.CellAt(1, 2)!.IsExitPoint = true;
        });
        board.Tap(0, 2);
        board.Run.Play(seconds: 4);
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }

    [Theory]
    [InlineData(RuntimeTileType.Buxus)]
    [InlineData(RuntimeTileType.Pump)]
    public void TileThatIsReplacedByAnObstacleIsNoLongerCountedOnTheBoard(RuntimeTileType obstacle)
    {
        bool isPump = obstacle == RuntimeTileType.Pump;
        using var board = new TestBoard([isPump ? "_b" : "_b rr"], level => level.CellAt(0, 0)!.TileType = obstacle);
        if (isPump) board[0, 0].Hit(HitType.SpecialItem);  // it puts a balloon over the tile
        else board.Tap(3, 0);                              // grass grows over the tile after a move
        board.Settle();
        Assert.IsNotType<SolidColor>(board[1, 0].CurrentItem);
        Assert.Equal(0, board.Grid.LevelBuilder.ItemInBoard(ItemType.SolidColorBlue));
    }
}
