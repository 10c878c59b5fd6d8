using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

/// <summary>What a clear beside an obstacle, or a special, does to it.</summary>
public class WornByClearsTests
{
    const string Gone = "gone";

    /// <summary>Hits an obstacle several times, one second apart. Returns how many hits it still needs, or that it is gone.</summary>
    static string HitsLeftAfter(RuntimeTileType type, MatchType colour, int layers, params (HitType Type, MatchType Colour)[] hits)
    {
        using var board = new TestBoard("_");
        var item = board.Put(0, 0, type, colour, layers);
        foreach (var (hit, hitColour) in hits)
        {
            board.Run.Play(seconds: 1);
            board[0, 0].Hit(hit, hitColour);
        }
        board.Run.Play(seconds: 4);
        return board[0, 0].HasContent ? $"{item.HitsLeft}" : Gone;
    }

    static readonly (HitType, MatchType) Red = (HitType.NeighbourItem, MatchType.Red), Blue = (HitType.NeighbourItem, MatchType.Blue),
        Special = (HitType.SpecialItem, MatchType.None), Forced = (HitType.ForceToDestructItem, MatchType.None),
        Tap = (HitType.SingleItemClick, MatchType.None);

    [Fact]
    public void EachObstacleReactsOnlyToItsOwnKindsOfHits()
    {
        (RuntimeTileType Type, MatchType Colour, int Layers, (HitType, MatchType)[] Hits, string Left)[] cases =
        [
            (RuntimeTileType.Balloon, MatchType.None, 0, [Red], Gone),
            (RuntimeTileType.Balloon, MatchType.None, 0, [Tap], "1"),
            (RuntimeTileType.BallonColored, MatchType.Blue, 0, [Red], "1"),
            (RuntimeTileType.BallonColored, MatchType.Blue, 0, [Blue], Gone),
            (RuntimeTileType.PineCone, MatchType.None, 0, [Red, Blue], "1"),
            (RuntimeTileType.PineCone, MatchType.None, 0, [Special], Gone),
            (RuntimeTileType.Blossom, MatchType.None, 1, [Red], "1"),
            (RuntimeTileType.Blossom, MatchType.None, 2, [Red], Gone),
            (RuntimeTileType.Crate, MatchType.None, 5, [Red, Red, Red, Red], "1"),
            (RuntimeTileType.Crate, MatchType.None, 5, [Red, Red, Red, Red, Red], Gone),
            (RuntimeTileType.Crate, MatchType.None, 5, [Forced], Gone),
            (RuntimeTileType.Crate, MatchType.None, 0, [Red], Gone),
            (RuntimeTileType.CratePot, MatchType.None, 2, [Red, Special], Gone),
            (RuntimeTileType.CrateColored, MatchType.Blue, 0, [Red], "1"),
            (RuntimeTileType.CrateColored, MatchType.Blue, 0, [Blue], Gone),
            (RuntimeTileType.IceCream, MatchType.None, 1, [Red, Blue, Special], "1"),
            (RuntimeTileType.IceCream, MatchType.None, 4, [Red], Gone),
            (RuntimeTileType.Candy, MatchType.Blue, 1, [Red, Blue, Special], "1"),
            (RuntimeTileType.Candy, MatchType.Blue, 3, [Blue], Gone),
            (RuntimeTileType.Candy, MatchType.Blue, 4, [Blue, Special], "2"),
            (RuntimeTileType.Sunflower, MatchType.None, 1, [Red, Blue], "1"),
            (RuntimeTileType.Sunflower, MatchType.None, 1, [Red, Blue, Special], Gone),
            (RuntimeTileType.SpiderWeb, MatchType.None, 0, [Red], "1"),
            (RuntimeTileType.SpiderWeb, MatchType.None, 0, [Special], Gone),
            (RuntimeTileType.Buxus, MatchType.None, 0, [Red], Gone),
            (RuntimeTileType.Chain, MatchType.None, 0, [Tap], "1"),
            (RuntimeTileType.Chain, MatchType.None, 0, [Red], Gone),
        ];
        foreach (var (type, colour, layers, hits, left) in cases)
            Assert.Equal($"{type} {layers} {string.Join(' ', hits)}: {left}",
                $"{type} {layers} {string.Join(' ', hits)}: {HitsLeftAfter(type, colour, layers, hits)}");
    }

