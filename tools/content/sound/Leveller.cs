using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Brings a sound to the wanted loudness and keeps its peaks below -1 dB.</summary>
static class Leveller
{
    const double MaxPeak = .89;  // -1 dB
    const double AttackSeconds = .0015, ReleaseSeconds = .05;

    /// <summary>Gives the sound this loudness, and lowers peaks that get too high by that.</summary>
    /// <param name="loudness">The wanted loudness, in LUFS.</param>
    /// <param name="measure">Measures the loudness of the buffer, in LUFS.</param>
    /// <param name="peakReduction">By how many decibels the highest peak was lowered. With high values the sound is distorted.</param>
    public static void SetLoudness(
        StereoBuffer buffer, double loudness, Func<StereoBuffer, double> measure, out double peakReduction)
    {
        buffer.Amplify(Loudness.ToFactor(loudness - measure(buffer)));

        // Lower peaks also make the sound quieter. So it is amplified again, which raises the peaks again, but less each time.
        peakReduction = 0;
        for (int round = 0; round < 3; round++)
        {
            bool arePeaksTooHigh = Loudness.Peak(buffer) > MaxPeak * 1.001;  // smaller excesses are removed after the last round
            if (!arePeaksTooHigh) break;
            peakReduction += Loudness.ToDecibels(Loudness.Peak(buffer) / MaxPeak);
            LimitPeaks(buffer);
            double missing = loudness - measure(buffer);
            if (missing < .1) break;
            buffer.Amplify(Loudness.ToFactor(missing));
        }
        if (Loudness.Peak(buffer) > MaxPeak) LimitPeaks(buffer);
    }

    /// <summary>Turns the volume down shortly before each high peak and slowly up again after it, the same for both channels.</summary>
    static void LimitPeaks(StereoBuffer buffer)
    {
        float[] gains = new float[buffer.Frames];
        for (int i = 0; i < gains.Length; i++)
        {
            float peak = Math.Max(Math.Abs(buffer.Left[i]), Math.Abs(buffer.Right[i]));
            gains[i] = (float)Math.Min(1, MaxPeak / peak);  // in silence, the peak is 0 and the gain is 1
        }

        // Forwards: after a peak, the volume returns slowly.
        float release = (float)Math.Exp(-1 / (ReleaseSeconds * Mixer.Rate));
        float gain = 1;
        for (int i = 0; i < gains.Length; i++)
        {
            float reduction = (1 - gain) * release;  // a little smaller than at the sample before
            gain = Math.Min(gains[i], 1 - reduction);
            gains[i] = gain;
        }

        // Backwards: before a peak, the volume goes down in a straight line.
        int attackFrames = (int)(AttackSeconds * Mixer.Rate);
        float attackStep = 1f / attackFrames;
        gain = 1;
        for (int i = gains.Length - 1; i >= 0; i--)
        {
            gain = Math.Min(gains[i], gain + attackStep);
            gains[i] = gain;
        }

        for (int i = 0; i < gains.Length; i++)
        {
            buffer.Left[i] *= gains[i];
            buffer.Right[i] *= gains[i];
        }
    }
}
