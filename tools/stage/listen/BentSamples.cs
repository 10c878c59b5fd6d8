namespace Wemble.Stage;

/// <summary>
/// Counts distorted samples: over two milliseconds somebody at the effects' volume would move it evenly, so whatever no even course
/// can explain was bent.
/// </summary>
sealed class BentSamples
{
    const int WindowSamples = 2 * Mixer.Rate / 500;
    const double Audible = .01, Quiet = 1e-4;

    readonly Queue<(float Music, float Effect)> expected = new();
    readonly List<(double Effect, double Heard, double Whole)> window = [];
    long all, bent;

    public double Share => all == 0 ? 0 : bent / (double)all;

    /// <summary>What goes in.</summary>
    public void Expect(ReadOnlySpan<float> music, ReadOnlySpan<float> effects)
    {
        for (int i = 0; i < music.Length; i++) expected.Enqueue((music[i], effects[i]));
    }

    /// <summary>What comes out, later by the limiter's look ahead.</summary>
    public void Hear(ReadOnlySpan<float> stereo)
    {
        foreach (float sample in stereo)
        {
            if (all++ < 2 * Limiter.AheadFrames) continue;
            var (music, effect) = expected.Dequeue();
            window.Add((effect, sample - music, sample));
            if (window.Count < WindowSamples) continue;
            if (Distortion() > Audible) bent += WindowSamples;
            window.Clear();
        }
    }

    /// <summary>What is left when the effects on their best even course, a + bt, are taken away; a share of the whole.</summary>
    double Distortion()
    {
        double ii = 0, it = 0, tt = 0, io = 0, to = 0, oo = 0, whole = 0;
        for (int n = 0; n < window.Count; n++)
        {
            var (x, y, sample) = window[n];
            double t = (n / 2 * 2.0 / window.Count - .5) * x;
            ii += x * x;
            it += x * t;
            tt += t * t;
            io += x * y;
            to += t * y;
            oo += y * y;
            whole += sample * sample;
        }
        if (whole < Quiet * Quiet * window.Count) return 0;
        double det = ii * tt - it * it;
        double a = 0, b = 0;
        if (det > 1e-12 * ii * tt) (a, b) = ((io * tt - to * it) / det, (to * ii - io * it) / det);
        return Math.Sqrt(Math.Max(0, oo - a * io - b * to) / whole);
    }
}
