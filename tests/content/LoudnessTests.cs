using Wemble.ContentBuilder.Sound;

namespace Wemble.Tests.Content;

public class LoudnessTests
{
    /// <summary>A full sine on one side: the standard's own test tone, and one so low that it counts for little.</summary>
    [Theory]
    [InlineData(997, -3.0)]
    [InlineData(40, -9.3)]
    public void ASineIsAsLoudAsTheStandardSays(double hertz, double lufs)
    {
        var sheet = new StereoBuffer(Mixer.Rate * 2);
        for (int i = 0; i < sheet.Frames; i++) sheet.Left[i] = (float)Math.Sin(2 * Math.PI * hertz * i / Mixer.Rate);
        Assert.Equal(lufs, Loudness.OfWholePiece(sheet), .1);
        Assert.Equal(lufs, Loudness.OfLoudestMoment(sheet), .1);
    }
}
