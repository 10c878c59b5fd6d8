using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Strings as delay lines: a knock runs round and round and loses its high tones on the way. The knock is taken back a part of the
/// string later, where it comes back from the near end. A wooden body answers at three pitches.
/// </summary>
abstract class PluckedString : Voice
{
    const double HighHertz = 4000;

    /// <summary>How far the strings of one choir are apart, in cents.</summary>
    protected abstract ReadOnlySpan<double> Choir { get; }
    protected abstract double PluckedAt { get; }
    protected abstract double KnockLength { get; }
    protected abstract ReadOnlySpan<double> Body { get; }

    public override bool Bends => false;

    protected override void Make(Note note, float[] sound)
    {
        // All strings start together: a tenth of a millisecond apart, some notes lose their ground tone.
        foreach (double cents in Choir)
            Pluck(note with { Hertz = note.Hertz * Math.Pow(2, cents / 1200) }, sound);
        Resound(sound);
        Shape(sound, note.Attack ?? .0003, release: Math.Min(.06, note.Seconds * .3));
    }

    void Pluck(Note note, float[] sound)
    {
        float[] knock = Knock(note);
        double period = Mixer.Rate / note.Hertz;
        var (damping, loss) = Damping(note);
        double turn = 2 * Math.PI * note.Hertz / Mixer.Rate;
        double filterDelay = Math.Atan2(damping * Math.Sin(turn), 1 - damping * Math.Cos(turn)) / turn;
        double whole = period - filterDelay;
        int length = Math.Max(2, (int)(whole - .3));
        float between = (float)((1 - (whole - length)) / (1 + (whole - length)));
        float[] line = new float[length];
        float soft = (float)damping, kept = (float)(loss * (1 - damping)), low = 0, passedIn = 0, passedOut = 0;
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            float back = line[at];
            low = back * kept + low * soft;
            float passed = between * (low - passedOut) + passedIn;
            passedIn = low;
            passedOut = passed;
            float now = i < knock.Length ? passed + knock[i] : passed;
            line[at] = now;
            sound[i] += now;
            if (++at == length) at = 0;
        }
    }

    /// <summary>A short push and its return from the near end.</summary>
    float[] Knock(Note note)
    {
        double period = Mixer.Rate / note.Hertz;
        double width = Math.Min(Mixer.Rate * KnockLength * (.0008 - .0006 * note.Bright), period * .45), back = period * PluckedAt;
        float[] knock = new float[(int)(width + back) + 2];
        for (int i = 0; i < knock.Length; i++) knock[i] = (float)(Push(i / width) - Push((i - back) / width));
        return knock;

        static double Push(double part) => part is > 0 and < 1 ? Math.Sin(Math.PI * part) : 0;
    }

    /// <summary>One loss for all tones and a soft filter for the high ones, so that both ends die in their time.</summary>
    static (double Damping, double Loss) Damping(Note note)
    {
        double high = Math.Min(Math.Max(HighHertz, note.Hertz * 3), Mixer.Rate * .4);
        double groundSeconds = note.Seconds * 1.15, highSeconds = note.Seconds * (.05 + .3 * note.Bright);
        double wanted = Math.Pow(10, -6 / note.Hertz * (1 / highSeconds - 1 / groundSeconds));
        double cos = Math.Cos(2 * Math.PI * high / Mixer.Rate), a = 1 - wanted, b = 1 - wanted * cos;
        double damping = a < 1e-9 ? 0 : (b - Math.Sqrt(b * b - a * a)) / a;
        double turn = 2 * Math.PI * note.Hertz / Mixer.Rate;
        double passes = (1 - damping) / Math.Sqrt(1 - 2 * damping * Math.Cos(turn) + damping * damping);
        return (damping, Math.Min(.99999, Math.Pow(10, -3 / (note.Hertz * groundSeconds)) / passes));
    }

    void Resound(float[] sound)
    {
        var peaks = new ToneFilter[Body.Length];
        for (int i = 0; i < peaks.Length; i++) peaks[i].SetFrequency(Body[i], sharp: 5);
        foreach (ref float sample in sound.AsSpan())
        {
            float dry = sample;
            for (int i = 0; i < peaks.Length; i++) sample += peaks[i].BandPass(dry) * .8f;
        }
    }
}
