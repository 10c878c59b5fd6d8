/*
 * Tests the bookkeeping of LevelTargetManager on its own, without a scene. A target is a type of
 * item, a colour and a count, where MatchType.None accepts any colour. Decrease and Increase
 * change what is left, and WinGame is raised when the last open target is reached.
 */
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class LevelTargetTests
{
    static LevelTargetManager TargetsOf(params LevelTargetModel[] wanted)
    {
        var targets = new LevelTargetManager();
        targets.SetTargets(wanted);
        return targets;
    }

    [Fact]
    public void LevelIsWonOnceWithTheLastItem()
    {
        var targets = TargetsOf(new(ItemType.SolidColorRed, MatchType.Red, 2), new(ItemType.ColoredBalloon, MatchType.None, 1));
        int wins = 0;
        targets.WinGame += () => wins++;
        targets.Decrease(ItemType.SolidColorBlue, MatchType.Blue);
        targets.Decrease(ItemType.ColoredBalloon, MatchType.Green);
        targets.Decrease(ItemType.SolidColorRed, MatchType.Red);
        // Blue tiles are no target and change nothing. The green balloon reaches the target for
        // any colour, and one of two red tiles is still missing, so one target stays open.
        Assert.Equal((0, 1), (wins, targets.TotalRemindTarget()));
        targets.Decrease(ItemType.SolidColorRed, MatchType.Red);
        // This item is one too many: it must neither push the count below zero nor raise WinGame
        // again.
        targets.Decrease(ItemType.SolidColorRed, MatchType.Red);
        Assert.Equal((1, 0), (wins, targets.GetRemainingTargetCount(ItemType.SolidColorRed)));
        Assert.False(targets.CanAcceptAsTarget(ItemType.SolidColorRed, MatchType.Red));
    }

    [Fact]
    public void ItemCountsForTheTargetOfItsColourBeforeTheOneForAnyColour()
    {
        var targets = TargetsOf(new(ItemType.ColoredBalloon, MatchType.Red, 2), new(ItemType.ColoredBalloon, MatchType.None, 3));
        targets.Decrease(ItemType.ColoredBalloon, MatchType.Red);
        targets.Decrease(ItemType.ColoredBalloon, MatchType.Blue);
        // The red balloon lowers only the red target, from 2 to 1. The blue one has no target of
        // its own and lowers the general one from 3 to 2.
        Assert.Equal((1, 2), (targets.GetRemainingTargetCount(ItemType.ColoredBalloon, MatchType.Red),
            targets.GetRemainingTargetCount(ItemType.ColoredBalloon, MatchType.None)));
        // Asking for blue does not fall back to the target for any colour, although that has 2
        // left.
        Assert.Equal(0, targets.GetRemainingTargetCount(ItemType.ColoredBalloon, MatchType.Blue));
    }

    [Fact]
    public void TargetsListedTwiceAreAddedUpAndATargetOfZeroIsReached()
    {
        var targets = TargetsOf(new(ItemType.Egg, MatchType.None, 1), new(ItemType.Egg, MatchType.None, 1),
            new(ItemType.Balloon, MatchType.None, 0));
        // TotalRemindTarget counts open targets, not items: two eggs are missing, yet it gives 1,
        // and the balloons add nothing.
        Assert.Equal((2, 1), (targets.GetTargetCount(), targets.TotalRemindTarget()));
        targets.Decrease(ItemType.Egg, MatchType.None);
        Assert.False(targets.IsWinGame());
        targets.Decrease(ItemType.Egg, MatchType.None);
        Assert.True(targets.IsWinGame());
    }

    [Fact]
    public void ReachedTargetCannotIncreaseAgain()
    {
        var targets = TargetsOf(new(ItemType.Buxus, MatchType.None, 1), new(ItemType.Crate, MatchType.None, 1));
        targets.Increase(ItemType.Crate, MatchType.None);
        targets.Decrease(ItemType.Buxus, MatchType.None);
        targets.Increase(ItemType.Buxus, MatchType.None);
        // The crate was still open and went from 1 to 2, while the reached buxus stays at 0.
        Assert.Equal((0, 2), (targets.GetRemainingTargetCount(ItemType.Buxus), targets.GetRemainingTargetCount(ItemType.Crate)));
    }
}
