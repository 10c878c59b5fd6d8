using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Hears samples one by one and tells how loud people found them, in LUFS, as ITU-R BS.1770 measures it.</summary>
sealed class LoudnessMeter
{
    public const double Silence = -120;
    const int BlocksASecond = 100, MomentBlocks = 40;

    // The weighted energy of each hundredth of a second, in seconds of full power.
    readonly List<double> blocks = [0];
    Ear left = new(), right = new();
    int frames;

    public void AddSamples(float leftSample, float rightSample)
    {
        if (frames == Mixer.Rate / BlocksASecond)
        {
            blocks.Add(0);
            frames = 0;
        }
        double l = left.Hear(leftSample), r = right.Hear(rightSample);
        blocks[^1] += (l * l + r * r) / Mixer.Rate;
        frames++;
    }

    /// <summary>The loudest 0.4 seconds.</summary>
    public double OfLoudestMoment => Level(Moments(every: 1, fromStart: true).Max() / .4);

    /// <summary>The whole piece; its rests do not count.</summary>
    public double OfWholePiece
    {
        get
        {
            var heard = Moments(every: 10, fromStart: false).Select(energy => energy / .4).Where(b => Level(b) > -70).ToList();
            if (heard.Count == 0) return Silence;
            double least = Level(heard.Average()) - 10;
            return Level(heard.Where(b => Level(b) > least).Average());
        }
    }

    /// <summary>The energy of the 0.4 seconds before each so many blocks.</summary>
    IEnumerable<double> Moments(int every, bool fromStart)
    {
        double[] sums = new double[blocks.Count + 1];
        for (int i = 0; i < blocks.Count; i++) sums[i + 1] = sums[i] + blocks[i];
        for (int i = fromStart ? 1 : MomentBlocks; i < sums.Length; i += every) yield return sums[i] - sums[Math.Max(0, i - MomentBlocks)];
    }

    static double Level(double power) => power <= 1e-12 ? Silence : -.691 + 10 * Math.Log10(power);

    /// <summary>High tones count more, very low ones hardly: a head, and ears that are deaf to rumble, at 48,000 Hz.</summary>
    struct Ear()
    {
        Biquad head = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, .73248077421585);
        Biquad rumble = new(1, -2, 1, -1.99004745483398, .99007225036621);

        public double Hear(double x) => rumble.Pass(head.Pass(x));
    }

    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        double s1, s2;

        public double Pass(double x)
        {
            double y = b0 * x + s1;
            s1 = b1 * x - a1 * y + s2;
            s2 = b2 * x - a2 * y;
            return y;
        }
    }
}
