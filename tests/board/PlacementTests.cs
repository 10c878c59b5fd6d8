using Wemble.Board;

namespace Wemble.Tests.Board;

public class PlacementTests
{
    [Fact]
    public void OnlyOneBoosterIsPlacedIfThereIsOnlyOneTile()
    {
        using var board = new TestBoard("r__");
        var placed = new List<ItemType>();
        board.Grid.Placement.AddInitBooster([ItemType.Rocket, ItemType.Bomb], placed.Add);
        board.Run.Play(seconds: 1);
        Assert.Equal([ItemType.Rocket], placed);
        Assert.IsType<RocketTile>(board[0, 0].CurrentItem);
    }

    [Fact]
    public void BoosterIsNotPlacedInAGroupThatIsMerging()
    {
        using var board = new TestBoard("rrrrrrr g");
        board.Tap(0, 0);
        board.Grid.Placement.AddInitBooster([ItemType.Bomb], _ => { });
        board.Settle();
        Assert.IsType<BombTile>(board[8, 0].CurrentItem);
    }

    [Fact]
    public void TapRightAfterABoosterWasPlacedDoesNotRemoveIt()
    {
        using var board = new TestBoard("rr");
        board.Grid.Placement.AddInitBooster([ItemType.Bomb], _ => { });
        Assert.True(board.Run.PlayUntil(() => board.Grid.Cells.Any(cell => cell.CurrentItem is BombTile)));
        board.Grid.Cells.First(cell => cell.CurrentItem is SolidColor).OnCellClicked();
        board.Settle();
        Assert.Single(board.Grid.Cells, cell => cell.CurrentItem is BombTile);
    }

    [Fact]
    public void HotStreakBoosterThatFoundNoTileIsPlacedAfterTheNextMove()
    {
        using var board = new TestBoard("__");
        board.Grid.Placement.AddHotStreakBoosters([ItemType.Bomb]);
        board.Run.Play(seconds: .2);
        board.Put(0, 0, RuntimeTileType.SolidColor, MatchType.Red);
        board.Put(1, 0, RuntimeTileType.SolidColor, MatchType.Red);
        board.Run.Play(seconds: 1);
        Assert.Equal("rr", board.ToString());
        board.Level.SpendMove();
        board.Run.Play(seconds: .2);
        Assert.Single(board.Grid.Cells, cell => cell.CurrentItem is BombTile);
    }

    [Fact]
    public void DuringALessonBoostersReplaceNoTilesButBonusTimeDoes()
    {
        using var board = new TestBoard("rrgg");
        board.Level.tutorialShownInLevel = true;
        board.Grid.Placement.AddLoseBoosterItems([ItemType.Bomb], count: 2);
        board.Run.Play(seconds: 1);
        Assert.Equal("rrgg", board.ToString());
        int rockets = 0;
        board.Grid.LevelBuilder.RocketCreated += _ => rockets++;
        board.Grid.Object.Add(new BonusTime(board.Grid)).StartAnimateMove();
        board.Run.Play(seconds: 2);
        Assert.Equal(4, rockets);
    }
}
