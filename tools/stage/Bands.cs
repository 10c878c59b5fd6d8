using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>
/// Measures how loud a sound is in each octave, in decibels. This tells whether a sound effect can be heard above the music.
/// </summary>
sealed class Bands
{
    /// <summary>The middle frequency of each octave, in Hertz.</summary>
    static readonly double[] middles = [125, 250, 500, 1000, 2000, 4000, 8000];

    /// <summary>An octave that is quieter than the loudest one by more than this hardly counts for how the sound is heard.</summary>
    const double MaxBelowLoudest = 10;

    const int SlotFrames = Mixer.Rate / 20;

    /// <summary>For each octave, the power in its loudest twentieth of a second, and the average of the whole sound.</summary>
    readonly double[] loudest = new double[middles.Length], mean = new double[middles.Length];

    public Bands(StereoBuffer buffer)
    {
        for (int i = 0; i < middles.Length; i++) Measure(buffer, i);
    }

    /// <summary>Measures how loud one octave is: in its loudest twentieth of a second (a slot), and on average.</summary>
    void Measure(StereoBuffer buffer, int band)
    {
        ToneFilter left = new(), right = new();

        // With a sharpness of 1.41, the filter lets one octave pass.
        left.SetFrequency(middles[band], 1.41);
        right.SetFrequency(middles[band], 1.41);
        double slotPower = 0, totalPower = 0, highestPower = 0;
        for (int i = 0; i < buffer.Frames; i++)
        {
            float leftSample = left.BandPass(buffer.Left[i]);
            float rightSample = right.BandPass(buffer.Right[i]);
            slotPower += leftSample * leftSample + rightSample * rightSample;
            bool isEndOfSlot = i % SlotFrames == SlotFrames - 1 || i == buffer.Frames - 1;
            if (!isEndOfSlot) continue;
            highestPower = Math.Max(highestPower, slotPower / SlotFrames);
            totalPower += slotPower;
            slotPower = 0;
        }
        loudest[band] = Decibels(highestPower);
        mean[band] = Decibels(totalPower / buffer.Frames);
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);

    /// <returns>
    /// By how many decibels this sound is louder than a tune, in the octave where the difference is largest. Only octaves in which the
    /// sound itself is loud count.
    /// </returns>
    public double Above(Bands tune)
    {
        double minimum = loudest.Max() - MaxBelowLoudest;
        return Enumerable.Range(0, middles.Length).Where(i => loudest[i] > minimum).Max(i => loudest[i] - tune.mean[i]);
    }

    public override string ToString() => string.Join(' ', mean.Select(decibels => $"{decibels,4:0}"));
}
