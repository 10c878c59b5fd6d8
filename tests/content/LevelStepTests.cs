using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class LevelStepTests : IDisposable
{
    const string Good = """
        level 1 "A floor" 7x6 colours=3 moves=10
          place 5 crate bottom hits=2
          collect 5 crate
          lesson group=3 beside=crate fa="سلام" en="Hello"
        """;

    readonly string folder = Directory.CreateTempSubdirectory("wemble-levels").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    List<string> MistakesIn(string table)
    {
        Directory.CreateDirectory(Path.Combine(folder, "levels"));
        File.WriteAllText(Path.Combine(folder, "levels/levels.txt"), table);
        File.WriteAllText(Path.Combine(folder, "levels/boards.txt"), "board well\n  ###\n  #.#\n  ###\n");
        var shop = new Workshop(folder, Path.Combine(folder, "built"));
        new LevelStep().Build(shop);
        return [.. shop.Mistakes];
    }

    [Fact]
    public void PiecesLieInMirrorPairsAndTheLessonsGroupIsPainted()
    {
        Assert.Empty(MistakesIn(Good));
        var level = Wemble.Level.LevelJson.Read(File.ReadAllText(Path.Combine(folder, "built/data/levels/1.json")));
        Assert.Equal([1, 7, 7, 7, 7, 7, 1], level.GridRows[5].Cells.Select(cell => (int)cell.Content));
        Assert.Equal(2, level.GridRows[5].Cells[3].CotentLayer);
        var (tapped, seen) = (level.TutorialSteps[0].TutorialHighlightedCell[0], level.TutorialSteps[0].TutorialHighlightedCell[1]);
        Assert.Equal((Wemble.Level.ContentColor.Red, true), (level.GridRows[tapped.Indexes.Y].Cells[tapped.Indexes.X].ContentColor, tapped.isTouchAnimation));
        Assert.Equal((7, true), ((int)level.GridRows[seen.Indexes.Y].Cells[seen.Indexes.X].Content, seen.distableTouch));
        Assert.Equal(3, level.GridRows.SelectMany(row => row.Cells).Count(cell => cell.ContentColor == Wemble.Level.ContentColor.Red));
    }

    [Theory]
    [InlineData("moves=10", "", ":1:", "the level has no moves")]
    [InlineData("7x6", "nowhere", ":1:", "there is no board 'nowhere'")]
    [InlineData("colours=3", "colors=3", ":1:", "'colors' is unknown here")]
    [InlineData("hits=2", "hits=6", ":1:", "can't take so many hits")]
    [InlineData("place 5 crate bottom", "place 50 crate bottom", ":2:", "50 of crate don't fit there")]
    [InlineData("5 crate\n  lesson", "5 crate 2 crate\n  lesson", ":1:", "crate is listed twice")]
    [InlineData("collect 5", "collect 0", ":1:", "write 1 or more")]
    [InlineData("collect 5", "collect 6", ":1:", "wants 6, but the board gives 5")]
    [InlineData("collect 5 crate", "collect 5 orange", ":1:", "never comes: the level has 3 colours")]
    [InlineData("collect 5 crate", "collect 5 create", ":3:", "'5 create' is no target")]
    [InlineData("7x6", "well", ":1:", "only 2 pairs of free tiles")]
    [InlineData("beside=crate", "inside=bubble", ":4:", "there is no room")]
    [InlineData(" en=\"Hello\"", "", ":4:", "speaks both languages")]
    public void AMistakeIsNamedWithItsLine(string part, string instead, string place, string message) =>
        Assert.Contains(MistakesIn(Good.Replace(part, instead)), mistake => mistake.Contains(place) && mistake.Contains(message));
}
