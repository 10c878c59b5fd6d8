using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A string instrument. A string is simulated with a delay line: a plucked wave runs round and round in it, once for each vibration, and
/// loses its high tones on the way. Then the wooden body is added, which makes three pitches louder.
/// </summary>
abstract class PluckedString : Voice
{
    /// <summary>The shortest delay of the tuning filter, in samples. With a shorter one, the filter itself would ring.</summary>
    const double MinTuningDelay = .3;

    /// <summary>Several strings play each note together. These are the cents by which each of them is out of tune.</summary>
    protected abstract ReadOnlySpan<double> StringCents { get; }

    /// <summary>Where the string is plucked: 0 is its end, .5 its middle.</summary>
    protected abstract double PluckPosition { get; }

    /// <summary>How soft the finger or hammer is. With 2, it pushes the string for twice as long as with 1.</summary>
    protected abstract double Softness { get; }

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
        var dampingFilter = CreateDampingFilter(note);

        // Each round of the wave must last one vibration, or the string is out of tune. The wave goes through the delay line and two
        // filters, which delay it a little too: line + damping + tuning = one period.
        double period = Mixer.Rate / note.Hertz;
        double dampingDelay = dampingFilter.DelayOf(note.Hertz);
        double lineAndTuningDelay = period - dampingDelay;
        // The delay line can only delay by whole samples. The tuning filter adds the rest, which must be at least MinTuningDelay.
        int lineDelay = (int)(lineAndTuningDelay - MinTuningDelay);
        lineDelay = Math.Max(2, lineDelay);  // only changes notes above 15,000 hertz, which no instrument plays
        double tuningDelay = lineAndTuningDelay - lineDelay;
        float[] delayLine = new float[lineDelay];
        var tuningFilter = new AllPassFilter(tuningDelay);

        int position = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float sample = tuningFilter.Process(dampingFilter.Process(delayLine[position]));
            if (i < pluck.Length) sample += pluck[i];
            delayLine[position] = sample;
            samples[i] += sample;
            position++;
            if (position == delayLine.Length) position = 0;
        }
    }

    /// <summary>
    /// Makes the wave with which the string starts to sound. It consists of the push of a finger or hammer, and of the echo of this push
    /// from the nearer end of the string.
    /// </summary>
    float[] MakePluck(Note note)
    {
        double period = Mixer.Rate / note.Hertz;
        double pushLength = Mixer.Rate * Softness * (.0008 - .0006 * note.Brightness);  // a short push makes a bright sound
        double maxLength = period * .45;  // the push must end before the string swings back, after half a period
        pushLength = Math.Min(pushLength, maxLength);
        double echoDelay = period * PluckPosition;  // the nearer the end, the sooner the echo comes
        float[] pluck = new float[(int)(pushLength + echoDelay) + 2];
        for (int i = 0; i < pluck.Length; i++)
        {
            double push = PushAt(i / pushLength);
            double echo = PushAt((i - echoDelay) / pushLength);
            pluck[i] = (float)(push - echo);  // the end of a string sends waves back upside down
        }
        return pluck;

        // The strength of the push, which begins at time 0 and ends at time 1.
        static double PushAt(double time) => time is > 0 and < 1 ? Math.Sin(Math.PI * time) : 0;
    }

    /// <summary>
    /// Creates the filter that lets the string fade out. The sound of the string runs round in a loop, and goes through this filter in each
    /// round. High tones fade faster, but less so in a bright note.
    /// </summary>
    static DampingFilter CreateDampingFilter(Note note)
    {
        double fadeSeconds = note.Seconds * 1.15;
        double highFadeSeconds = note.Seconds * (.05 + .3 * note.Brightness);
        // The filter is fitted to two tones, the note itself and a high one. They must lie far apart.
        double highHertz = Math.Max(4000, note.Hertz * 3);
        highHertz = Math.Min(highHertz, Mixer.Rate * .4);  // a sound can't contain tones above half its sample rate
        return DampingFilter.Create(note.Hertz, GainForFade(fadeSeconds), highHertz, GainForFade(highFadeSeconds));

        // Each time a tone goes through the filter, it is multiplied by this gain. After these seconds, a thousandth of the tone is left.
        double GainForFade(double seconds)
        {
            double timesThroughFilter = note.Hertz * seconds;  // each round of the sound lasts one vibration of the string
            return Math.Pow(10, -3 / timesThroughFilter);
        }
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

    /// <summary>Weakens a sound, and its high tones most, by mixing each sample with the one before.</summary>
    /// <param name="damping">From 0, which weakens all tones alike, to 1.</param>
    /// <param name="gain">The factor for all tones.</param>
    struct DampingFilter(double damping, double gain)
    {
        readonly float inputFactor = (float)(gain * (1 - damping)), lastFactor = (float)damping;
        float last;

        /// <summary>Creates a filter in which a low tone and a high one keep these parts of their strength.</summary>
        public static DampingFilter Create(double lowHertz, double lowGain, double highHertz, double highGain)
        {
            double damping = FindDamping(highHertz, highGain / lowGain);
            double gain = lowGain / GainOf(lowHertz, damping);  // the damping also weakens the low tone a little
            return new(damping, Math.Min(.99999, gain));  // with a gain of 1, the deepest tones would never fade out
        }

        /// <summary>Finds the damping with which a tone keeps this part of its strength: the inverse of <see cref="GainOf"/>.</summary>
        static double FindDamping(double hertz, double gain)
        {
            // GainOf can be written as a quadratic equation: a * damping² - 2 * b * damping + a = 0.
            double a = 1 - gain * gain;
            double b = 1 - gain * gain * Math.Cos(AnglePerSample(hertz));
            if (a < 1e-9) return 0;  // the tone keeps its full strength
            return (b - Math.Sqrt(b * b - a * a)) / a;
        }

        /// <summary>Which part of its strength a tone keeps with this damping.</summary>
        static double GainOf(double hertz, double damping) =>
            (1 - damping) / Math.Sqrt(1 - 2 * damping * Math.Cos(AnglePerSample(hertz)) + damping * damping);

        static double AnglePerSample(double hertz) => 2 * Math.PI * hertz / Mixer.Rate;

        /// <summary>By how many samples the filter delays a tone.</summary>
        public readonly double DelayOf(double hertz)
        {
            double angle = AnglePerSample(hertz);
            return Math.Atan2(damping * Math.Sin(angle), 1 - damping * Math.Cos(angle)) / angle;
        }

        public float Process(float input)
        {
            last = input * inputFactor + last * lastFactor;
            return last;
        }
    }

    /// <summary>Delays a sound by a part of a sample. These are the usual formulas of an all-pass filter.</summary>
    /// <param name="delay">In samples. With 1, the factor becomes 0, and the output is simply the last input.</param>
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
