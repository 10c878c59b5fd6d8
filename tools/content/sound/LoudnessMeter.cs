using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Measures how loud people find a sound, in LUFS, as the standard ITU-R BS.1770 defines it. It gets the samples one by one.
/// </summary>
sealed class LoudnessMeter
{
    public const double Silence = -120;
    const int FramesPerBlock = Mixer.Rate / 100, BlocksPerMoment = 40;
    const double MomentSeconds = .4;

    /// <summary>
    /// The energy of each hundredth of a second: the sum of its squared samples, divided by the sample rate. A sound without samples has
    /// one silent block.
    /// </summary>
    readonly List<double> blocks = [0];

    HearingFilter leftFilter = new(), rightFilter = new();
    int frameCount;

    /// <summary>Adds the energy of the next frame to its block.</summary>
    public void AddSamples(float leftSample, float rightSample)
    {
        int block = frameCount / FramesPerBlock;
        if (block == blocks.Count) blocks.Add(0);
        double heardLeft = leftFilter.Process(leftSample);
        double heardRight = rightFilter.Process(rightSample);
        double power = heardLeft * heardLeft + heardRight * heardRight;
        blocks[block] += power / Mixer.Rate;  // energy is power times duration, and a frame lasts 1 / Mixer.Rate seconds
        frameCount++;
    }

    /// <summary>The loudness of the loudest 0.4 seconds.</summary>
    public double MaxLoudness => ToLufs(MomentEnergies(blocksBetweenStarts: 1, includesShort: true).Max() / MomentSeconds);

    /// <summary>The average loudness. Moments that are silent, or much quieter than the others, aren't counted.</summary>
    public double AverageLoudness
    {
        get
        {
            var powers = MomentEnergies(blocksBetweenStarts: 10, includesShort: false)
                .Select(energy => energy / MomentSeconds)
                .Where(power => ToLufs(power) > -70)
                .ToList();
            if (powers.Count == 0) return Silence;
            double threshold = ToLufs(powers.Average()) - 10;
            return ToLufs(powers.Where(power => ToLufs(power) > threshold).Average());
        }
    }

    /// <summary>The energies of overlapping moments of 0.4 seconds.</summary>
    /// <param name="blocksBetweenStarts">From the start of each moment to that of the next one. A block is a hundredth of a second.</param>
    /// <param name="includesShort">Whether the first moments may be shorter, so that sounds below 0.4 seconds can be measured.</param>
    IEnumerable<double> MomentEnergies(int blocksBetweenStarts, bool includesShort)
    {
        double[] energyBefore = new double[blocks.Count + 1];  // the energy of all blocks before each block
        for (int i = 0; i < blocks.Count; i++) energyBefore[i + 1] = energyBefore[i] + blocks[i];
        for (int end = includesShort ? 1 : BlocksPerMoment; end < energyBefore.Length; end += blocksBetweenStarts)
            yield return energyBefore[end] - energyBefore[Math.Max(0, end - BlocksPerMoment)];
    }

    /// <summary>The standard's formula.</summary>
    static double ToLufs(double power) => power <= 1e-12 ? Silence : -.691 + 10 * Math.Log10(power);

    /// <summary>
    /// People hear high tones as louder and very low ones hardly at all. The standard copies this with two filters, whose numbers here are
    /// those for 48,000 samples a second.
    /// </summary>
    struct HearingFilter()
    {
        Biquad highToneBoost = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, .73248077421585);
        Biquad lowToneCut = new(1, -2, 1, -1.99004745483398, .99007225036621);

        public double Process(double sample) => lowToneCut.Process(highToneBoost.Process(sample));
    }

    /// <summary>
    /// The usual digital filter with five coefficients. Each output is a weighted sum of the last three inputs and the last two outputs.
    /// </summary>
    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        double input1, input2, output1, output2;  // the last input and the one before it, and the same for the outputs

        public double Process(double input)
        {
            double output = b0 * input + b1 * input1 + b2 * input2 - a1 * output1 - a2 * output2;
            (input1, input2) = (input, input1);
            (output1, output2) = (output, output1);
            return output;
        }
    }
}
