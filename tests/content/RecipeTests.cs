/*
 * Reads one-layer sound recipes from text. One test checks the mistakes reported for faulty
 * layers, the other makes the sound and measures its loudness and whether it can be repeated.
 */
using Wemble.ContentBuilder;
using Wemble.ContentBuilder.Sound;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Tests.Content;

public class RecipeTests
{
    /// <summary>
    /// The layer is put on the second line, below its sound, so its mistakes are reported at
    /// a.txt:2. The text is passed in directly, and "a.txt" only serves as a name for them.
    /// </summary>
    static Recipe Read(string layer, out string mistakes)
    {
        var context = new BuildContext("content", "built");
        var recipe = Recipe.Read(Line.Read("a.txt", $"sound a rise=3 takes=2 loud=-20\n  {layer}", context)[0], context);
        mistakes = string.Join('\n', context.Mistakes);
        return recipe;
    }

    [Theory]
    [InlineData("gong G4", "a.txt:2: error: there is no voice 'gong'; there are pop, bell")]
    [InlineData("bell H4", "'H4' is no pitch: write C5")]
    [InlineData("bell G4 lenght=.3", "'lenght' is unknown here; allowed: at, attack")]
    [InlineData("string G4 to=G5", "a string can't glide")]
    [InlineData("string G4 bright=1.4", "bright=1.4 can't be: write 0 to 1")]  // so bright, a string would make no sound
    [InlineData("throat 90 says=xyz", "a throat says a, e, i, o, u and m")]
    public void MistakeIsReportedWithItsPlaceAndASuggestion(string layer, string expected)
    {
        Read(layer, out string mistakes);
        Assert.Contains(expected, mistakes);
    }

    [Fact]
    public void SoundHasTheGivenLoudnessAndIsTheSameEachTime()
    {
        var recipe = Read("bell G4 length=.4 times=3 scatter=.5", out _);
        var sheet = new SoundMaker(recipe, pitchIndex: 1, takeIndex: 1).Make(out _);
        // The -20 is the loud= of the recipe in Read.
        Assert.Equal(-20, Loudness.OfLoudestMoment(sheet), .1);
        // The scatter must depend only on the recipe, pitch and take: the same take gives equal
        // samples, another take different ones.
        Assert.Equal(sheet.Left, new SoundMaker(recipe, pitchIndex: 1, takeIndex: 1).Make(out _).Left);
        Assert.NotEqual(sheet.Left, new SoundMaker(recipe, pitchIndex: 1, takeIndex: 0).Make(out _).Left);
    }
}
