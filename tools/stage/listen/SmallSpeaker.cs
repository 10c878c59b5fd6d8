using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>Lets a sound seem as if it came from the small speakers of a laptop, which hardly play anything below 300 Hz.</summary>
static class SmallSpeaker
{
    const double LowestHertz = 300;

    public static StereoBuffer Play(StereoBuffer sound)
    {
        var result = new StereoBuffer(sound.Frames);
        Filter(sound.Left, result.Left);
        Filter(sound.Right, result.Right);
        return result;
    }

    /// <summary>Removes the low tones with two filters. Together they take away 24 dB for each octave below the limit.</summary>
    static void Filter(float[] from, float[] to)
    {
        // With these two values of sharpness, the filters together keep all tones above the limit equally loud.
        ToneFilter first = new(), second = new();
        first.SetFrequency(LowestHertz, .54);
        second.SetFrequency(LowestHertz, 1.31);
        for (int i = 0; i < from.Length; i++) to[i] = second.HighPass(first.HighPass(from[i]));
    }
}
