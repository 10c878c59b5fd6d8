using System.Text.Json;
using Wemble.Board;
using Wemble.ContentBuilder;
using Wemble.DevTools;
using Wemble.Level;
using Wemble.Stage;

namespace Wemble.Tests.DevTools;

public sealed class LevelToolTests : InFolder
{
    public LevelToolTests()
    {
        Write("levels/boards.txt", "");
        Write("levels/levels.txt", string.Concat(Enumerable.Range(1, 21).Select(number => $"""
            level {number} "A # floor" 7x6 colours=3 moves=10{number switch { 11 => " tournament=1", 12 => " looks=difficult", 13 => " looks=super", 14 => " easy=yes", _ => "" }} # moves=3
              collect 20 red
              fun "petals"
              promise group takes 2 red

            """)));
        Write("data/AbTest/AbTestRepo.json", "{}");
        Write("data/AbTest/Trial.json", """{ "Name": "trial" }""");
    }

    string PathOf(string name) => Path.Combine(folder, name);
    Options Words(string words) => new([.. words.Split(' '), "--content", folder]);

    Dictionary<string, string> Build()
    {
        var context = new BuildContext(folder, PathOf("built"));
        new LevelStep().Build(context);
        Assert.Empty(context.Mistakes);
        return Directory.GetFiles(PathOf("built/data/levels"), "*.json", SearchOption.AllDirectories)
            .ToDictionary(file => Path.GetRelativePath(PathOf("built/data/levels"), file)[..^5].Replace('\\', '/'), File.ReadAllText);
    }

    static object Element(string id, int x, int y, string more = "") => new { id, json = $$"""{"BoardPosition":{"x":{{x}},"y":{{y}}}{{more}}}""" };
    static object Kind(string id, int colour) => new { id, data = $$$"""{"Colorable":{"Color":{{{colour}}}}}""" };

    /// <summary>Eight by eight tiles over a row of crates, with a blossom in the upper left corner.</summary>
    static string Sample(params object[] more) => JsonSerializer.Serialize(new
    {
        Moves = 30,
        collectGoals = new[] { new { type = Kind("Cookie", 2), goal = 15 }, new { type = (object)new { id = "Rock" }, goal = 3 } },
        defaultSpawnTypes = new[] { new { type = Kind("Cookie", 0), weight = .5 }, new { type = Kind("Cookie", 2), weight = .33 },
            new { type = Kind("Cookie", 4), weight = .5 } },
        elements = (from x in Enumerable.Range(-3, 8) from y in Enumerable.Range(-2, 8) select y == -2 ? Element("Rock", x, y) : Element("Cookie", x, y, ""","Colorable":{"Color":6}"""))
            .Append(Element("BlockerWithGravity2Hp", -3, 5, ""","Health":{"Hitpoints":1}""")).Concat(more),
    });

    int Import(string json, string words)
    {
        Write("foreign.txt", json);
        return ImportLevelCommand.Run(new([PathOf("foreign.txt"), .. words.Split(' '), "--content", folder]));
    }

    [Fact]
    public void AnImportedLevelIsBuiltAndABotPlaysItToItsEnd()
    {
        Assert.Equal((2, 0, 2), (Import(Sample(), "--number 21"), Import(Sample(), "--number 22 --description crates"),
            Import(Sample(), "--number 22")));
        var level = LevelJson.Read(Build()["22"]);
        var corner = level.GridRows[0].Cells[0];
        Assert.Equal((8, 8, ContentType.Blossom, 3, true),
            (level.GridColCount, level.GridRowCount, corner.Content, corner.CotentLayer, corner.IsSpawner));
        Assert.Equal([(SpawnType.Red, 20), (SpawnType.Blue, 13), (SpawnType.Green, 20)],
            level.SpawnModel!.SpawnItemModels.Select(item => (item.Type, item.percent)));
        Assert.Equal([ItemType.SolidColorBlue, ItemType.Crate], level.levelTargetModel!.TargetItems.Select(item => item.Type));
        Assert.Equal("crates\n", File.ReadAllText(PathOf("levels/22.txt")));

        using var game = new LevelGame(PathOf("levels/22.json"), seed: 1);
        game.Open();
        var mind = new PlannerMind(game.Run.Get<BotChance>());
        while (game.IsPlaying && game.Taps < 100) Assert.True(game.Tap(mind));
        Assert.Equal((8, LevelOutcome.Won), (game.Level.CurrentLevelData.Row, game.Level.Outcome));
    }

    [Fact]
    public void ImportFillsMissingCellsAndWarnsOfUnknownItems()
    {
        List<string> warnings = [];
        var level = new LevelImporter(warnings.Add)
            .Import(JsonSerializer.Serialize(new { elements = new[] { Element("cookie", 2, 0), Element("Rock", 5, 0) } }), 1);
        Assert.Equal([1, 0, 0, 7, 0, 0, 0, 0], level.GridRows.Single().Cells.Select(cell => (int)cell.Content));
        Assert.Contains("'cookie'", Assert.Single(warnings));
    }

