using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>How loud people hear it, in LUFS: high tones count more, very low ones hardly.</summary>
static class Loudness
{
    public const double Silence = -120;
    const int BlocksASecond = 100;

    /// <summary>The loudest 0.4 seconds.</summary>
    public static double OfMoment(Sheet sheet)
    {
        double[] sums = Sums(sheet);
        double loudest = 0;
        for (int i = 1; i < sums.Length; i++) loudest = Math.Max(loudest, sums[i] - sums[Math.Max(0, i - 40)]);
        return Level(loudest / .4);
    }

    /// <summary>The whole piece; its rests do not count.</summary>
    public static double OfPiece(Sheet sheet)
    {
        double[] sums = Sums(sheet);
        var blocks = new List<double>();
        for (int i = 40; i < sums.Length; i += 10) blocks.Add((sums[i] - sums[i - 40]) / .4);
        var heard = blocks.Where(b => Level(b) > -70).ToList();
        if (heard.Count == 0) return Silence;
        double least = Level(heard.Average()) - 10;
        return Level(heard.Where(b => Level(b) > least).Average());
    }

    public static double Peak(Sheet sheet)
    {
        float peak = 0;
        foreach (float x in sheet.Left) peak = Math.Max(peak, Math.Abs(x));
        foreach (float x in sheet.Right) peak = Math.Max(peak, Math.Abs(x));
        return peak;
    }

    public static double Decibels(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-6));
    public static double Factor(double decibels) => Math.Pow(10, decibels / 20);

    static double Level(double power) => power <= 1e-12 ? Silence : -.691 + 10 * Math.Log10(power);

    /// <summary>The weighted energy from the start to each hundredth of a second, in seconds of full power.</summary>
    static double[] Sums(Sheet sheet)
    {
        const int block = Mixer.Rate / BlocksASecond;
        double[] sums = new double[(sheet.Frames + block - 1) / block + 1];
        Add(sheet.Left);
        Add(sheet.Right);
        for (int i = 1; i < sums.Length; i++) sums[i] += sums[i - 1];
        return sums;

        void Add(float[] channel)
        {
            // The two filters of ITU-R BS.1770 at 48,000 Hz: a head, and ears that are deaf to rumble.
            var head = new Biquad(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, .73248077421585);
            var ear = new Biquad(1, -2, 1, -1.99004745483398, .99007225036621);
            for (int i = 0; i < channel.Length; i++)
            {
                double x = ear.Pass(head.Pass(channel[i]));
                sums[i / block + 1] += x * x / Mixer.Rate;
            }
        }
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
