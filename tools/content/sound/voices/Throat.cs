using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Animals, humming people and motors. A throat gives short pushes of air, and the mouth turns them into vowels: each vowel makes certain
/// frequencies louder.
/// </summary>
sealed class Throat : Voice
{
    /// <summary>The part of each push in which the throat opens.</summary>
    const double OpeningPart = .42;

    /// <summary>The shape of the mouth for a vowel: the three frequencies that it makes louder, and how loud the vowel is.</summary>
    readonly record struct Mouth(double First, double Second, double Third, double Loudness = 1)
    {
        public static Mouth Between(Mouth a, Mouth b, double part) => new(
            a.First + (b.First - a.First) * part,
            a.Second + (b.Second - a.Second) * part,
            a.Third + (b.Third - a.Third) * part,
            a.Loudness + (b.Loudness - a.Loudness) * part);
    }

    static readonly Dictionary<char, Mouth> vowels = new()
    {
        ['a'] = new(730, 1090, 2440),
        ['e'] = new(530, 1840, 2480),
        ['i'] = new(290, 2290, 3010),
        ['o'] = new(570, 840, 2410),
        ['u'] = new(320, 800, 2240),
        ['m'] = new(250, 1000, 2200, Loudness: .3),
    };

    public override bool IsSustained => true;
    public override double ReleaseSeconds => .08;

    /// <summary>Reads the option <c>says=</c>. Letters that a throat can't say are reported as a mistake.</summary>
    public static string ReadVowels(Line line, BuildContext context)
    {
        string says = line.Option("says") ?? "a";
        if (says.Length > 0 && says.All(vowels.ContainsKey)) return says;
        line.AddMistake(context, $"says={says}: a throat says a, e, i, o, u and m");
        return "a";
    }

    protected override void Synthesize(Note note, float[] samples)
    {
        var random = new StableRandom(note.Seed);
        Resonance first = new(), second = new(), third = new(), fourth = new(), fifth = new();
        // The two highest frequencies are almost the same in all vowels. Without them, the voice would be dull.
        fourth.SetFrequency(3500 * note.ThroatPitch, 350);
        fifth.SetFrequency(4900 * note.ThroatPitch, 500);
        float loudness = 1;

        double closingPart = .27 - .2 * note.Brightness;  // a throat that closes faster sounds brighter
        double phase = 0, flowBefore = 0;

        // A rough voice changes its pitch and strength with each push, and every second push is weaker.
        double pitchFactor = 1, strength = 1;
        bool isWeakPush = false;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 32 == 0)
            {
                var mouth = MouthAt(note, i / (double)samples.Length);
                first.SetFrequency(mouth.First * note.ThroatPitch, 95);
                second.SetFrequency(mouth.Second * note.ThroatPitch, 130);
                third.SetFrequency(mouth.Third * note.ThroatPitch, 220);
                loudness = (float)mouth.Loudness;
            }

            phase += note.HertzAt(i / (double)Mixer.Rate) * pitchFactor / Mixer.Rate;
            if (phase >= 1)
            {
                phase -= 1;
                isWeakPush = !isWeakPush;
                pitchFactor = 1 + .07 * note.Roughness * random.NextSigned();
                double pushStrength = isWeakPush ? 1 - .5 * note.Roughness : 1;
                strength = pushStrength * (1 + .2 * note.Roughness * random.NextSigned());
            }

            // What is heard of the air is how fast its flow changes. In a rough voice, the flowing air hisses too.
            double flow = AirFlow(phase, closingPart);
            double hiss = flow * note.Roughness * .12 * random.NextSigned();
            double pressure = (flow - flowBefore) * 12 + hiss;
            flowBefore = flow;

            float sample = (float)(pressure * strength);
            sample = first.Process(sample);
            sample = second.Process(sample);
            sample = third.Process(sample);
            sample = fourth.Process(sample);
            sample = fifth.Process(sample);
            samples[i] = loudness * sample;
        }
        double attackSeconds = note.AttackSeconds ?? Math.Min(.025, note.Seconds * .2);
        double releaseSeconds = Math.Min(ReleaseSeconds, note.Seconds * .3);
        Fade(samples, attackSeconds, releaseSeconds);
    }

    /// <summary>The shape of the mouth, which changes evenly from each vowel to the next.</summary>
    /// <param name="progress">From 0, the start of the note, to 1, its end.</param>
    static Mouth MouthAt(Note note, double progress)
    {
        string said = note.Vowels;
        double position = progress * (said.Length - 1);
        int index = (int)position;
        int next = Math.Min(index + 1, said.Length - 1);  // a single vowel has no next one
        return Mouth.Between(vowels[said[index]], vowels[said[next]], position - index);
    }

    /// <summary>How much air flows through the throat. In each push, the throat opens gently and closes fast.</summary>
    /// <param name="phase">From 0, the start of the push, to 1, the start of the next.</param>
    static double AirFlow(double phase, double closingPart)
    {
        if (phase < OpeningPart) return .5 - .5 * Math.Cos(Math.PI * phase / OpeningPart);
        if (phase < OpeningPart + closingPart) return Math.Cos(Math.PI / 2 * (phase - OpeningPart) / closingPart);
        return 0;
    }

    /// <summary>A filter that makes one frequency louder. These are the usual formulas of a resonator.</summary>
    struct Resonance
    {
        float inputFactor, lastFactor, secondLastFactor;
        float last, secondLast;

        /// <param name="width">The width of the range around the frequency, in Hertz.</param>
        public void SetFrequency(double hertz, double width)
        {
            hertz = Math.Min(hertz, Mixer.Rate * .45);  // a sound can't contain tones above half its sample rate
            double r = Math.Exp(-Math.PI * width / Mixer.Rate);
            secondLastFactor = (float)(-r * r);
            lastFactor = (float)(2 * r * Math.Cos(2 * Math.PI * hertz / Mixer.Rate));
            inputFactor = 1 - lastFactor - secondLastFactor;
        }

        public float Process(float input)
        {
            float output = inputFactor * input + lastFactor * last + secondLastFactor * secondLast;
            secondLast = last;
            last = output;
            return output;
        }
    }
}
