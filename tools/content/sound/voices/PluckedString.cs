using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A string instrument. A string is simulated with a delay line: a plucked wave runs round and round in it, once for each vibration, and
/// loses its high tones on the way. Then the wooden body is added, which makes three pitches louder.
/// </summary>
abstract class PluckedString : Voice
{
    const double HighHertz = 4000;

    /// <summary>
    /// The shortest delay, in samples, for which an all-pass filter is used. With a shorter one, the filter itself would ring.
    /// </summary>
    const double MinAllPassDelay = .3;

    /// <summary>Several strings play each note together. These are the cents by which each of them is out of tune.</summary>
    protected abstract ReadOnlySpan<double> StringCents { get; }

    /// <summary>Where the string is plucked: 0 is its end, .5 its middle.</summary>
    protected abstract double PluckPosition { get; }

    /// <summary>How long the finger or hammer touches the string. 1 is usual. Longer touches sound softer.</summary>
    protected abstract double PluckLengthFactor { get; }

    /// <summary>The pitches that the body makes louder.</summary>
    protected abstract ReadOnlySpan<double> BodyHertz { get; }

    public override bool CanGlide => false;

    protected override void Synthesize(Note note, float[] samples)
    {
        // All strings start at the same moment. With a tenth of a millisecond between them, some notes would lose their lowest tone.
        foreach (double cents in StringCents)
            AddString(note with { Hertz = note.Hertz * Math.Pow(2, cents / 1200) }, samples);
        AddBody(samples);
        Fade(samples, note.AttackSeconds ?? .0003, Math.Min(.06, note.Seconds * .3));
    }

    /// <summary>
    /// Adds the sound of one string: a wave that runs round in a delay line, once for each vibration, and gets weaker and duller.
    /// </summary>
    void AddString(Note note, float[] samples)
    {
        float[] pluck = MakePluck(note);
        var (damping, factorForAllTones) = CalculateFading(note);

        // One vibration takes the time of the delay line and of the damping filter together.
        double period = Mixer.Rate / note.Hertz;
        double lineDelay = period - DelayOfDamping(damping, note.Hertz);

        // A line has a whole number of samples. An all-pass filter adds the missing fraction, or the string would be out of tune.
        int length = Math.Max(2, (int)(lineDelay - MinAllPassDelay));
        float[] line = new float[length];
        var missingDelay = new AllPassFilter(lineDelay - length);

        float dampingFactor = (float)damping, inputFactor = (float)(factorForAllTones * (1 - damping));
        float damped = 0;
        int position = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // The damping filter: mixing each sample with the damped one before it weakens high tones more than low ones.
            damped = line[position] * inputFactor + damped * dampingFactor;
            float sample = missingDelay.Process(damped);
            if (i < pluck.Length) sample += pluck[i];
            line[position] = sample;
            samples[i] += sample;
            position++;
            if (position == length) position = 0;
        }
    }

    /// <summary>
    /// The wave with which a string starts: a short push, then the same push reversed, as it comes back from the string's near end.
    /// </summary>
    float[] MakePluck(Note note)
    {
        double period = Mixer.Rate / note.Hertz;
        double usualSeconds = .0008 - .0006 * note.Brightness;  // a short push makes a bright sound
        double maxLength = period * .45;  // the push must be over before half a vibration
        double pushLength = Math.Min(Mixer.Rate * PluckLengthFactor * usualSeconds, maxLength);
        double returnDelay = period * PluckPosition;
        float[] pluck = new float[(int)(pushLength + returnDelay) + 2];
        for (int i = 0; i < pluck.Length; i++) pluck[i] = (float)(Push(i / pushLength) - Push((i - returnDelay) / pushLength));
        return pluck;

        static double Push(double part) => part is > 0 and < 1 ? Math.Sin(Math.PI * part) : 0;
    }

    /// <summary>
    /// Calculates how the string fades out. In each round, all tones are multiplied by a factor below 1. High tones have to fade faster, so
    /// a damping filter weakens them further.
    /// </summary>
    /// <returns>How strong the damping filter is, from 0 to 1, and the factor.</returns>
    static (double Damping, double FactorForAllTones) CalculateFading(Note note)
    {
        double highHertz = Math.Min(Math.Max(HighHertz, note.Hertz * 3), Mixer.Rate * .4);
        // How long the lowest tone and the high ones take to fade to a thousandth. In a bright note, the high ones last longer.
        double lowSeconds = note.Seconds * 1.15, highSeconds = note.Seconds * (.05 + .3 * note.Brightness);

        // Speeds of fading add up. The factor lets all tones fade at the speed 1 / lowSeconds, and the filter adds the rest for high ones.
        double filterSpeed = 1 / highSeconds - 1 / lowSeconds;
        // What the filter leaves in one round. At the speed 1, a thousandth of the strength is left after a second, or note.Hertz rounds:
        // that is a millionth of the energy, 10 to the power of -6.
        double energyLeft = Math.Pow(10, -6 / note.Hertz * filterSpeed);
        double cos = Math.Cos(2 * Math.PI * highHertz / Mixer.Rate);
        // The square of GainOfDamping must be energyLeft: (1 - damping)² = energyLeft * (1 - 2 * damping * cos + damping²). Sorted by the
        // powers of damping, this is the equation a * damping² - 2 * b * damping + a = 0.
        double a = 1 - energyLeft, b = 1 - energyLeft * cos;
        double damping = a < 1e-9 ? 0 : (b - Math.Sqrt(b * b - a * a)) / a;

        // The filter also weakens the lowest tone a little. The factor only has to do the rest.
        double wantedFactor = Math.Pow(10, -3 / (note.Hertz * lowSeconds));
        return (damping, Math.Min(.99999, wantedFactor / GainOfDamping(damping, note.Hertz)));
    }

    /// <summary>By how many samples the damping filter delays a tone.</summary>
    static double DelayOfDamping(double damping, double hertz)
    {
        double anglePerSample = 2 * Math.PI * hertz / Mixer.Rate;
        return Math.Atan2(damping * Math.Sin(anglePerSample), 1 - damping * Math.Cos(anglePerSample)) / anglePerSample;
    }

    /// <summary>Which part of its strength a tone keeps in the damping filter.</summary>
    static double GainOfDamping(double damping, double hertz)
    {
        double anglePerSample = 2 * Math.PI * hertz / Mixer.Rate;
        return (1 - damping) / Math.Sqrt(1 - 2 * damping * Math.Cos(anglePerSample) + damping * damping);
    }

    /// <summary>Adds the sound of the instrument's wooden body, which makes a few pitches louder.</summary>
    void AddBody(float[] samples)
    {
        var filters = new ToneFilter[BodyHertz.Length];
        for (int i = 0; i < filters.Length; i++) filters[i].SetFrequency(BodyHertz[i], sharpness: 5);
        foreach (ref float sample in samples.AsSpan())
        {
            float stringSample = sample;
            for (int i = 0; i < filters.Length; i++) sample += filters[i].BandPass(stringSample) * .8f;
        }
    }

    /// <summary>Delays a sound by a part of a sample, and leaves the strength of all its tones as it is.</summary>
    struct AllPassFilter(double delay)
    {
        readonly float factor = (float)((1 - delay) / (1 + delay));
        float lastInput, lastOutput;

        public float Process(float input)
        {
            lastOutput = factor * (input - lastOutput) + lastInput;
            lastInput = input;
            return lastOutput;
        }
    }
}