    /// <summary>The level must wait for an item that is still leaving, because this item may reach the last target.</summary>
    [Theory]
    [InlineData(RuntimeTileType.SolidColor, ItemType.SolidColorBlue)]
    [InlineData(RuntimeTileType.Balloon, ItemType.Balloon)]
    [InlineData(RuntimeTileType.BallonColored, ItemType.ColoredBalloon)]
    [InlineData(RuntimeTileType.Crate, ItemType.Crate, 1)]
    [InlineData(RuntimeTileType.CratePot, ItemType.PotCrate, 1)]
    [InlineData(RuntimeTileType.CrateColored, ItemType.ColoredCrate)]
    [InlineData(RuntimeTileType.Blossom, ItemType.Blossom, 2)]
    [InlineData(RuntimeTileType.IceCream, ItemType.IceCream, 4)]
    [InlineData(RuntimeTileType.Candy, ItemType.Candy, 3)]
    [InlineData(RuntimeTileType.Sunflower, ItemType.Sunflower, 3)]
    [InlineData(RuntimeTileType.SpiderWeb, ItemType.SpiderWeb)]
    [InlineData(RuntimeTileType.PineCone, ItemType.PineCone)]
    [InlineData(RuntimeTileType.Buxus, ItemType.Buxus)]
    [InlineData(RuntimeTileType.Chain, ItemType.Chain)]
    [InlineData(RuntimeTileType.Lantern, ItemType.Lantern)]
    [InlineData(RuntimeTileType.Ladybug, ItemType.Ladybug)]
    [InlineData(RuntimeTileType.EggBasket, ItemType.Egg, 1)]
    [InlineData(RuntimeTileType.YarnBasket, ItemType.YarnItem)]
    [InlineData(RuntimeTileType.CatStatue, ItemType.CatStatue, 3)]
    [InlineData(RuntimeTileType.Gaz, ItemType.Gaz)]
    [InlineData(RuntimeTileType.RingBox, ItemType.RingBox)]
    [InlineData(RuntimeTileType.Snail, ItemType.Snail)]
    [InlineData(RuntimeTileType.Chicks, ItemType.Chicks)]
    [InlineData(RuntimeTileType.Rocket, ItemType.Rocket)]
    [InlineData(RuntimeTileType.Bomb, ItemType.DiscoAndRocketAndBomb)]
    [InlineData(RuntimeTileType.Pinwheel, ItemType.DiscoBall)]
    public void ReachingTheLastTargetWithTheLastMoveWins(RuntimeTileType type, ItemType target, int layers = 0)
    {
        using var board = new TestBoard(["_r", "_b"], level =>
        {
            level.LevelTargets.Clear();
            level.LevelTargets.Add(new(target, MatchType.None, 1));
        });
        var item = board.Put(0, 1, type, MatchType.Blue, layers, info => info.ContentColors.Add(MatchType.Blue));
        board.Run.Play(seconds: 1);
        if (item is OpeningItem { IsOpen: false })
        {
            board[0, 1].Hit(HitType.SpecialItem);
            board.Run.Play(seconds: 1);
        }
        board[0, 1].Hit(HitType.SpecialItem);
        board.Level.MoveCount = 0;
        board.Run.Play(seconds: 6);
        Assert.Equal(LevelOutcome.Won, board.Level.Outcome);
    }

    [Theory]
    [InlineData(RuntimeTileType.Shampoo, HitType.SpecialItem)]
    [InlineData(RuntimeTileType.CrateColored, HitType.ForceToDestructItem)]
    public void HitWithoutEffectStartsTheCooldownToo(RuntimeTileType type, HitType second)
    {
        using var board = new TestBoard("_");
        board.Put(0, 0, type, MatchType.Blue);
        board.Run.Play(seconds: 1);
        board[0, 0].Hit(HitType.NeighbourItem, MatchType.Red);
        board[0, 0].Hit(second);
        board.Run.Play(seconds: 1);
        Assert.True(board[0, 0].HasContent);
        board[0, 0].Hit(second);
        board.Run.Play(seconds: 1);
        Assert.False(board[0, 0].HasContent);
    }

