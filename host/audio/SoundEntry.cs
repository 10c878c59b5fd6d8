namespace Wemble.Host;

/// <summary>One sound by its name: a recording for each step of its scale, and of each step several takes.</summary>
public sealed record SoundEntry(string Name)
{
    public int Steps { get; init; } = 1;
    public int Takes { get; init; } = 1;

    /// <summary>A call within so many seconds of the last takes the next step; 0: the caller names the step.</summary>
    public double Climbs { get; init; }

    /// <summary>A call sooner than this after the last is dropped.</summary>
    public double Gap { get; init; }

    /// <summary>Unless so few of them wait: these sound one after the other.</summary>
    public int Waits { get; init; }

    /// <summary>A short tune that ends. All other music makes way for it.</summary>
    public bool IsSong { get; init; }

    /// <summary>All takes of the first step, then those of the second.</summary>
    public required Recording[] Recordings { get; init; }

    public Recording At(int step, int take) => Recordings[step * Takes + take];
}
