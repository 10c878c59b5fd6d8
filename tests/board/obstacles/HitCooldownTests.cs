using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

/// <summary>For how many frames an obstacle ignores further hits after a hit.</summary>
public class HitCooldownTests
{
    static bool IsSecondHitAccepted(RuntimeTileType type, int layers, HitType first, int framesLater, HitType second)
    {
        using var board = new TestBoard("__", "__");
        var item = board.Put(0, 1, type, type == RuntimeTileType.Chicks ? MatchType.None : MatchType.Blue, layers,
            info => info.ContentColors.AddRange([MatchType.Blue, MatchType.Blue, MatchType.Blue]));
        board[0, 1].Hit(first, MatchType.Blue);
        for (int i = 0; i < framesLater; i++) board.Run.Step();
        int before = item.HitsLeft;
        board[0, 1].Hit(second, MatchType.Blue);
        return !board[0, 1].HasContent || item.HitsLeft < before;
    }

    /// <summary>The first hit is of a type that the obstacle doesn't react to. It starts the cooldown too.</summary>
    [Theory]
    [InlineData(RuntimeTileType.YarnBasket, 5, HitType.NeighbourItem)]
    [InlineData(RuntimeTileType.Balloon, 10)]
    [InlineData(RuntimeTileType.Blossom, 10)]
    [InlineData(RuntimeTileType.Sunflower, 10)]
    [InlineData(RuntimeTileType.IceCream, 10)]
    [InlineData(RuntimeTileType.Chain, 10)]
    [InlineData(RuntimeTileType.Gaz, 10)]
    [InlineData(RuntimeTileType.Chicks, 10)]
    [InlineData(RuntimeTileType.RingBox, 15)]
    [InlineData(RuntimeTileType.Snail, 15)]
    [InlineData(RuntimeTileType.BallonColored, 20)]
    [InlineData(RuntimeTileType.Crate, 20)]
    [InlineData(RuntimeTileType.CratePot, 20)]
    [InlineData(RuntimeTileType.CrateColored, 20)]
    [InlineData(RuntimeTileType.Candy, 20)]
    public void ClearBesideAnObstacleCountsOnlyAfterTheCooldown(RuntimeTileType type, int frames, HitType first = HitType.SingleItemClick)
    {
        Assert.False(IsSecondHitAccepted(type, layers: 1, first, frames, HitType.NeighbourItem));
        Assert.True(IsSecondHitAccepted(type, layers: 1, first, frames + 1, HitType.NeighbourItem));
    }

    [Theory]
    [InlineData(RuntimeTileType.Balloon, false, true)]
    [InlineData(RuntimeTileType.BallonColored, false, true)]
    [InlineData(RuntimeTileType.Sunflower, false, true)]
    [InlineData(RuntimeTileType.Gaz, false, true)]
    [InlineData(RuntimeTileType.Chicks, false, true)]
    [InlineData(RuntimeTileType.CatStatue, false, true)]
    [InlineData(RuntimeTileType.CrateColored, false, false)]
    [InlineData(RuntimeTileType.Chain, false, false)]
    [InlineData(RuntimeTileType.Blossom, true, true)]
    [InlineData(RuntimeTileType.Crate, true, true)]
    [InlineData(RuntimeTileType.IceCream, true, true)]
    [InlineData(RuntimeTileType.Candy, true, true)]
    [InlineData(RuntimeTileType.RingBox, true, true)]
    [InlineData(RuntimeTileType.Snail, true, true)]
    [InlineData(RuntimeTileType.YarnBasket, true, false)]
    [InlineData(RuntimeTileType.EggBasket, true, false)]
    [InlineData(RuntimeTileType.Watermelon, false, false)]
    [InlineData(RuntimeTileType.WatermelonGiant, false, false)]
    [InlineData(RuntimeTileType.SoftDrink, false, false)]
    public void SomeObstaclesAcceptSpecialsOrCorksDuringTheCooldown(RuntimeTileType type, bool special, bool cork)
    {
        Assert.Equal(special, IsSecondHitAccepted(type, layers: 1, HitType.SingleItemClick, framesLater: 0, HitType.SpecialItem));
        Assert.Equal(cork, IsSecondHitAccepted(type, layers: 1, HitType.SingleItemClick, framesLater: 0, HitType.ForceToDestructItem));
    }

    [Theory]
    [InlineData(RuntimeTileType.Crate, 0)]
    [InlineData(RuntimeTileType.Balloon, 0)]
    [InlineData(RuntimeTileType.Sunflower, 0)]
    [InlineData(RuntimeTileType.Chicks, 0)]
    [InlineData(RuntimeTileType.Snail, 1)]
    [InlineData(RuntimeTileType.RingBox, 1)]
    [InlineData(RuntimeTileType.Gaz, 1)]
    public void GroupThatBreaksAChainHitsOnlySomeItemsInIt(RuntimeTileType held, int acceptedHits)
    {
        using var board = new TestBoard(["rrr", "r_r"], level =>
            level.CellDatas[3] = new(held, MatchType.None) { IsCellExist = true, LayerCount = 1, CoverType = CoverType.Chain });
        var item = ((Chain)board[1, 1].CurrentItem!).SubItem!;
        int hits = item.HitsLeft;
        board.Tap(0, 0);
        board.Settle();
        Assert.Equal((item, hits - acceptedHits), (board[1, 1].CurrentItem, item.HitsLeft));
    }

    [Fact]
    public void TileCountsOnceIfTheStatueThatItFreesTakesItsCell()
    {
        using var board = new TestBoard(["___r", "_rr_"], level =>
            level.CellDatas[1] = new(RuntimeTileType.CatStatue, MatchType.None) { IsCellExist = true, CoverType = CoverType.Chain });
        board[1, 1].Hit(HitType.UserMatchChain);
        Assert.IsType<CatStatue>(board[1, 1].CurrentItem!.Master);
        Assert.Equal(2, board.Grid.LevelBuilder.ItemInBoard(ItemType.SolidColorRed));
    }

    [Fact]
    public void SpecialIsPlacedBesideTheStatueThatItsGroupFreed()
    {
        using var board = new TestBoard(["______", "_rrrrr"], level =>
            level.CellDatas[1] = new(RuntimeTileType.CatStatue, MatchType.None) { IsCellExist = true, CoverType = CoverType.Chain });
        board.Tap(1, 1);
        board.Settle();
        Assert.IsType<CatStatue>(board[1, 1].CurrentItem!.Master);
        Assert.Single(board.Grid.Cells, cell => cell.CurrentItem is RocketTile);
    }
}
