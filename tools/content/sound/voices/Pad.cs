using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Three soft saws a little apart: a ground to stand on.</summary>
sealed class Pad : Voice
{
    public override bool IsHeld => true;
    public override bool Bends => false;
    public override double Release => .6;

    protected override void Make(Note note, float[] sound)
    {
        foreach (double cents in (ReadOnlySpan<double>)[-6, 0, 7])
            AddSaw(note.Hertz * Math.Pow(2, cents / 1200), sound, startsAt: cents / 20 + .5);
        var soft = new ToneFilter();
        soft.SetFrequency(note.Hertz * (1.5 + 12 * note.Bright), .6);
        foreach (ref float x in sound.AsSpan()) x = soft.LowPass(x);
        Shape(sound, note.Attack ?? Math.Min(.3, note.Seconds * .3), Math.Min(Release, note.Seconds * .4));
    }

    static void AddSaw(double hertz, float[] sound, double startsAt)
    {
        double step = hertz / Mixer.Rate, phase = startsAt;
        for (int i = 0; i < sound.Length; i++)
        {
            phase += step;
            if (phase >= 1) phase -= 1;
            sound[i] += (float)(2 * phase - 1 - Corner(phase, step));
        }
    }

    /// <summary>Rounds the jump of the saw, which would ring at wrong pitches otherwise.</summary>
    static double Corner(double phase, double step)
    {
        if (phase < step) return 2 * phase / step - phase * phase / (step * step) - 1;
        if (phase <= 1 - step) return 0;
        double t = (phase - 1) / step;
        return t * t + 2 * t + 1;
    }
}
