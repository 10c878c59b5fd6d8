using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>A thin laptop: below 300 Hz it moves hardly any air.</summary>
static class SmallSpeaker
{
    const double Lowest = 300;

    public static StereoBuffer Play(StereoBuffer sheet)
    {
        var thin = new StereoBuffer(sheet.Frames);
        Pass(sheet.Left, thin.Left);
        Pass(sheet.Right, thin.Right);
        return thin;
    }

    static void Pass(float[] from, float[] to)
    {
        ToneFilter first = new(), second = new();
        first.SetFrequency(Lowest, .54);  // together they fall by 24 dB an octave
        second.SetFrequency(Lowest, 1.31);
        for (int i = 0; i < from.Length; i++) to[i] = second.HighPass(first.HighPass(from[i]));
    }
}
