namespace Wemble.Host;

/// <summary>Something that sounds. The mixer's thread reads it; the run's thread may turn it up and down.</summary>
abstract class Track(string name)
{
    volatile float goal = 1, gain;
    bool isFirst = true;
    volatile bool isLeaving;
    float fadeFrames;

    public string Name { get; } = name;
    public bool IsOver { get; private set; }

    /// <summary>Effects are counted and silenced together; tunes are not.</summary>
    public virtual bool IsEffect => false;

    /// <summary>How loud it shall be; it gets there within a block.</summary>
    public float Gain
    {
        get => gain;
        set => goal = value;
    }

    /// <summary>Out within one block, without a click, or in so many seconds.</summary>
    public void Leave(double seconds = 0)
    {
        if (isLeaving) return;
        fadeFrames = (float)(seconds * Mixer.Rate);
        isLeaving = true;
    }

    public bool IsLeaving => isLeaving;

    /// <param name="own">Room for this track alone.</param>
    public void AddTo(Span<float> sum, Span<float> own)
    {
        int wanted = sum.Length / 2, frames = Read(own);
        float from = isFirst && IsEffect ? goal : gain;
        float to = !isLeaving ? goal : Math.Max(0, from - wanted / Math.Max(fadeFrames, 1));
        float step = (to - from) / Math.Max(1, wanted);
        for (int i = 0; i < frames; i++)
        {
            from += step;
            sum[2 * i] += own[2 * i] * from;
            sum[2 * i + 1] += own[2 * i + 1] * from;
        }
        isFirst = false;
        gain = to;
        IsOver = isLeaving && to == 0 || frames < wanted;
    }

    /// <returns>The frames written; fewer than asked for at its end.</returns>
    protected abstract int Read(Span<float> stereo);
}
