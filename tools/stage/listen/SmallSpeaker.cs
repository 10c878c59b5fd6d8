using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>A thin laptop: below 300 Hz it moves hardly any air.</summary>
static class SmallSpeaker
{
    const double Lowest = 300;

    public static Sheet Play(Sheet sheet)
    {
        var thin = new Sheet(sheet.Frames);
        Pass(sheet.Left, thin.Left);
        Pass(sheet.Right, thin.Right);
        return thin;
    }

    static void Pass(float[] from, float[] to)
    {
        Band first = new(), second = new();
        first.Tune(Lowest, .54);  // together they fall by 24 dB an octave
        second.Tune(Lowest, 1.31);
        for (int i = 0; i < from.Length; i++) to[i] = second.High(first.High(from[i]));
    }
}
