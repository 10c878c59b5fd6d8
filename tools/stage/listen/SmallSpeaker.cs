using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>Lets a sound seem as if it came from the small speakers of a laptop, which hardly play anything below 300 Hz.</summary>
static class SmallSpeaker
{
    const double LowestHertz = 300;

    public static Sheet Play(Sheet sheet)
    {
        var result = new Sheet(sheet.Frames);
        Filter(sheet.Left, result.Left);
        Filter(sheet.Right, result.Right);
        return result;
    }

    /// <summary>Removes the low tones with two filters. Together they take away 24 dB for each octave below the limit.</summary>
    static void Filter(float[] from, float[] to)
    {
        Band first = new(), second = new();
        first.Tune(LowestHertz, .54);
        second.Tune(LowestHertz, 1.31);
        for (int i = 0; i < from.Length; i++) to[i] = second.High(first.High(from[i]));
    }
}
