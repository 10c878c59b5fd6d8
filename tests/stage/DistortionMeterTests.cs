using Wemble.Stage;

namespace Wemble.Tests.Stage;

public class DistortionMeterTests
{
    const double Second = Mixer.Rate;

    /// <summary>
    /// Two tones together are too loud. There are three ways to keep them below full scale, and only one doesn't distort them.
    /// </summary>
    [Theory]
    [InlineData("turned down", 0)]
    [InlineData("cut off", 1)]
    [InlineData("softly distorted", 1)]
    public void OnlyDistortedSamplesCount(string way, int expected)
    {
        var distorted = new DistortionMeter();
        float[] tone = new float[Mixer.Rate], silence = new float[tone.Length], heard = new float[tone.Length + 2 * Limiter.AheadFrames];
        for (int i = 0; i < tone.Length; i++)
        {
            double time = i / 2 / Second;
            tone[i] = (float)(1.3 * Math.Sin(2 * Math.PI * 440 * time) + .2 * Math.Sin(2 * Math.PI * 1310 * time));
            heard[i + 2 * Limiter.AheadFrames] = way switch
            {
                "cut off" => Math.Clamp(tone[i], -1, 1),
                "softly distorted" => MathF.Tanh(tone[i]),
                _ => tone[i] * (float)(.6 + .05 * Math.Sin(2 * Math.PI * 20 * time)),
            };
        }
        distorted.AddInput(silence, tone);
        distorted.AddOutput(heard);
        Assert.Equal(expected, distorted.Share, .05);
    }
}
