using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>
/// How loud a sound is in each octave, in decibels. This tells whether a sound effect can be heard above the music.
/// </summary>
sealed class OctaveLoudness
{
    /// <summary>The middle frequency of each octave, in Hertz.</summary>
    static readonly double[] middleFrequencies = [125, 250, 500, 1000, 2000, 4000, 8000];

    /// <summary>An octave that is quieter than the loudest one by more than this hardly counts for how the sound is heard.</summary>
    const double MaxBelowLoudest = 10;

    /// <summary>The length of a moment: a twentieth of a second.</summary>
    const int MomentFrames = Mixer.Rate / 20;

    /// <summary>For each octave, how loud its loudest moment is, and the whole sound on average.</summary>
    readonly double[] loudestMoments = new double[middleFrequencies.Length], averages = new double[middleFrequencies.Length];

    public OctaveLoudness(StereoBuffer buffer)
    {
        for (int octave = 0; octave < middleFrequencies.Length; octave++) Measure(buffer, octave);
    }

    void Measure(StereoBuffer buffer, int octave)
    {
        ToneFilter left = new(), right = new();

        // With a sharpness of 1.41, the filter lets one octave pass.
        left.SetFrequency(middleFrequencies[octave], 1.41);
        right.SetFrequency(middleFrequencies[octave], 1.41);
        double momentPower = 0, totalPower = 0, loudestMomentPower = 0;
        for (int i = 0; i < buffer.Frames; i++)
        {
            float leftSample = left.BandPass(buffer.Left[i]);
            float rightSample = right.BandPass(buffer.Right[i]);
            momentPower += leftSample * leftSample + rightSample * rightSample;
            bool isEndOfMoment = i % MomentFrames == MomentFrames - 1 || i == buffer.Frames - 1;
            if (!isEndOfMoment) continue;
            loudestMomentPower = Math.Max(loudestMomentPower, momentPower / MomentFrames);
            totalPower += momentPower;
            momentPower = 0;
        }
        loudestMoments[octave] = Decibels(loudestMomentPower);
        averages[octave] = Decibels(totalPower / buffer.Frames);
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);

    /// <returns>
    /// By how many decibels this sound is louder than a tune, in the octave where the difference is largest. Only octaves in which the
    /// sound itself is loud count.
    /// </returns>
    public double DecibelsAbove(OctaveLoudness tune)
    {
        double minimum = loudestMoments.Max() - MaxBelowLoudest;
        var loudOctaves = Enumerable.Range(0, loudestMoments.Length).Where(octave => loudestMoments[octave] > minimum);
        return loudOctaves.Max(octave => loudestMoments[octave] - tune.averages[octave]);
    }

    public override string ToString() => string.Join(' ', averages.Select(decibels => $"{decibels,4:0}"));
}
