using Wemble.Board;
using Wemble.Level;
using Wemble.Tests.Board;

namespace Wemble.Tests.Level;

public class LevelBuilderTests
{
    static SpawnItemModel Entry(SpawnType type, int weight, int cap = 0, bool locked = false) =>
        new() { Type = type, percent = weight, hasMax = cap > 0, max = cap, targetLock = locked };

    static TestBoard BoardWith(List<SpawnItemModel> refills, params LevelTargetModel[] targets) =>
        new(["rb", "br"], level =>
        {
            level.RuntimeSpawnItem = refills;
            level.LevelTargets.AddRange(targets);
        });

    [Fact]
    public void RefillsKeepTheirLimitsAndBringNoMoreThanTheTargetNeeds()
    {
        using var board =
            BoardWith([Entry(SpawnType.Ballon, 30, cap: 8, locked: true), Entry(SpawnType.Snail, 30, cap: 2), Entry(SpawnType.Red, 40)],
            new LevelTargetModel(ItemType.Balloon, MatchType.None, 5));
        var builder = board.Grid.LevelBuilder;
        int mostBalloons = 0;
        for (int i = 0; i < 20_000; i++)
        {
            builder.GenerateItemRuntime(0, 0).Object.Destroy();
            mostBalloons = Math.Max(mostBalloons, builder.ItemInBoard(ItemType.Balloon));
            Assert.True(builder.ItemInBoard(ItemType.Snail) <= 2);
            if (i % 7 == 0) builder.DecreaseItemInBoard(ItemType.Balloon, MatchType.None);
            if (i % 1000 == 0) board.Run.Step();
        }
        Assert.Equal(5, mostBalloons);
    }

    [Fact]
    public void RefillWithALimitStopsWhenTheBoardHoldsEnoughForItsTarget()
    {
        using var board = BoardWith([Entry(SpawnType.Ballon, 80, cap: 50), Entry(SpawnType.Red, 20)],
            new LevelTargetModel(ItemType.Balloon, MatchType.None, 3));
        for (int i = 0; i < 100; i++) board.Grid.LevelBuilder.GenerateItemRuntime(0, 0);
        Assert.Equal(3, board.Grid.LevelBuilder.ItemInBoard(ItemType.Balloon));
    }

    [Fact]
    public void DrawOfZeroTakesTheFirstRefillEvenIfItsWeightIsZero()
    {
        using var board = BoardWith([Entry(SpawnType.Purple, 0), Entry(SpawnType.Orange, 1)]);
        Assert.Equal(MatchType.Purple, board.Grid.LevelBuilder.GenerateItemRuntime(0, 0).MatchType);
    }

    [Fact]
    public void PlainTileComesIfNoRefillOfTheListIsAllowed()
    {
        using var board = BoardWith([Entry(SpawnType.Watermelon, 100, locked: true)]);
        Assert.True(CoreTypeHelper.IsSolidColorType(board.Grid.LevelBuilder.GenerateItemRuntime(0, 0).ItemType));
    }

    [Fact]
    public void CellsOfAGroupGetTheSameRandomColour()
    {
        using var board =
            BoardWith([Entry(SpawnType.Yellow, 25), Entry(SpawnType.Red, 25), Entry(SpawnType.Blue, 25), Entry(SpawnType.Green, 25)]);
        var colours = Enumerable.Range(0, 12)
            .Select(i => board.Grid.LevelBuilder.CreateItemInGroup(new() { HasGroup = true, GroupId = i / 6 }, 0, 0).MatchType).ToList();
        Assert.Single(colours[..6].Distinct());
        Assert.Single(colours[6..].Distinct());
    }

    [Theory]
    [InlineData(RocketType.Horizontal, 100, 25)]
    [InlineData(RocketType.Vertical, 0, 75)]
    public void AfterThreeRocketsOfOneDirectionTheOtherOneIsLikelier(RocketType type, int horizontalChance, int chanceAfterThree)
    {
        using var board = new TestBoard(["rb", "br"], level =>
        {
            level.RocketType = type;
            level.HorizontalRocketChance = horizontalChance;
        });
        var areHorizontal = Enumerable.Range(0, 8000).Select(i =>
        {
            if (i % 500 == 0) board.Run.Step();
            var rocket = board.Grid.LevelBuilder.CreateRocket(board[0, 0], hasEffect: false);
            bool isHorizontal = ((IRocket)rocket).IsHorizontal;
            rocket.Object.Destroy();
            return isHorizontal;
        }).ToList();
        bool usual = type == RocketType.Horizontal;
        var afterThree = Enumerable.Range(3, areHorizontal.Count - 3)
            .Where(i => areHorizontal[i - 1] == usual && areHorizontal[i - 2] == usual && areHorizontal[i - 3] == usual).ToList();
        double percentHorizontal = 100.0 * afterThree.Count(i => areHorizontal[i]) / afterThree.Count;
        Assert.InRange(percentHorizontal, chanceAfterThree - 2, chanceAfterThree + 2);
    }

    [Fact]
    public void LessonTurnsTheRocketOfTheNextGroupAndNoneThatABoosterBringsBefore()
    {
        using var board = new TestBoard(["_rrrrr"], level => (level.RocketType, level.HorizontalRocketChance) = (RocketType.Vertical, 0));
        board.Grid.LevelBuilder.CreateHorizontalRocket = true;
        board.Grid.LevelBuilder.CreateRocket(board[0, 0], hasEffect: false);
        board.Tap(1, 0);
        board.Settle();
        var rockets = board.Grid.Cells.Select(cell => cell.CurrentItem).OfType<IRocket>();
        Assert.Equal([false, true], rockets.Select(rocket => rocket.IsHorizontal));
    }

    [Fact]
    public void WatermelonComesOnlyIntoAColumnThatAnotherOneHasLeft()
    {
        using var board = new TestBoard("rb", "br");
        var builder = board.Grid.LevelBuilder;
        Assert.False(builder.CanSpawnWaterMelon(board[0, 0]));
        builder.IncreaseSpawnItemInCell(board[0, 1], ItemType.Balloon);
        Assert.False(builder.CanSpawnWaterMelon(board[0, 0]));
        builder.IncreaseSpawnItemInCell(board[0, 1], ItemType.Watermelon);
        Assert.True(builder.CanSpawnWaterMelon(board[0, 0]));
        Assert.False(builder.CanSpawnWaterMelon(board[1, 0]));
        builder.DecreaseSpawnItemInCell(board[0, 0]);
        Assert.False(builder.CanSpawnWaterMelon(board[0, 0]));
    }
}
