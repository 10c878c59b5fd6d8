using Wemble.ContentBuilder;
using Wemble.ContentBuilder.Sound;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Tests.Content;

public class ScoreTests
{
    static Score Read(string part, out string mistakes, string playerOptions = "")
    {
        string text = $"""
            tune t key=G4 mode=mahur tempo=60 steps=2 bar=4
              player p string {playerOptions}
              section a bars=2
                p {part}
              form a a
            """;
        var context = new BuildContext("content", "built");
        var score = Score.Read(Line.Read("t.tune", text, context)[0], context);
        mistakes = string.Join('\n', context.Mistakes);
        return score;
    }

    static string Describe(Score score) => string.Join("  ", score.Parts.Values.Single()
        .Select(s =>
            $"{s.Start:0.##}+{s.Length:0.##}:{string.Join('&', s.Pitches.Select(p => Math.Round(1200 * Math.Log2(p / 391.9954))))}"));

    [Theory]
    [InlineData("1 - 2 . | .  . . .", "0+2:0  2+1:200  8+2:0  10+1:200")]
    [InlineData("1 - - - | - . . -", "0+5:0  8+5:0")]                                    // held over the bar; a rest ends it
    [InlineData("1/2 . . .", "0+0.5:0  0.5+0.5:200  4+0.5:0  4.5+0.5:200  8+0.5:0  8.5+0.5:200  12+0.5:0  12.5+0.5:200")]
    [InlineData("1'+3 . . 7k, | . . . .", "0+1:1200&400  3+1:-150  8+1:1200&400  11+1:-150")]
    public void NotesAreReadAsTheyAreWritten(string part, string expected)
    {
        var score = Read(part, out string mistakes);
        Assert.Equal("", mistakes);
        Assert.Equal(expected, Describe(score));
    }

    [Theory]
    [InlineData("1 2 3", "t.tune:4: error: bar 1 of 'p' has 3 steps instead of 4")]
    [InlineData("1 2 3 4 | 1 2 3 4 | 1 2 3 4", "t.tune:4: error: 3 bars do not fill a section of 2")]
    [InlineData("1 9 . .", "t.tune:4: error: '9' is no note")]
    public void MistakeIsReportedWithItsPlaceAndASuggestion(string part, string expected)
    {
        Read(part, out string mistakes);
        Assert.Contains(expected, mistakes);
    }

    [Fact]
    public void PlayerCannotBeBrighterThanASound()
    {
        Read("1 2 . .", out string mistakes, "bright=1.4");
        Assert.Contains("bright=1.4 can't be: write 0 to 1", mistakes);
    }
}
