using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A filter whose pitch may glide while it works.</summary>
struct ToneFilter
{
    float g, k, a1, a2, a3, s1, s2;

    /// <param name="sharp">1 is a gentle hill; higher rings.</param>
    public void SetFrequency(double hertz, double sharp)
    {
        g = (float)Math.Tan(Math.PI * Math.Min(hertz, Mixer.Rate * .45) / Mixer.Rate);
        k = (float)(1 / sharp);
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }

    public float LowPass(float x)
    {
        Move(x, out _, out float low);
        return low;
    }

    /// <summary>1 at its middle.</summary>
    public float BandPass(float x)
    {
        Move(x, out float middle, out _);
        return middle * k;
    }

    public float HighPass(float x)
    {
        Move(x, out float middle, out float low);
        return x - k * middle - low;
    }

    void Move(float x, out float middle, out float low)
    {
        float v3 = x - s2;
        middle = a1 * s1 + a2 * v3;
        low = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * middle - s1;
        s2 = 2 * low - s2;
    }
}
