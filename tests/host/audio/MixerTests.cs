using System.Runtime.InteropServices;

namespace Wemble.Tests.Host.Audio;

public class MixerTests
{
    /// <summary>A steady half of full scale, a second long.</summary>
    static EffectTrack Steady(string name) =>
        new(name, MemoryMarshal.AsBytes(Enumerable.Repeat((short)16384, Mixer.Rate).ToArray().AsSpan()).ToArray(), isStereo: false, silentFrames: 0);

    static float[] Next(Mixer mixer, int frames)
    {
        float[] stereo = new float[frames * 2];
        mixer.Fill(stereo);
        return stereo;
    }

    [Fact]
    public void ManySoundsAtOnceStayUnderFullScale()
    {
        var mixer = new Mixer();
        for (int i = 0; i < 20; i++) mixer.Add(Steady($"sound {i}"));
        Assert.All(Next(mixer, 3000), sample => Assert.InRange(sample, .9f, 1));
    }

    [Fact]
    public void AtMostThreeCopiesOfOneSoundAreHeard()
    {
        Mixer three = new(), ten = new();
        for (int i = 0; i < 3; i++) three.Add(Steady("pop"));
        for (int i = 0; i < 10; i++) ten.Add(Steady("pop"));
        Next(ten, 2048);
        Assert.Equal(Next(three, 1)[0], Next(ten, 1)[0], 1e-4f);
    }

    [Fact]
    public void SwitchedOffEffectsFadeWithoutAClickAndNothingElseDoes()
    {
        var mixer = new Mixer();
        mixer.Add(Steady("pop"));
        Next(mixer, 1024);
        mixer.SilenceEffects();
        float[] fading = Next(mixer, 1024);
        for (int i = 2; i < fading.Length; i++) Assert.InRange(fading[i - 2] - fading[i], 0, .001f);
        Assert.All(Next(mixer, 100), sample => Assert.Equal(0, sample));
    }
}
