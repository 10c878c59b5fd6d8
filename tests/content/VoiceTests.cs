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

    /// <summary>Measures the pitch: the sound is most similar to itself when it is shifted by whole periods.</summary>
    /// <param name="near">The expected pitch. Only shifts that are close to it are tried.</param>
    static double Pitch(ReadOnlySpan<float> sound, double near)
    {
        int periods = Math.Max(1, (int)(near / 40));  // a shift by many periods gives a more exact result
        int low = (int)(Mixer.Rate * periods / near * .985), high = (int)(Mixer.Rate * periods / near * 1.015) + 2;
        double[] similarity = new double[high - low + 1];
        for (int shift = low; shift <= high; shift++)
            for (int i = 0; i < sound.Length - high; i++) similarity[shift - low] += sound[i] * sound[i + shift];
        int best = Math.Clamp(Array.IndexOf(similarity, similarity.Max()), 1, similarity.Length - 2);
        // The peak lies between whole shifts: take that of the parabola through the three best values.
        double before = similarity[best - 1], at = similarity[best], after = similarity[best + 1];
        double peak = best + (before - after) / (2 * (before - 2 * at + after));
        return Mixer.Rate * periods / (low + peak);
    }
}
