namespace Wemble.Stage;

/// <summary>
/// Counts samples that the mixer distorts. The mixer's limiter may turn loud effects down, but must do so evenly. So this takes two
/// milliseconds of samples at a time (a window) and looks for a volume, constant or changing at an even rate, that explains what came out.
/// What no such volume explains is distortion.
/// </summary>
sealed class DistortionMeter
{
    // Left and right samples together: those of two milliseconds, and those that the limiter holds back to look ahead.
    const int WindowSamples = 2 * Mixer.Rate / 500;
    const int DelayedSamples = 2 * Limiter.AheadFrames;

    /// <summary>From this share of distortion on, people hear it.</summary>
    const double AudibleShare = .01;

    /// <summary>Windows that are quieter than this don't count.</summary>
    const double Quiet = 1e-4;

    /// <summary>The samples that went into the limiter and haven't come out yet.</summary>
    readonly Queue<(float Music, float Effect)> inputs = new();

    /// <summary>
    /// The samples of the present window: the effect as it went in, the effect as it came out, and music and effect together.
    /// </summary>
    readonly List<(double EffectIn, double EffectOut, double Whole)> window = [];

    long sampleCount, distortedCount;

    /// <summary>The share of distorted samples, from 0 to 1.</summary>
    public double Share => sampleCount == 0 ? 0 : distortedCount / (double)sampleCount;

    /// <summary>Takes samples that go into the limiter.</summary>
    public void AddInput(ReadOnlySpan<float> music, ReadOnlySpan<float> effects)
    {
        for (int i = 0; i < music.Length; i++) inputs.Enqueue((music[i], effects[i]));
    }

    /// <summary>
    /// Takes samples that come out of the limiter. They come a little later than they went in, because the limiter looks ahead.
    /// </summary>
    public void AddOutput(ReadOnlySpan<float> stereo)
    {
        foreach (float sample in stereo)
        {
            sampleCount++;
            if (sampleCount <= DelayedSamples) continue;  // nothing has come through the limiter yet
            var (music, effect) = inputs.Dequeue();
            float effectOut = sample - music;  // the limiter only turns down effects, so the music comes out as it went in
            window.Add((EffectIn: effect, EffectOut: effectOut, Whole: sample));
            if (window.Count < WindowSamples) continue;
            if (Distortion() > AudibleShare) distortedCount += WindowSamples;
            window.Clear();
        }
    }

    /// <summary>
    /// Finds the volume a + b * time at which the effects that went in come nearest to those that came out (by least squares).
    /// </summary>
    /// <returns>The difference that remains, as a share of the whole sound.</returns>
    double Distortion()
    {
        // x: the effect that went in. z: x * time. y: the effect that came out.
        double xx = 0, xz = 0, zz = 0, xy = 0, zy = 0, yy = 0, whole = 0;
        for (int n = 0; n < window.Count; n++)
        {
            var (x, y, sample) = window[n];

            // The time goes from -.5 to .5. A left sample and the right one after it have the same time, because n / 2 is rounded down.
            double z = (n / 2 * 2.0 / window.Count - .5) * x;
            xx += x * x;
            xz += x * z;
            zz += z * z;
            xy += x * y;
            zy += z * y;
            yy += y * y;
            whole += sample * sample;
        }
        if (whole < Quiet * Quiet * window.Count) return 0;

        // Solves the two equations of the least squares: a * xx + b * xz = xy, and a * xz + b * zz = zy. If no effect went in, the
        // determinant is 0. Then a and b stay 0, and all that came out of the effects is distortion.
        double determinant = xx * zz - xz * xz;
        double a = 0, b = 0;
        if (determinant > 1e-12 * xx * zz)
        {
            a = (xy * zz - zy * xz) / determinant;
            b = (zy * xx - xy * xz) / determinant;
        }

        // The sum of all (y - a * x - b * z)², which the two equations shorten to this.
        double distortion = Math.Max(0, yy - a * xy - b * zy);
        return Math.Sqrt(distortion / whole);
    }
}
