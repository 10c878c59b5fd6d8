using Wemble.Stage;

namespace Wemble.Tests.Stage;

public class DistortedSamplesTests
{
    const double Second = Mixer.Rate;

    /// <summary>
    /// Two tones together are too loud. There are three ways to keep them below full scale, and only one doesn't distort them.
    /// </summary>
    [Theory]
    [InlineData("turned down", 0)]
    [InlineData("cut off", 1)]
    [InlineData("bent softly", 1)]
    public void OnlyBentSamplesCount(string way, int expected)
    {
        var bent = new DistortedSamples();
        float[] tone = new float[Mixer.Rate], silence = new float[tone.Length], heard = new float[tone.Length + 2 * Limiter.AheadFrames];
        for (int i = 0; i < tone.Length; i++)
        {
            double time = i / 2 / Second;
            tone[i] = (float)(1.3 * Math.Sin(2 * Math.PI * 440 * time) + .2 * Math.Sin(2 * Math.PI * 1310 * time));
            heard[i + 2 * Limiter.AheadFrames] = way switch
            {
                "cut off" => Math.Clamp(tone[i], -1, 1),
                "bent softly" => MathF.Tanh(tone[i]),
                _ => tone[i] * (float)(.6 + .05 * Math.Sin(2 * Math.PI * 20 * time)),
            };
        }
        bent.AddInput(silence, tone);
        bent.AddOutput(heard);
        Assert.Equal(expected, bent.Share, .05);
    }
}