    public static TheoryData<string, string> Broken => new()
    {
        { "{\n\"Moves\": ", "line 2" },
        { """{"elements":[]}""", "elements" },
        { Sample(Element("Rock", 1_000_000, 0)), "elements[65]" },
        { Sample(new { id = "Rock", json = "{" }), "elements[65]" },
        { Sample(Element("Rock", 20, 0)), "24x8" },
        { Sample(Element("Bubble", 0, 0)), "column 3, row 5" },
    };

    [Theory, MemberData(nameof(Broken))]
    public void FailedImportNamesThePlaceOfTheErrorAndLeavesNoFile(string json, string place)
    {
        Assert.Contains(place, Assert.Throws<FormatException>(() => Import(json, "--number 22")).Message);
        Assert.Empty(Directory.GetFiles(PathOf("levels"), "22*"));
    }

    [Theory]
    [InlineData("--range 10-12 --moves 4", "10=4 11=4 12=4")]
    [InlineData("--range 10-12 --moves -2 --cohort 1", "trial/10=-2 trial/11=-2")]
    [InlineData("--level 22 --moves 4", "22=4")]
    [InlineData("--by-difficulty 0,2,4", "11=0 12=2 13=4")]
    [InlineData("--by-difficulty 0,2,4 --range 12-13", "12=2 13=4")]
    public void TournamentMovesAreTheOnlyChangeInTheChosenLevels(string words, string changes)
    {
        Import(Sample(), "--number 22");
        foreach (int number in new[] { 10, 11, 12 }) Import(Sample(), $"--number {number} --cohort 1");
        Write("levels/trial/11.json", File.ReadAllText(PathOf("levels/trial/11.json")).Replace(",\"tom\":0", " "));
        var before = Build();

        Assert.Equal(0, LevelEditorTournamentMove.Run(Words(words)));
        var changed = Build().Where(level => level.Value != before[level.Key]).OrderBy(level => level.Key, StringComparer.Ordinal).ToList();
        Assert.Equal(changes, string.Join(' ', changed.Select(level => $"{level.Key}={LevelJson.Read(level.Value).TournamentMoveChange}")));
        Assert.All(changed, level => Assert.Equal(WithoutMoves(before[level.Key]), WithoutMoves(level.Value)));

        static string WithoutMoves(string json) => System.Text.RegularExpressions.Regex.Replace(json, ",\"tom\":-?\\d+", "");
    }

    [Theory]
    [InlineData("--range 1-9 --moves 2 --cohort 2")]
    [InlineData("--by-difficulty 1,2,99")]
    [InlineData("--range 1-9 --moves 2 --cohrt 1")]
    [InlineData("--level 9 --moves 2 --cohort 1")]  // a single level is always one of the game's own
    [InlineData("--by-difficulty 0,2,4 --level 12")]
    public void InvalidTournamentMovesChangeNoFile(string words)
    {
        string table = File.ReadAllText(PathOf("levels/levels.txt"));
        Assert.Throws<FormatException>(() => LevelEditorTournamentMove.Run(Words(words)));
        Assert.Equal(table, File.ReadAllText(PathOf("levels/levels.txt")));
    }

    [Fact]
    public void TwoCommandsAtOnceKeepEachOthersChanges()
    {
        for (int moves = 2; moves < 10; moves++)
        {
            Parallel.Invoke(() => LevelEditorTournamentMove.Run(Words($"--range 1-5 --moves {moves}")),
                () => LevelEditorTournamentMove.Run(Words($"--range 6-10 --moves {moves}")));
            Assert.Equal(10, File.ReadLines(PathOf("levels/levels.txt")).Count(line => line.Contains($"tournament={moves}")));
        }
    }

    [Theory]
    [InlineData(false, false, 2)]
    [InlineData(true, false, 3)]
    [InlineData(true, true, 22)]
    public void LevelSceneOpenedAloneUsesTheLevelOfItsSettings(bool isTest, bool hasCohort, int number)
    {
        using var run = new Run();
        using var here = run.Enter();
        Import(Sample(), "--number 22 --cohort 1");
        run.Get<Assets>().Mount("data/levels/trial/3", PathOf("levels/trial/22.json"));
        var settings = StandAloneLevel.Current;
        settings.DefaultLevelToPlay = 2;
        settings.CurrentTestLevel = 3;
        settings.Cohort = "trial";
        settings.ShouldPlayTestLevel = isTest;
        settings.HasCohort = hasCohort;
        CoreContainer.GameLevelController.IsLoadFromMeta = false;
        Assert.Equal(number, CoreContainer.GameLevelController.ChooseLevel().levelNumber);
    }
}
