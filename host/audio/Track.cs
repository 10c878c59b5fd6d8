namespace Wemble.Host;

/// <summary>
/// A sound effect or tune while it is playing. The sound thread reads its samples. The run's thread may change its volume and end it.
/// </summary>
abstract class Track(string name)
{
    volatile float targetGain = 1, gain;
    bool isFirstBlock = true;
    volatile bool isFadingOut;
    float fadeOutFrames;

    public string Name { get; } = name;
    public bool IsFadingOut => isFadingOut;
    public bool IsOver { get; private set; }

    /// <summary>Whether this is a sound effect, not music.</summary>
    public virtual bool IsEffect => false;

    /// <summary>The volume. A new value is reached within one block, so that there is no click.</summary>
    public float Gain
    {
        get => gain;
        set => targetGain = value;
    }

    /// <summary>Fades the track out and ends it. With 0 seconds this takes one block.</summary>
    public void FadeOut(double seconds = 0)
    {
        if (isFadingOut) return;
        fadeOutFrames = (float)(seconds * Mixer.Rate);
        isFadingOut = true;
    }

    /// <summary>Adds the next block of this track to the sum of all tracks.</summary>
    /// <param name="buffer">Memory that this track may use meanwhile. It is as long as <paramref name="sum"/>.</param>
    public void AddTo(Span<float> sum, Span<float> buffer)
    {
        int blockFrames = sum.Length / 2;  // a frame has two samples, left and right
        int frames = Read(buffer);

        // The volume changes evenly during the block. A new track's gain is 0, so tunes begin silently. Effects begin at their full volume.
        float currentGain = isFirstBlock && IsEffect ? targetGain : gain;
        float endGain;
        if (isFadingOut)
        {
            float shareOfFade = blockFrames / Math.Max(fadeOutFrames, 1f);
            endGain = Math.Max(0, currentGain - shareOfFade);
        }
        else endGain = targetGain;
        float step = (endGain - currentGain) / Math.Max(1, blockFrames);
        for (int i = 0; i < frames; i++)
        {
            currentGain += step;
            sum[2 * i] += buffer[2 * i] * currentGain;
            sum[2 * i + 1] += buffer[2 * i + 1] * currentGain;
        }
        isFirstBlock = false;
        gain = endGain;
        bool isFadedOut = isFadingOut && endGain == 0;
        IsOver = isFadedOut || frames < blockFrames;
    }

    /// <summary>Writes the next samples.</summary>
    /// <returns>How many frames were written. It is less than requested only at the end of the track.</returns>
    protected abstract int Read(Span<float> stereo);
}
