namespace Wemble.Host;

/// <summary>Something that sounds. The mixer's thread reads it; the run's thread may turn it up and down.</summary>
abstract class Track(string name)
{
    volatile float goal = 1;
    float gain;
    bool isFirst = true;
    volatile bool isLeaving;

    public string Name { get; } = name;
    public bool IsOver { get; private set; }

    /// <summary>Effects are counted and silenced together; tunes are not.</summary>
    public virtual bool IsEffect => false;

    public float Gain { set => goal = value; }

    /// <summary>Out within one block, without a click.</summary>
    public void Leave() => isLeaving = true;
    public bool IsLeaving => isLeaving;

    /// <param name="own">Room for this track alone.</param>
    public void AddTo(Span<float> sum, Span<float> own)
    {
        float to = isLeaving ? 0 : goal, from = isFirst && IsEffect ? to : gain;
        int frames = Read(own);
        float step = (to - from) / Math.Max(1, sum.Length / 2);
        for (int i = 0; i < frames; i++)
        {
            from += step;
            sum[2 * i] += own[2 * i] * from;
            sum[2 * i + 1] += own[2 * i + 1] * from;
        }
        isFirst = false;
        gain = to;
        IsOver = isLeaving || frames < sum.Length / 2;
    }

    /// <returns>The frames written; fewer than asked for at its end.</returns>
    protected abstract int Read(Span<float> stereo);
}
