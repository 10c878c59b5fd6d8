using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Animals, hums and motors: pulses of a throat through a mouth that changes its shape along the vowels it says.</summary>
sealed class Throat : Voice
{
    const double OpenPart = .42;

    /// <summary>The three resonances of a mouth, and how much of it comes out.</summary>
    readonly record struct Mouth(double First, double Second, double Third, double Out = 1)
    {
        public static Mouth Between(Mouth a, Mouth b, double part) =>
            new(a.First + (b.First - a.First) * part, a.Second + (b.Second - a.Second) * part,
                a.Third + (b.Third - a.Third) * part, a.Out + (b.Out - a.Out) * part);
    }

    static readonly Dictionary<char, Mouth> vowels = new()
    {
        ['a'] = new(730, 1090, 2440),
        ['e'] = new(530, 1840, 2480),
        ['i'] = new(290, 2290, 3010),
        ['o'] = new(570, 840, 2410),
        ['u'] = new(320, 800, 2240),
        ['m'] = new(250, 1000, 2200, Out: .3),
    };

    public static bool CanSay(string vowelsSaid) => vowelsSaid.Length > 0 && vowelsSaid.All(vowels.ContainsKey);

    public override bool IsHeld => true;
    public override double Release => .08;

    protected override void Make(Note note, float[] sound)
    {
        var chance = new Chance(note.Seed);
        Resonance first = new(), second = new(), third = new(), fourth = new(), fifth = new();
        fourth.SetFrequency(3500 * note.Size, 350);  // these two hardly move in speech, but without them it is dull
        fifth.SetFrequency(4900 * note.Size, 500);
        double phase = 0, shut = .27 - .2 * note.Bright, strength = 1, uneven = 1, before = 0;
        bool isWeak = false;
        float loud = 1;
        for (int i = 0; i < sound.Length; i++)
        {
            if (i % 32 == 0)
            {
                var mouth = MouthAt(note, i / (double)sound.Length);
                first.SetFrequency(mouth.First * note.Size, 95);
                second.SetFrequency(mouth.Second * note.Size, 130);
                third.SetFrequency(mouth.Third * note.Size, 220);
                loud = (float)mouth.Out;
            }
            phase += note.HertzAt(i / (double)Mixer.Rate) * uneven / Mixer.Rate;
            if (phase >= 1)
            {
                phase -= 1;
                isWeak = !isWeak;
                uneven = 1 + .07 * note.Rough * chance.Next();
                strength = (isWeak ? 1 - .5 * note.Rough : 1) * (1 + .2 * note.Rough * chance.Next());
            }
            double flow = Flow(phase, shut), push = (flow - before) * 12 + flow * note.Rough * .12 * chance.Next();
            before = flow;
            sound[i] = loud * fifth.Pass(fourth.Pass(third.Pass(second.Pass(first.Pass((float)(push * strength))))));
        }
        Shape(sound, note.Attack ?? Math.Min(.025, note.Seconds * .2), Math.Min(Release, note.Seconds * .3));
    }

    static Mouth MouthAt(Note note, double part)
    {
        double at = part * (note.Says.Length - 1);
        int i = Math.Min((int)at, Math.Max(0, note.Says.Length - 2));
        return Mouth.Between(vowels[note.Says[i]], vowels[note.Says[Math.Min(i + 1, note.Says.Length - 1)]], at - i);
    }

    /// <summary>Air through the throat within one pulse: it opens softly and shuts fast.</summary>
    static double Flow(double phase, double shut) =>
        phase < OpenPart ? .5 - .5 * Math.Cos(Math.PI * phase / OpenPart)
        : phase < OpenPart + shut ? Math.Cos(Math.PI / 2 * (phase - OpenPart) / shut)
        : 0;

    struct Resonance
    {
        float a, b, c, last, lastButOne;

        public void SetFrequency(double hertz, double width)
        {
            double r = Math.Exp(-Math.PI * width / Mixer.Rate);
            c = (float)(-r * r);
            b = (float)(2 * r * Math.Cos(2 * Math.PI * Math.Min(hertz, Mixer.Rate * .45) / Mixer.Rate));
            a = 1 - b - c;
        }

        public float Pass(float x)
        {
            float y = a * x + b * last + c * lastButOne;
            lastButOne = last;
            return last = y;
        }
    }
}
