using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A filter that lets low, middle or high tones pass. Its frequency may change while it runs. Each sample must be given to only one of the
/// three methods, because they all change the filter's state.
/// </summary>
struct ToneFilter
{
    // A state variable filter: the coefficients, and the two values that it remembers from the sample before.
    float g, k, a1, a2, a3, s1, s2;

    /// <param name="sharpness">How narrow the filter is. At 1 it is gentle. High values make its frequency ring.</param>
    public void SetFrequency(double hertz, double sharpness)
    {
        g = (float)Math.Tan(Math.PI * Math.Min(hertz, Mixer.Rate * .45) / Mixer.Rate);
        k = (float)(1 / sharpness);
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }

    public float LowPass(float sample)
    {
        Process(sample, out _, out float low);
        return low;
    }

    /// <summary>Lets the tones around the filter's frequency pass. A tone of exactly this frequency keeps its strength.</summary>
    public float BandPass(float sample)
    {
        Process(sample, out float band, out _);
        return band * k;
    }

    public float HighPass(float sample)
    {
        Process(sample, out float band, out float low);
        return sample - k * band - low;
    }

    void Process(float sample, out float band, out float low)
    {
        float v3 = sample - s2;
        band = a1 * s1 + a2 * v3;
        low = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
    }
}
