/*
 * Tests the builder's LevelStep with level tables in its text format. Most cases take the valid
 * table Good, swap a piece of its text and pass the result to MistakesIn, which writes the source
 * files, builds and returns the reported mistakes. Three tests then read the built JSON back with
 * the game's own LevelJson and check cells, spawn shares and the lesson. The last test goes
 * without the step and hands JSON text straight to LevelFile.Faults.
 */
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class LevelStepTests : ContentTest
{
    /// <summary>
    /// The indentation of the closing quotes is cut off, so "level" stands at the left edge and the
    /// other lines are indented by two spaces. Counted from 1 they are level, place, collect,
    /// lesson, fun and promise, and the tests below expect mistakes at these numbers. The lines
    /// depend on each other: the five crates to collect are the five placed, and the lesson and the
    /// promise speak of crates too.
    /// </summary>
    const string Good = """
        level 1 "A floor" 7x6 colours=3 moves=10
          place 5 crate bottom hits=2
          collect 5 crate
          lesson group=3 beside=crate fa="سلام" en="Hello"
          fun "break the floor open"
          promise group hits 2 crate
        """;

    /// <summary>
    /// Both files must be there before Build reads them. The default board brings no mistake of its
    /// own, and a level that gives a size such as 7x6 doesn't name it; only the case that writes
    /// "well" in place of the size does.
    /// </summary>
    List<string> MistakesIn(string table, string boards = "board well\n  ###\n  #.#\n  ###\n")
    {
        Write("levels/levels.txt", table);
        Write("levels/boards.txt", boards);
        new LevelStep().Build(Context);
        return [.. Context.Mistakes];
    }

    [Fact]
    public void PiecesAreMirroredAndTheGroupOfTheLessonGetsOneColour()
    {
        // This call also does the build, so the JSON file read next exists only after it.
        Assert.Empty(MistakesIn(Good));
        var level = Wemble.Level.LevelJson.Read(File.ReadAllText(Path.Combine(Context.Built, "data/levels/1.json")));
        // Row 5 is the lowest of six. Five crates (number 7) in seven columns take columns 1 to 5
        // and leave one other cell at each end, so the row reads the same from both sides.
        Assert.Equal([1, 7, 7, 7, 7, 7, 1], level.GridRows[5].Cells.Select(cell => (int)cell.Content));
        // The 2 comes from hits=2; column 3 is the middle one of seven.
        Assert.Equal(2, level.GridRows[5].Cells[3].CotentLayer);
        // The order matters: the cell to tap comes first, then the crate that the lesson names
        // with beside=.
        var (tapped, seen) = (level.TutorialSteps[0].TutorialHighlightedCell[0], level.TutorialSteps[0].TutorialHighlightedCell[1]);
        Assert.Equal((Wemble.Level.ContentColor.Red, true),
            (level.GridRows[tapped.Indexes.Y].Cells[tapped.Indexes.X].ContentColor, tapped.isTouchAnimation));
        // The crate is only shown, so touching it is switched off.
        Assert.Equal((7, true), ((int)level.GridRows[seen.Indexes.Y].Cells[seen.Indexes.X].Content, seen.distableTouch));
        // Three is the size of the lesson's group. A fourth red cell would mean that a neighbour
        // had been fixed to the same colour, and the group would no longer be the one the lesson
        // asks for.
        Assert.Equal(3, level.GridRows.SelectMany(row => row.Cells).Count(cell => cell.ContentColor == Wemble.Level.ContentColor.Red));
    }

    [Fact]
    public void NamedCellsAreMirroredAndWeightsAndRocketChanceAreWritten()
    {
        // The three named cells make the five crates of "place 5": in seven columns x is mirrored
        // to 6 - x, so 0,5 adds 6,5 and 1,3 adds 5,3, while 3,4 lies in the middle column and is
        // its own mirror image.
        Assert.Empty(MistakesIn(Good.Replace("moves=10", "moves=10 across=80").Replace("bottom hits=2", "at 0,5 1,3 3,4\n  weigh red=2")));
        var level = Wemble.Level.LevelJson.Read(File.ReadAllText(Path.Combine(Context.Built, "data/levels/1.json")));
        var crates = level.GridRows.SelectMany(row => row.Cells).Where(cell => cell.Content == Wemble.Level.ContentType.Crate);
        // The cells are read row by row from the top, hence this order and not that of the table.
        Assert.Equal([(1, 3), (5, 3), (3, 4), (0, 5), (6, 5)], crates.Select(cell => (cell.X, cell.Y)));
        // The level's colours are yellow, red and blue. With red=2 and the others at 1 the weights
        // add up to 4, which gives 250, 500 and 250 of a thousand.
        Assert.Equal([250, 500, 250], level.SpawnModel!.RuntimeSpawnItems.Select(entry => entry.percent));
        Assert.Equal((Wemble.Level.RocketType.Horizontal, 80), (level.SpawnModel.RocketType, level.SpawnModel.RocketChance));
    }

    /// <summary>
    /// A lying bottle covers two columns, so its middle depends on the width. In 8 columns the
    /// middle pair is 3 and 4, and the base tile is expected in 4. In 9 columns no pair is exactly
    /// central, and the base tile is expected in 5, just right of the middle column 4.
    /// </summary>
    [Theory]
    [InlineData("8x7", 4)]
    [InlineData("9x7", 5)]
    public void SingleBottleOnItsSideLiesInTheMiddle(string size, int column)
    {
        Assert.Empty(MistakesIn(Good.Replace("7x6", size).Replace("collect", "place 1 bottle centre lies=yes wants=red\n  collect")));
        var level = Wemble.Level.LevelJson.Read(File.ReadAllText(Path.Combine(Context.Built, "data/levels/1.json")));
        var bottle = level.GridRows.SelectMany(row => row.Cells).Single(cell => cell.IsTwoBaseTile);
        Assert.Equal((column, Wemble.Level.SoftDrinkDirection.RightToLeft), (bottle.X, bottle.Direction));
    }

    [Fact]
    public void ABoardWithAShortRowIsRefused() =>
        Assert.Contains("levels/boards.txt:1: error: a board needs rows of one length",
            Assert.Single(MistakesIn(Good, "board torn\n  ###\n  ##\n")));

    /// <summary>
    /// Both must stay word for word as they are in Good, because Replace returns the text unchanged
    /// where it finds no match, and a case would then test the plain table.
    /// </summary>
    const string Crates = "place 5 crate bottom hits=2", Promise = "group hits 2 crate";

    [Theory]
    [InlineData("moves=10", "", 1, "the level has no moves: write moves=20")]
    [InlineData("7x6", "nowhere", 1, "there is no board 'nowhere'; write a size")]
    [InlineData("7x6", "15x6", 1, "write 13x9 at most")]
    [InlineData("7x6", "well", 1, "only 2 pairs of free tiles")]
    [InlineData("7x6", "7x6 stream=yes", 1, "ends nowhere: give the board an odd width and gap=column")]
    [InlineData("colours=3", "colors=3", 1, "'colors' is unknown here; allowed:")]
    [InlineData("colours=3", "colours=7", 1, "write 2 to 6")]
    [InlineData("hits=2", "hits=6", 2, "write hits=1 to 5")]
    [InlineData(Crates, "place 2 pot spread hits=0", 2, "write hits=1 to 5")]
    [InlineData(Crates, "place 2 ice-cream spread hits=5", 2, "write hits=1 to 4")]
    [InlineData(Crates, "place 2 candy spread hits=4", 2, "write hits=1 to 3")]
    [InlineData(Crates, "place 2 sunflower spread hits=4", 2, "write hits=1 to 3")]
    [InlineData(Crates, "place 2 statue sides hits=4", 2, "write hits=1 to 3")]
    [InlineData(Crates, "place 2 balloon spread hits=2", 2, "'hits' is unknown here")]
    [InlineData(Crates, "place 2 carrot spread", 2, "Pieces: rocket, bomb")]
    [InlineData(Crates, "place 50 crate bottom", 2, "50 of crate don't fit there: place fewer")]
    [InlineData(Crates, "place 2 yarn at 0,5 1,4 mirror=no", 2, "column 1, row 4 lies on another piece or off the board: move it")]
    [InlineData(Crates, "place 5 crate at 0,5 1,5", 2, "write place 4 crate")]
    [InlineData(Crates, "place 2 pine-cone spread", 2, "can only be removed by specials")]
    [InlineData(Crates, "place 1 hat at 3,0", 2, "shuts its column for good: place it lower")]
    [InlineData(Crates, "place 1 watermelon at 3,0\n  place 1 frog at 3,5", 2, "never gets past the frog below it: move one")]
    [InlineData("moves=10", "corners=1 moves=10\n  place 2 giant-watermelon at 0,2", 2, "columns of unequal depth: move it")]
    [InlineData(Crates, "place 2 bottle bottom wants=green", 2, "this level has yellow, red, blue")]
    [InlineData(Crates, "weigh red=0", 2, "write 0.2 to 5")]
    [InlineData("collect 5 crate", "collect 5 crate 2 crate", 3, "crate is listed twice: write one with the sum")]
    [InlineData("collect 5 crate", "collect 5 crate 1 red 1 blue 1 yellow 1 rocket", 3, "5 targets: name 1 to 4")]
    [InlineData("collect 5", "collect 0", 3, "write 1 or more")]
    [InlineData("collect 5", "collect 6", 3, "wants 6, but the board gives 5: place more")]
    [InlineData("collect 5 crate", "collect 1 pinwheel", 3, "wants 1, but the board gives 0")]
    [InlineData("collect 5 crate", "collect 1 hat", 3, "never leaves the board: collect what it gives")]
    [InlineData("collect 5 crate", "collect 5 orange", 3, "the level has 3 colours; write colours=6")]
    [InlineData("collect 5 crate", "collect 5 create", 3, "'5 create' is no target")]
    [InlineData("beside=crate", "inside=bubble", 4, "there is no room")]
    [InlineData("beside=crate", "inside=crate", 4, "there is no room")]
    [InlineData("beside=crate", "inside=babble", 4, "'babble' is unknown here; there are")]
    [InlineData("beside=crate", "colour=green", 4, "there are yellow, red, blue")]
    [InlineData(" en=\"Hello\"", "", 4, "speaks both languages")]
    [InlineData("group=3 beside=crate", "free=trowel", 4, "closed before level 10")]
    [InlineData("group=3 beside=crate", "free=trowel", 4, "let the next lesson say where")]
    [InlineData("group=3 beside=crate", "tap=crate", 4, "a tap there does nothing")]
    [InlineData("promise " + Promise, "", 1, "promise a tap that shows the fun")]
    [InlineData(Promise, "group", 6, "say what it does")]
    [InlineData(Promise, "group smashes 2 crate", 6, "there are takes, hits")]
    [InlineData(Promise, "group takes 6 crate", 6, "collects only 5 crate: promise fewer")]
    [InlineData(Promise, "rocket+bomb", 6, "level 1 makes no rocket yet: place one")]
    [InlineData(Promise, "rake hits 5 crate", 6, "write a lesson free=rake")]
    [InlineData(Promise, "tap ferries 3 tiles", 6, "write stream=yes")]
    [InlineData(Promise, "tap brings 1 bubble", 6, "nothing brings a bubble here")]
    public void MistakeIsReportedWithItsLineAndASuggestion(string part, string instead, int line, string message) =>
        Assert.Contains(MistakesIn(Good.Replace(part, instead)), mistake => mistake.StartsWith($"levels/levels.txt:{line}: ")
            && mistake.Contains(message));

    /// <summary>
    /// None of the brought pieces is placed beyond the one at 3,3, yet the table collects eight of
    /// them. It passes only if the builder counts what the placed piece brings as well as what lies
    /// on the board. Cell 3,3 is in the middle column, so mirroring adds no second piece and "place
    /// 1" is right.
    /// </summary>
    [Theory]
    [InlineData("frog", "bubble")]
    [InlineData("hat", "ladybug")]
    [InlineData("watermelon", "watermelon")]
    public void PieceThatBringsOthersCanBePromised(string placed, string brought) =>
        Assert.Empty(MistakesIn(Good.Replace("collect 5 crate", $"place 1 {placed} at 3,3\n  collect 5 crate 8 {brought}")
            .Replace(Promise, $"tap brings 1 {brought}")));

    /// <summary>
    /// Seven kinds that fall in are too many for a level of three colours.
    /// </summary>
    [Fact]
    public void TooManyKindsOfFallingPiecesAreRefused()
    {
        string[] pieces = ["balloon", "blossom", "sunflower", "snail", "stove", "ice-cream", "chicks"];
        string falling = string.Join("\n  ", pieces.Select(piece => $"place 2 {piece} spread falls=yes"));
        // These lines replace the crates that the rest of the table still asks for, so other
        // mistakes may stand beside this one.
        Assert.Contains(MistakesIn(Good.Replace(Crates, falling)), mistake => mistake.Contains("no plain colour left")
            && mistake.Contains("let fewer pieces fall in"));
    }

    /// <summary>
    /// Levels that are written as JSON may come from other programs, so the builder reports everything that the game can't play.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("\"mv\":20", "no moves", "\"mv\":0")]
    [InlineData("\"ti\":[{\"t\":13,\"c\":9}]", "needs targets", "\"ti\":[]")]
    [InlineData("\"t\":13", "the target orange wants 9, but the board gives 0", "\"t\":17")]
    [InlineData("\"t\":13", "the target crate wants 9, but the board gives 0", "\"t\":22")]
    [InlineData("\"t\":13,\"c\":9}]},\"sm\":{\"sm\":[", "the target balloon wants 9, but the board gives 0",
        "\"t\":19,\"c\":9}]},\"sm\":{\"smi\":[{\"t\":1,\"p\":50}],\"sm\":[{\"t\":6,\"p\":50},")]
    [InlineData("\"t\":13,\"c\":9}]},\"sm\":{\"sm\":[", "the target watermelon wants 9, but the board gives 0",
        "\"t\":18,\"c\":9}]},\"sm\":{\"sm\":[{\"t\":7,\"p\":50},")]
    [InlineData("\"t\":13,\"c\":9}]},\"sm\":{\"sm\":[", "the target orange wants 9, but the board gives 1",
        "\"t\":17,\"c\":9}]},\"sm\":{\"smi\":[{\"t\":1,\"p\":50}],\"sm\":[{\"t\":5,\"p\":50},")]
    [InlineData("\"t\":1,\"p\":50}]},\n\"gr\":[{\"c\":[{", "the target red wants 9, but the board gives 1",
        "\"t\":2,\"p\":50}]},\n\"gr\":[{\"c\":[{\"csi\":[{\"t\":1,\"p\":50}],")]
    [InlineData("\"t\":1,\"p\":50}]},\n\"gr\":[{\"c\":[{", "the target red wants 9, but the board gives 2",
        "\"t\":1,\"p\":50}]},\n\"gr\":[{\"c\":[{\"hcs\":true,\"csi\":[{\"t\":2,\"p\":50}],")]
    [InlineData("\"mv\":20", "takes 20 of 20 moves", "\"mv\":20,\"tom\":-20")]
    [InlineData("\"is\":true", "Nothing ever falls in")]
    [InlineData("\"c\":1,\"cc\":2", "column 1, row 0", "\"c\":6")]
    [InlineData("\"c\":1,\"cc\":2", "leads off the board", "\"c\":1,\"ip\":true,\"px\":9,\"py\":9")]
    [InlineData("\"c\":1,\"cc\":2", "this is no level", "\"c\":\"crate\"")]
    [InlineData("\"c\":1,\"cc\":2", "this is no level", "\"cx\":1")]
    [InlineData("\"ln\":121", "write \"ln\": 121", "\"ln\":12")]
    public void LevelInJsonThatTheGameCannotPlayIsRefused(string part, string? message, string instead = "\"x\":0")
    {
        // A level of one row and two cells that has no fault as it stands. The literal keeps the
        // line breaks of this source file, and two cases match a text with "\n" before "gr", so
        // the file needs plain LF line ends. The cell that several cases change is the second, in
        // column 1, row 0: only there does "cc":2 follow "c":1.
        const string Whole = """
            {"ln":121,"mv":20,"gcc":2,"grc":1,"tm":{"ti":[{"t":13,"c":9}]},"sm":{"sm":[{"t":1,"p":50}]},
            "gr":[{"c":[{"hc":true,"c":1,"cc":1,"is":true},{"hc":true,"c":1,"cc":2}]}]}
            """;
        // Replace throws if it is asked to look for an empty text, so an empty part stands for the
        // unchanged level.
        var faults = LevelFile.Faults(part == "" ? Whole : Whole.Replace(part, instead), 121).ConvertAll(fault => fault.Message);
        // No message means that the level can be played. Otherwise there must be exactly one
        // fault, so a new case has to break one thing only.
        if (message == null) Assert.Empty(faults);
        else Assert.Contains(message, Assert.Single(faults));
    }
}
