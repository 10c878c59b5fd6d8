using System.Text.Json.Nodes;
using Wemble.Stage;

namespace Wemble.Tests.Stage;

/// <summary>Tests the lines that <c>stage level</c> writes. Other programs read them, so their format must not change.</summary>
public sealed class LevelCommandTests : IDisposable
{
    const string Red = """{"hc":true,"c":1,"cc":2}""", Blue = """{"hc":true,"c":1,"cc":4}""", Empty = """{"hc":true}""", Hole = "{}";

    readonly string file = Path.GetTempFileName();
    readonly StringWriter notes = new();

    public void Dispose()
    {
        File.Delete(file);
        notes.Dispose();
    }

    string Level(int moves, params string[][] rows)
    {
        File.WriteAllText(file, $$"""
            {"ln":5000,"gcc":{{rows[0].Length}},"grc":{{rows.Length}},"mv":{{moves}},"tm":{"ti":[{"t":13,"c":2}]},"sm":{"sm":[{"t":0,"p":1}]},
            "gr":[{{string.Join(',', rows.Select(row => $$"""{"c":[{{string.Join(',', row)}}]}"""))}}]}
            """);
        return file;
    }

    string[] Play(params string[] words) => Play(exit: 0, words);

    string[] Play(int exit, params string[] words)
    {
        using var lines = new StringWriter();
        Assert.Equal(exit, LevelCommand.Run(new(words), lines, notes));
        return lines.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
    }

    static string Of(string line, string name) => JsonNode.Parse(line)![name]!.ToJsonString();

    [Fact]
    public void SettledBoardIsWrittenAsOneLineInThisForm()
    {
        const string bubbled = """{"hc":true,"c":1,"cc":2,"ct":1}""", crate = """{"hc":true,"c":7,"cl":3}""", rocket = """{"hc":true,"c":40}""", bomb = """{"hc":true,"c":45}""";
        string line = Assert.Single(Play(Level(moves: 25, [Hole, Empty, Blue, rocket], [Red, bubbled, crate, bomb])));
        Assert.Matches("""^{"t":1\.\d+,"moves":25,"state":"playing","targets":\[{"type":13,"color":1,"left":2}],"cells":""", line);
        Assert.Equal("""
            [[null,{"item":0},{"item":14,"color":2,"layer":1,"cover":0,"makes":0},{"item":10,"color":1000,"layer":1,"cover":0,"chain":3,"makes":3}],
            [{"item":13,"color":1,"layer":1,"cover":0,"chain":1,"makes":0},{"item":13,"color":1,"layer":1,"cover":1,"chain":1,"makes":0},
            {"item":22,"color":1000,"layer":3,"cover":0,"makes":0},{"item":9,"color":1000,"layer":1,"cover":0,"chain":3,"makes":3}]]
            """.ReplaceLineEndings(""), Of(line, "cells"));
    }

    [Theory]
    [InlineData("""{"hc":true,"c":4,"ibt":true}""", 25, 4)]
    [InlineData("""{"hc":true,"c":70,"ibt":true,"ContentColors":[2,3,4]}""", 34, 4)]
    [InlineData("""{"hc":true,"c":1,"cc":2,"ct":20}""", 32, 1)]
    public void AllCellsOfAnItemAreWrittenTheSame(string written, int item, int cells)
    {
        var shown = JsonNode.Parse(Play(Level(moves: 5, [Empty, Empty, Blue], [written, Empty, Blue]))[0])!["cells"]!.AsArray()
            .SelectMany(row => row!.AsArray()).Where(cell => (int)cell!["item"]! == item).Select(cell => cell!.ToJsonString()).ToList();
        Assert.Equal((cells, 1), (shown.Count, shown.Distinct().Count()));
    }

    /// <summary>
    /// The player wins with two red tiles. "1 playing" is a line with one move left and the state "playing". The first line is left out.
    /// </summary>
    [Theory]
    [InlineData("1 playing, 1 playing, 0 won", "--taps", "4,0 5,0 0,0 2,0")]
    [InlineData("0 lost", "--taps", "2,0 0,0")]
    [InlineData("1 playing", "--taps", "4,0 0,0", "--max-taps", "1")]
    [InlineData("1 playing, 1 won", "--taps", "2,0", "--tool", "trowel@0,0", "--tool", "pipe@1,0 rake@2,0")]
    [InlineData("0 won", "--bot")]
    public void EachToolAndTapWritesALineUntilTheLevelIsDecided(string expected, params string[] words)
    {
        var lines = Play([Level(moves: 1, [Red, Red, Blue, Blue, Hole, Empty]), .. words]);
        Assert.Equal(expected, string.Join(", ", lines.Skip(1).Select(line => $"{Of(line, "moves")} {Of(line, "state").Trim('"')}")));
    }

    [Fact]
    public void SameSeedGivesTheSameGame()
    {
        string[] Game(string seed) => Play("12", "--seed", seed, "--bot", "simple", "--max-taps", "5");
        Assert.Equal(Game("7"), Game("7"));
        Assert.NotEqual(Game("7"), Game("8"));
    }

    [Fact]
    public void BrokenFileIsRefusedAndTheGamesOwnLevelIsPlayed()
    {
        File.WriteAllText(file, """{"ln":4,"gcc":2}""");
        Assert.Equal(Play("4"), Play(file));
        Assert.Contains("no targets", notes.ToString());
    }

    [Theory]
    [InlineData("no level 999", "999")]
    [InlineData("--seed wants a number", "4", "--seed", "abc")]
    [InlineData("no cell of this board", "4", "--taps", "99,1")]
    [InlineData("no tool 'axe'", "4", "--tool", "axe@1,1")]
    [InlineData("no bot 'clever'", "4", "--bot", "clever")]
    [InlineData("1 or more", "4", "--runs", "0")]
    public void InvalidOptionsAreExplained(string said, params string[] words)
    {
        Play(exit: 2, words);
        Assert.Contains(said, notes.ToString());
    }
}
