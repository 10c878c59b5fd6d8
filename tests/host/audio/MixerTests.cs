using System.Runtime.InteropServices;
using Wemble.Stage;

namespace Wemble.Tests.Host.Audio;

public class MixerTests
{
    /// <summary>A constant signal at half of the full scale, one second long.</summary>
    static SampleTrack Steady(string name) =>
        new(name, MemoryMarshal.AsBytes(Enumerable.Repeat((short)16384, Mixer.Rate).ToArray().AsSpan())
            .ToArray(), isStereo: false, silentFrames: 0);

    static float[] Next(Mixer mixer, int frames)
    {
        float[] stereo = new float[frames * 2];
        mixer.Fill(stereo);
        return stereo;
    }

    [Fact]
    public void ManySoundsAtOnceAreTurnedDownAndNotDistorted()
    {
        var mixer = new Mixer();
        var distorted = new DistortionMeter();
        mixer.Mixed = distorted.AddInput;
        for (int i = 0; i < 20; i++) mixer.Add(Bell($"bell {i}", hertz: 180 + 70 * i));
        float[] heard = Next(mixer, Mixer.Rate);
        distorted.AddOutput(heard);
        Assert.InRange(heard.Max(), .85f, .95f);
        Assert.Equal(0, distorted.Share);
    }

    /// <summary>A tone that starts at full volume and fades.</summary>
    static SampleTrack Bell(string name, double hertz)
    {
        short[] samples = [.. Enumerable.Range(0, Mixer.Rate)
            .Select(i => (short)(16384 * Math.Exp(-i / 8000.0) * Math.Sin(2 * Math.PI * hertz * i / Mixer.Rate)))];
        return new(name, MemoryMarshal.AsBytes(samples.AsSpan()).ToArray(), isStereo: false, silentFrames: 0);
    }

    [Fact]
    public void AtMostThreeCopiesOfOneSoundAreHeard()
    {
        Mixer three = new(), ten = new();
        for (int i = 0; i < 3; i++) three.Add(Steady("pop"));
        for (int i = 0; i < 10; i++) ten.Add(Steady("pop"));
        Assert.Equal(Next(three, 20_000)[^1], Next(ten, 20_000)[^1], 1e-4f);
    }

    [Fact]
    public void EffectsFadeOutWithoutAClickWhenTheyAreSwitchedOff()
    {
        var mixer = new Mixer();
        mixer.Add(Steady("pop"));
        Next(mixer, 1024);
        mixer.EndEffects();
        float[] fading = Next(mixer, 1024 + Limiter.AheadFrames);
        for (int i = 2; i < fading.Length; i++) Assert.InRange(fading[i - 2] - fading[i], 0, .001f);
        Assert.All(Next(mixer, 100), sample => Assert.Equal(0, sample));
    }
}
