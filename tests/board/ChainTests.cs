/*
 * Covers the groups that tiles and specials form when they touch: how they are found, which
 * special their size leaves, what touching specials combine into, and what a tap costs. Most tests
 * lay out a small board as text and read the chains that the grid's manager has built. After a
 * change to the cells the run must take a step before chains are read again.
 */
using Wemble.Board;

namespace Wemble.Tests.Board;

public class ChainTests
{
    /// <summary>
    /// The limits depend on the level. At level 4 a group of 7 leaves a rocket, 8 a bomb and 10 a
    /// disco ball; at level 3 a rocket needs 5, and at level 2 even 9 tiles leave nothing.
    /// </summary>
    [Theory]
    [InlineData(2, 9, ItemType.None)]
    [InlineData(3, 4, ItemType.None)]
    [InlineData(3, 5, ItemType.Rocket)]
    [InlineData(3, 12, ItemType.Bomb)]
    [InlineData(4, 5, ItemType.Rocket)]
    [InlineData(4, 7, ItemType.Rocket)]
    [InlineData(4, 8, ItemType.Bomb)]
    [InlineData(4, 9, ItemType.Bomb)]
    [InlineData(4, 10, ItemType.DiscoBall)]
    [InlineData(0, 10, ItemType.DiscoBall)]
    public void SizeOfAGroupDecidesWhichSpecialItLeaves(int level, int size, ItemType special) =>
        Assert.Equal(special, ChainInfo.SpecialForSize(level, size));

    /// <summary>
    /// In the last case two reds, two blues and two yellows make three groups; the single tiles g,
    /// p and o don't count.
    /// </summary>
    [Theory]
    [InlineData(0, "ry", "br")]                // only touching at a corner
    [InlineData(1, "rrr", "r r", "rrr")]       // a ring around a hole
    [InlineData(3, "rrb", "ygb", "ypo")]
    public void TouchingTilesOfAColourAreOneGroup(int groups, params string[] rows)
    {
        using var board = new TestBoard(rows);
        if (groups == 0) Assert.True(board.Grid.ShuffleManager.IsAnyItemShuffling);  // a board without groups is shuffled at once
        else Assert.Equal(groups, board.Grid.ChainManager.Chains.Count);
        // The ring closes on itself, so a search that counted its starting tile twice would give
        // more than 8.
        if (groups == 1) Assert.Equal(8, board.Grid.ChainManager.Chains.Single().Size);
    }

    /// <summary>
    /// Stands for a disco ball, a bomb or a rocket, depending on its arguments. It does nothing
    /// when hit, so the tests see only how specials are grouped.
    /// </summary>
    sealed class FakeSpecial(ItemType type, MatchType colour, bool isHorizontal) : CellContent, IRocket
    {
        public override ItemType ItemType => type;
        public override MatchType MatchType => colour;
        public override bool CanBeMatch => true;
        public override bool IsSpecialItem => true;
        public bool IsHorizontal => isHorizontal;
        public override void Hit(HitType type, MatchType colour) { }
    }

    /// <summary>P is a red pinwheel, B a bomb, and H and V are a horizontal and a vertical rocket.</summary>
    [Theory]
    [InlineData("PP", ItemType.DoubleDiscoBall, RocketBombDirection.Horizontal)]
    [InlineData("PBVHV", ItemType.DiscoBallAndBomb, RocketBombDirection.Horizontal)]
    [InlineData("PH", ItemType.DiscoBallAndRocket, RocketBombDirection.Horizontal)]
    [InlineData("BBH", ItemType.DoubleBomb, RocketBombDirection.Horizontal)]
    [InlineData("BHV", ItemType.RocketAndBomb, RocketBombDirection.Both)]
    [InlineData("BH", ItemType.RocketAndBomb, RocketBombDirection.Horizontal)]
    [InlineData("BV", ItemType.RocketAndBomb, RocketBombDirection.Vertical)]
    [InlineData("HV", ItemType.DoubleRocket, RocketBombDirection.Horizontal)]
    public void TouchingSpecialsCombine(string specials, ItemType combo, RocketBombDirection direction)
    {
        using var board = new TestBoard([new('_', specials.Length)], null);
        for (int x = 0; x < specials.Length; x++) Put(board, x, specials[x]);
        board.Run.Step();
        var chain = board.Grid.ChainManager.Chains.Single();
        // The strongest pair decides: in PBVHV the bomb beats the rockets beside the disco ball,
        // and in BBH two bombs beat the rocket. Both directions come only from a bomb with rockets
        // of both kinds, as in BHV.
        Assert.Equal((combo, direction), (chain.ComboItemType, chain.RocketBombDirection));
        Assert.Equal(specials.Contains('P') ? MatchType.Red : MatchType.None, chain.ComboColor);
    }

    static void Put(TestBoard board, int x, char special)
    {
        var item = new SceneObject("special", board.Grid.BoardRoot).Add(special switch
        {
            'P' => new FakeSpecial(ItemType.DiscoBall, MatchType.Red, false),
            'B' => new FakeSpecial(ItemType.Bomb, MatchType.None, false),
            _ => new FakeSpecial(ItemType.Rocket, MatchType.None, isHorizontal: special == 'H'),
        });
        // The item gets its grid before it takes its cell, because the cell belongs to that grid.
        item.Init(board.Grid);
        item.SetCurrentCell(board[x, 0]);
    }

    [Fact]
    public void TwoTapsOnOneGroupCostOneMove()
    {
        using var board = new TestBoard("rrrr", "gbgb");
        board.Settle();
        board[0, 0].OnCellClicked();
        // No step lies between the taps, so the second one meets a group that is already being
        // removed. It must not be charged: the count goes from 20 to 19, not 18.
        board[1, 0].OnCellClicked();
        board.Settle();
        Assert.Equal(19, board.Level.MoveCount);
    }

    [Fact]
    public void TilesShowTheSpecialThatTheirGroupWouldLeave()
    {
        using var board = new TestBoard("rrrrr", "gbgbb");
        Assert.All(Enumerable.Range(0, 5), x => Assert.Equal(ItemType.Rocket, ((SolidColor)board[x, 0].CurrentItem!).GroupSpecial));
        // A green tile in the middle splits the five reds into two pairs, which are too small to
        // leave a special.
        board.Put(2, 0, RuntimeTileType.SolidColor, MatchType.Green);
        // The hint on the tiles is renewed during a step, so reading it straight after the change
        // could still show the rocket.
        board.Run.Step();
        Assert.Equal(ItemType.None, ((SolidColor)board[0, 0].CurrentItem!).GroupSpecial);
    }
}
