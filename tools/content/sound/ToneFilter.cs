using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A filter that lets low, middle or high tones pass. Its frequency may change while it runs. Each sample must be given to only one of the
/// three methods, because they all change the filter's state.
/// </summary>
struct ToneFilter
{
    float damping, a1, a2, a3;
    float bandState, lowState;

    /// <param name="sharpness">How narrow the filter is. At 1 it is gentle. High values make its frequency ring.</param>
    public void SetFrequency(double hertz, double sharpness)
    {
        hertz = Math.Min(hertz, Mixer.Rate * .45);  // a sound can't contain tones above half its sample rate

        // The usual formulas of a state variable filter, with the usual names of its coefficients.
        float g = (float)Math.Tan(Math.PI * hertz / Mixer.Rate);
        damping = (float)(1 / sharpness);
        a1 = 1 / (1 + g * (g + damping));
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
        return band * damping;
    }

    public float HighPass(float sample)
    {
        Process(sample, out float band, out float low);
        return sample - damping * band - low;
    }

    /// <summary>The usual formulas of a state variable filter. It remembers its two states until the next sample.</summary>
    void Process(float sample, out float band, out float low)
    {
        float difference = sample - lowState;
        band = a1 * bandState + a2 * difference;
        low = lowState + a2 * bandState + a3 * difference;
        bandState = 2 * band - bandState;
        lowState = 2 * low - lowState;
    }
}