    [Fact]
    public void AGroupOnThreeSidesTakesOneLayerAndTwoSpecialsTakeTwo()
    {
        using var board = new TestBoard("rrr", "r_r", "bgb");
        var crate = board.Put(1, 1, RuntimeTileType.Crate, layers: 5);
        board.Tap(0, 0);
        Assert.Equal(4, crate.HitsLeft);
        board[1, 1].Hit(HitType.SpecialItem);
        board[1, 1].Hit(HitType.SpecialItem);
        Assert.Equal(2, crate.HitsLeft);
    }

    [Fact]
    public void ChainBreaksOnlyForTheColourOfItsTileAndTheTileStays()
    {
        using var board = new TestBoard(["b"], level => level.CellDatas[0].CoverType = CoverType.Chain);
        board.Run.Play(seconds: 1);
        board[0, 0].Hit(HitType.NeighbourItem, MatchType.Red);
        Assert.IsType<Chain>(board[0, 0].CurrentItem);
        board.Run.Play(seconds: 1);
        board[0, 0].Hit(HitType.NeighbourItem, MatchType.Blue);
        Assert.Equal("b", board.ToString());
    }

    [Theory]
    [InlineData("_bgrr", "??g__", 4)]
    [InlineData("_bg_rr", "?bg___", 2)]  // the pair clears the grass beside it, so none grows
    public void GrassReplacesOneTileAfterAMoveThatDidNotHitIt(string before, string after, int left)
    {
        using var board = new TestBoard([before], level => level.LevelTargets.Add(new(ItemType.Buxus, MatchType.None, 3)));
        for (int x = 0; x < before.Length; x++)
            if (before[x] == '_') board.Put(x, 0, RuntimeTileType.Buxus);
        board.Tap(before.Length - 1, 0);
        board.Settle();
        Assert.Equal(after, board.ToString());
        Assert.Equal(left, board.Level.Targets.GetRemainingTargetCount(ItemType.Buxus));
    }

    [Fact]
    public void GrassGrowsOnButAReachedTargetStaysReached()
    {
        using var board = new TestBoard(["_b rr"], level => level.LevelTargets.Add(new(ItemType.Buxus, MatchType.None, 0)));
        board.Put(0, 0, RuntimeTileType.Buxus);
        board.Tap(3, 0);
        board.Settle();
        Assert.Equal(("?? __", 0), (board.ToString(), board.Level.Targets.GetRemainingTargetCount(ItemType.Buxus)));
    }

    [Fact]
    public void ShampooInACornerPutsBubblesOnFourCells()
    {
        using var board = new TestBoard("rbr", "brb", "rbr");
        board.Put(0, 2, RuntimeTileType.Shampoo);
        board.Run.Play(seconds: 1);
        board[0, 2].Hit(HitType.SpecialItem);
        board.Run.Play(seconds: 1.5);
        Assert.Equal(4, board.Grid.Cells.Count(cell => cell.HasBubble));
    }

    [Fact]
    public void DoubleBombTakesAllThreeBallsOfAYarnBasketAtOnce()
    {
        using var board = new TestBoard(["__  ", "____"], level => level.LevelTargets.Add(new(ItemType.YarnItem, MatchType.Red, 5)));
        var basket = board.Put(0, 1, RuntimeTileType.YarnBasket,
            more: info => info.ContentColors.AddRange([MatchType.Red, MatchType.Red, MatchType.Red]));
        board.Put(2, 1, RuntimeTileType.Bomb);
        board.Put(3, 1, RuntimeTileType.Bomb);
        board.Tap(2, 1);
        Assert.True(board.Run.PlayUntil(() => basket.HitsLeft < 3, atMost: 5));
        Assert.Equal((0, false), (basket.HitsLeft, board[1, 0].HasContent));
        board.Settle();
        Assert.Equal(2, board.Level.Targets.GetRemainingTargetCount(ItemType.YarnItem));
    }

    [Fact]
    public void SpecialTakesTheLastBallOfAYarnBasketAndAClearTakesOneOfItsColour()
    {
        using var board = new TestBoard("__", "__");
        var basket = (YarnBasket)board.Put(0, 1, RuntimeTileType.YarnBasket,
            more: info => info.ContentColors.AddRange([MatchType.Red, MatchType.Green, MatchType.Blue]));
        board[1, 0].Hit(HitType.SpecialItem);
        board[0, 0].Hit(HitType.NeighbourItem, MatchType.Red);
        Assert.Equal([MatchType.Green], basket.BallColours);
    }
}
