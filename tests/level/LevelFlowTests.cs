using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class LevelFlowTests
{
    /// <summary>A level with two rows of tiles: three red ones on the left and three blue ones on the right.</summary>
    static string LevelOf(string targets, int moves = 3, int number = 4) => $$"""
        {"ln":{{number}},"gcc":6,"grc":2,"mv":{{moves}},"tm":{"ti":[{{targets}}]},"sm":{"sm":[{"t":0,"p":50},{"t":2,"p":50}]},
        "gr":[{"c":[{{Cells("\"is\":true,")}}]},{"c":[{{Cells("")}}]}]}
        """;

    static string Cells(string more) => string.Join(',', Enumerable.Range(0, 6).Select(x => $$"""{"hc":true,{{more}}"c":1,"cc":{{(x < 3 ? 2 : 4)}}}"""));

    [Fact]
    public void TapsCountOnlyAfterTheLevelHasLoaded()
    {
        using var level = new TestLevel(4);
        var loadingSteps = new List<int>();
        level.Level.LoadingState.Changed += () => loadingSteps.Add(level.Level.LoadingState.Count);
        level.Run.Play(seconds: .5);
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(level.Level.CurrentLevelData.NumOfMoves, level.Level.MoveCount);
        Assert.Equal([1, 2, 1, 2, 1, 0], loadingSteps);
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(level.Level.CurrentLevelData.NumOfMoves - 1, level.Level.MoveCount);
    }

    [Theory]
    [InlineData(LevelType.Standard, 25)]
    [InlineData(LevelType.EndLevelTournament, 22)]
    public void TournamentChangesTheMovesAndThatCostsNoHeart(LevelType type, int moves)
    {
        var model = LevelJson.Read(LevelOf("""{"t":22,"c":1}""", moves: 25));
        model.TournamentMoveChange = -3;
        using var level = new TestLevel(4, LevelJson.Write(model), before: () => CoreContainer.GameLevelController.LevelTypeData = type);
        level.Settle();
        Assert.Equal((moves, false), (level.Level.MoveCount, GameLoopPref.CanDecreaseMove));
    }

    [Theory]
    [InlineData(5120, 1080, 1.5)]     // the height of the board's two rows and of a free one decides
    [InlineData(1920, 1080, 3.375)]   // the width of the board's six columns and of six more for the panels decides
    [InlineData(1080, 1920, 10.67)]
    public void CameraShowsTheWholeBoardAndItsPanels(int width, int height, double size)
    {
        using var level = new TestLevel(4, LevelOf("""{"t":22,"c":1}"""));
        level.Run.Get<Screen>().Resize(new(width, height));
        level.Run.Step();
        Assert.Equal(size, level.Grid.Object.Parent!.FindBelow<Camera>()!.Size, tolerance: .01);
    }

    [Fact]
    public void ShufflesInARowShowOneText()
    {
        using var level = new TestLevel(4);
        level.Settle();
        for (int i = 0; i < 2; i++)
        {
            level.Grid.ShuffleManager.Shuffle();
            level.Run.Play(seconds: .95);
            Assert.Single(level.Run.Root.FindAllBelow<ShuffleText>());
        }
        level.Run.Play(seconds: 2);
        Assert.Empty(level.Run.Root.FindAllBelow<ShuffleText>());
    }

    [Fact]
    public void LastMoveWinsAlthoughItsItemsStillFlyToTheTarget()
    {
        using var level = new TestLevel(4, LevelOf("""{"t":13,"c":6}""", moves: 1));
        int won = 0, lost = 0;
        level.Level.Won += () => won++;
        level.Level.Lost += () => lost++;
        level.Settle();
        level.Grid.UserClickOnCell(level.Grid.GetCellAt(0, 0)!);
        level.Run.PlayUntil(() => level.Level.Outcome != LevelOutcome.Playing);
        level.Run.Play(seconds: 1);
        Assert.Equal((1, 0), (won, lost));
    }

    [Fact]
    public void WithoutMovesTheLevelIsLostUntilAContinue()
    {
        using var level = new TestLevel(4, LevelOf("""{"t":22,"c":1}""", moves: 1));
        level.Settle();
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(LevelOutcome.Lost, level.Level.Outcome);
        level.Level.Continue();
        level.Level.MoveCount += 5;
        level.Settle();
        Assert.Equal((LevelOutcome.Playing, 5), (level.Level.Outcome, level.Level.MoveCount));
    }

    [Fact]
    public void ChosenBoostersArePlacedAndLeaveTheStockOnce()
    {
        using var level = new TestLevel(8, before: () =>
        {
            (MainContainer.MetaInventory.Rocket, MainContainer.MetaInventory.Bomb) = (2, 2);
            CoreContainer.GameLevelController.HasBoosterRocket = true;
        });
        Assert.Equal(2, MainContainer.MetaInventory.Rocket);
        level.Run.Play(seconds: 3);
        level.Settle();
        Assert.Single(level.Grid.Cells, cell => cell.CurrentItem?.ItemType == ItemType.Rocket);
        Assert.False(CoreContainer.GameLevelController.HasBoosterRocket);
        Assert.Equal((1, 2), (MainContainer.MetaInventory.Rocket, MainContainer.MetaInventory.Bomb));
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(1, MainContainer.MetaInventory.Rocket);
    }

    [Fact]
    public void LeavingBeforeTheChosenBoostersAreOnTheBoardCostsNone()
    {
        using var level = new TestLevel(8, before: () =>
        {
            MainContainer.MetaInventory.Rocket = 2;
            CoreContainer.GameLevelController.HasBoosterRocket = true;
        });
        level.Run.Play(seconds: 1.2);
        Assert.True(level.Level.LoadingState.Any);  // the board still grows
        CoreContainer.LevelExit!.QuiteLevel();
        Assert.True(level.Run.PlayUntil(() => level.Run.Scenes.IsOpen("Meta")));
        Assert.Equal(2, MainContainer.MetaInventory.Rocket);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void FirstMovePutsAHeartAtStakeFromLevelFourOn(int number, bool isOwed)
    {
        using var level = new TestLevel(number, LevelOf("""{"t":22,"c":1}""", number: number));
        level.Settle();
        Assert.False(GameLoopPref.CanDecreaseMove);
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(isOwed, GameLoopPref.CanDecreaseMove);
    }

    [Theory]
    [InlineData("{ this is no level")]
    [InlineData("""{"ln":4,"grc":2,"gcc":2,"tm":{}}""")]
    [InlineData("""{"ln":4,"grc":1,"gcc":1,"tm":{},"sm":{"sm":[{"p":1}]},"gr":[null]}""")]
    public void BrokenLevelFromTheServerIsReplacedByTheGamesOwn(string json)
    {
        using var level = new TestLevel(4, json);
        level.Settle();
        Assert.Equal((4, 6), (level.Level.CurrentLevelData.LevelNumber, level.Grid.RowCount));
        Assert.Contains(level.Run.Log, line => line.Contains("The server's level 4 is refused"));
    }

    [Theory]
    [InlineData("""[{"t":1,"p":1}]""", true)]
    [InlineData("""[null,{"t":6,"p":1}]""", false)]
    public void FirstTilesFromTheServerAreUsedOnlyIfTheyAreValid(string entries, bool isUsed)
    {
        using var level = new TestLevel(4, LevelOf("""{"t":22,"c":1}""").Replace("\"cc\":4", "\"cc\":1"), before: () =>
            ABTestRepository.LevelDifficulty.Entry.Save($$"""[{"l":4,"d":{"hism":true,"ism":{{entries}},"hrsm":true,"rsm":{{entries}} } }]"""));
        level.Settle();
        Assert.Equal(isUsed, level.Grid.Cells.All(cell => cell.CurrentItem!.ItemType == ItemType.SolidColorRed));
    }

    /// <summary>Levels from a server may leave out colours that the game's own levels always have.</summary>
    [Fact]
    public void EveryItemTypeCanBePlayedWithoutAColour()
    {
        var contents = Enum.GetValues<ContentType>().Where(content => CoreTypeHelper.GetLevelTileType(content) != null).ToList();
        string row = string.Join(',', contents.Select(content => $$"""{"hc":true,"c":{{(int)content}},"ContentColors":[1]},{}"""));
        string free = string.Join(',', Enumerable.Repeat("""{"hc":true}""", 2 * contents.Count - 1).Prepend("""{"hc":true,"is":true}"""));
        using var level = new TestLevel(4, $$"""{"ln":4,"gcc":{{2 * contents.Count}},"grc":2,"mv":9,"tm":{"ti":[{"t":22,"c":9}]},"sm":{"sm":[{"t":0,"p":1}]},"gr":[{"c":[{{free}}]},{"c":[{{row}}]}]}""");
        foreach (var hit in new[] { HitType.NeighbourItem, HitType.SpecialItem })
        {
            foreach (var cell in level.Grid.Cells) cell.Hit(hit, MatchType.Red);
            level.Run.Play(seconds: 2);
        }
        Assert.Equal(contents.Count * 4, level.Grid.Cells.Count);
        Assert.DoesNotContain(level.Run.Log, line => line.Contains("There is no") || line.Contains("Exception"));
    }

    [Fact]
    public void EveryLevelOfTheGameHasMovesAndTargets()
    {
        using var run = new Run();
        using var here = run.Enter();
        var source = run.Get<LevelSource>();
        Assert.True(source.LastLevel >= 120, "levels that players have reached are gone");
        for (int number = 1; number <= source.LastLevel; number++)
        {
            var level = LevelModelConvertor.ConvertLevelModel(source.Load(number));
            Assert.Equal((number, level.Row * level.Col), (level.LevelNumber, level.CellDatas.Count));
            Assert.True(level.NumOfMoves > 0 && level.LevelTargets.Count is > 0 and <= 4, $"level {number}");
        }
    }
}
