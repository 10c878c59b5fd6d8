/*
 * Checks that a tap still counts as a move when the tapped group has just lost a tile and the
 * board hasn't settled yet.
 */
using Wemble.Tests.Level;

namespace Wemble.Tests.Board;

public class BoardTouchTests
{
    [Fact]
    public void GroupCanBeTappedRightAfterOneOfItsTilesWasRemoved()
    {
        using var played = new PlayedLevel(number: 9);
        var grid = played.Level.Grid;
        // With three or more tiles, at least two remain after the removal.
        var group = grid.ChainManager.Chains.First(chain => chain.Size >= 3).Cells;
        group[^1].CurrentItem!.RemoveForceWithoutTargetCheck();
        played.Hand.TapAt(grid.Object.Parent!.FindBelow<Camera>()!.ToPixel(group[0].WorldPosition));
        played.Until(() => grid.IsSettled);
        Assert.Equal(1, played.Level.MovesSpent);
    }
}
