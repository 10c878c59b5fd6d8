using Wemble.ContentBuilder.Sound;

namespace Wemble.Tests.Content;

public class VoiceTests
{
    [Theory]
    [InlineData("string", 98)]
    [InlineData("string", 392)]
    [InlineData("string", 1567.98)]
    [InlineData("lute", 82.41)]
    [InlineData("lute", 587.33)]
    [InlineData("flute", 783.99)]
    [InlineData("bell", 987.77)]
    [InlineData("pad", 196)]
    [InlineData("throat", 440)]
    public void EveryVoiceIsInTune(string voice, double hertz)
    {
        float[] sound = Voice.Find(voice)!.Play(new(hertz, 1.5));
        double cents = 1200 * Math.Log2(Pitch(sound.AsSpan(Mixer.Rate / 10, Mixer.Rate / 2), hertz) / hertz);
        Assert.InRange(cents, -3, 3);
    }

    /// <summary>Where the sound is most like itself, looked for around the pitch it should have.</summary>
    static double Pitch(ReadOnlySpan<float> sound, double near)
    {
        int periods = Math.Max(1, (int)(near / 40));  // many periods at once measure finer
        int low = (int)(Mixer.Rate * periods / near * .985), high = (int)(Mixer.Rate * periods / near * 1.015) + 2;
        double[] alike = new double[high - low + 1];
        for (int shift = low; shift <= high; shift++)
            for (int i = 0; i < sound.Length - high; i++) alike[shift - low] += sound[i] * sound[i + shift];
        int best = Math.Clamp(Array.IndexOf(alike, alike.Max()), 1, alike.Length - 2);
        double before = alike[best - 1], at = alike[best], after = alike[best + 1];
        return Mixer.Rate * periods / (low + best + (before - after) / (2 * (before - 2 * at + after)));
    }
}
