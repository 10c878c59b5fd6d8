using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class LevelDataTests
{
    const string TwoByThree = """
        {"ln":7,"gcc":2,"grc":3,"mv":25,"tm":{"ti":[{"t":15,"mc":1,"c":5}]},"sm":{"sm":[{"t":0,"p":100}],"rt":1,"rc":70},
        "gr":[{"c":[{"hc":true,"c":1,"cc":2},{"hc":true,"c":7,"cl":3}]},{"c":[{"hc":true,"c":1,"cc":3},{"ct":20}]},{"c":[{"hc":true,"c":1,"cc":1},{}]}]}
        """;

    [Fact]
    public void CellsAreReadColumnByColumnFromTheTop()
    {
        var level = LevelModelConvertor.ConvertLevelModel(LevelJson.Read(TwoByThree));
        Assert.Equal([MatchType.Red, MatchType.Green, MatchType.None], level.CellDatas[..3].Select(c => c.TileColor));
        Assert.True(level.CellDatas[2].IsContentRandomColor);
        Assert.Equal((RuntimeTileType.Crate, 3), (level.CellDatas[3].TileType, level.CellDatas[3].LayerCount));
        Assert.Equal((false, true, CoverType.Chain),
            (level.CellDatas[4].HasContent, level.CellDatas[4].HasCover, level.CellDatas[4].CoverType));
        Assert.Equal(25, level.NumOfMoves);
    }

    [Fact]
    public void ABoardWithoutRowsCanBeBuiltButNotPlayed()
    {
        var model = LevelJson.Read(TwoByThree.Replace("\"grc\":3", "\"grc\":0"));
        Assert.Empty(LevelModelConvertor.ConvertLevelModel(model).CellDatas);
        Assert.Throws<BrokenLevelException>(() => LevelModelConvertor.ConvertPlayable(model));
    }

    [Fact]
    public void OnlyTheBaseCellCreatesALargeItem()
    {
        const string melon = "\"hc\":true,\"c\":4", part = $"{{{melon},\"hbt\":true,\"bx\":0,\"by\":1}}";
        var level = LevelModelConvertor.ConvertLevelModel(LevelJson.Read($$"""
            {"gcc":2,"grc":2,"tm":{},"sm":{"sm":[{"p":1}]},"gr":[{"c":[{{part}},{{part}}]},{"c":[{"ibt":true,{{melon}}},{{part}}]}]}
            """));
        Assert.Equal([RuntimeTileType.Empty, RuntimeTileType.WatermelonGiant, RuntimeTileType.Empty, RuntimeTileType.Empty],
            level.CellDatas.Select(cell => cell.TileType));
    }

    [Fact]
    public void LargeItemEmptiesItsOtherCellsButMayNotOverlapALargeItem()
    {
        const string tile = """{"hc":true,"c":1}""", statue = """{"hc":true,"c":90}""", bottle = """{"hc":true,"c":180,"IsTwoBaseTile":true,"Direction":2}""";
        static LevelRuntimeModel Convert(string upper, string lower) => LevelModelConvertor.ConvertLevelModel(LevelJson.Read($$"""
            {"gcc":3,"grc":2,"tm":{},"sm":{"sm":[{"p":1}]},"gr":[{"c":[{{tile}},{{tile}},{{upper}}]},{"c":[{{statue}},{{tile}},{{lower}}]}]}
            """));
        Assert.Equal(3, Convert(tile, tile).CellDatas.Count(cell => cell.TileType == RuntimeTileType.Empty));
        Assert.Contains("column 1, row 0", Assert.Throws<BrokenLevelException>(() => Convert(bottle, tile)).Message);
    }

    /// <summary>
    /// Both portals lead into the left column. Items fall in a circle if they fall from its top into the portal at its bottom. They don't
    /// if that cell is also the entry of the other portal.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(0, false)]
    public void PortalsAreRefusedOnlyIfItemsCouldFallInACircle(int secondEntryRow, bool plays)
    {
        const string cell = """{"hc":true}""";
        static string Portal(int x, int y) => $$"""{"hc":true,"ip":true,"px":{{x}},"py":{{y}}}""";
        var model = LevelJson.Read($$"""
            {"gcc":2,"grc":2,"tm":{},"sm":{"sm":[{"p":1}]},"gr":[{"c":[{{cell}},{{cell}}]},{"c":[{{Portal(0, 0)}},{{Portal(0, secondEntryRow)}}]}]}
            """);
        Assert.Equal(plays, Record.Exception(() => LevelModelConvertor.ConvertLevelModel(model)) is not BrokenLevelException);
    }

    [Fact]
    public void TileTargetTakesItsColourFromItsType()
    {
        var model = LevelJson.Read(TwoByThree);
        var level = LevelModelConvertor.ConvertLevelModel(model);
        Assert.Equal(new(ItemType.SolidColorGreen, MatchType.Green, 5), level.LevelTargets.Single());
        Assert.Equal(MatchType.Green, model.levelTargetModel!.TargetItems[0].Color);
    }

    [Theory]
    [InlineData(RocketType.Horizontal, 70, 70)]
    [InlineData(RocketType.Vertical, 70, 30)]
    [InlineData(RocketType.Ignore, 70, 30)]
    [InlineData(RocketType.Horizontal, 130, 100)]
    [InlineData(RocketType.Vertical, 130, 0)]
    public void RocketChanceAppliesToTheDirectionThatTheLevelNames(RocketType type, int chance, int horizontal)
    {
        var model = LevelJson.Read(TwoByThree);
        (model.SpawnModel!.RocketType, model.SpawnModel.RocketChance) = (type, chance);
        Assert.Equal(horizontal, LevelModelConvertor.ConvertLevelModel(model).HorizontalRocketChance);
    }

    [Theory]
    [InlineData("\"sm\":", "\"other\":", "spawn lists")]
    [InlineData("\"tm\":", "\"other\":", "targets")]
    [InlineData("\"mv\":25", "\"mv\":-2", "fewer than no moves")]
    [InlineData("\"grc\":3", "\"grc\":4", "Row 3 is missing")]
    [InlineData("\"gcc\":2", "\"gcc\":3", "Row 0 has 2 cells")]
    [InlineData("\"gcc\":2", "\"gcc\":-2", "-2 by 3")]
    [InlineData("\"c\":7", "\"c\":6", "Carrot")]
    [InlineData("\"t\":15", "\"t\":77", "the target 77")]
    [InlineData("\"cl\":3", "\"ip\":true,\"px\":5", "leads off the board")]
    [InlineData("\"cc\":3}", "\"cc\":3,\"ip\":true,\"px\":0,\"py\":0}", "in a circle")]
    public void ABrokenLevelIsRefusedWithItsReason(string part, string instead, string reason)
    {
        var model = LevelJson.Read(TwoByThree.Replace(part, instead));
        Assert.Contains(reason, Assert.Throws<BrokenLevelException>(() => LevelModelConvertor.ConvertLevelModel(model)).Message);
    }

    [Fact]
    public void LevelsWithShortOrFullNamesCanBeRead()
    {
        var model = LevelJson.Read(TwoByThree);
        Assert.Equal(LevelJson.Write(model), LevelJson.Write(LevelJson.Read(LevelJson.Write(model))));
        var named = LevelJson.ReadFullNames("""{"levelNumber":9,"GridRows":[{"Cells":[{"HasContent":true}]}],"TutorialSteps":null}""");
        Assert.Equal((9, true, 0), (named.levelNumber, named.GridRows[0].Cells[0].HasContent, named.TutorialSteps.Count));
    }
}
