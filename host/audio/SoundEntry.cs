namespace Wemble.Host;

/// <summary>
/// The recordings of a sound effect, and how it may be played. It can be recorded in several pitches, each a little higher than the one
/// before, and in several takes of each pitch, so that it doesn't always sound the same.
/// </summary>
public sealed record SoundEntry(string Name)
{
    public int PitchCount { get; init; } = 1;
    public int TakesPerPitch { get; init; } = 1;

    /// <summary>
    /// If the sound is played again within this time (in seconds), it takes the next pitch. 0: the caller chooses the pitch.
    /// </summary>
    public double RiseSeconds { get; init; }
    public bool CallerChoosesPitch => RiseSeconds == 0;

    /// <summary>The shortest time between two calls, in seconds. Earlier calls have to wait or are dropped.</summary>
    public double Gap { get; init; }

    /// <summary>How many early calls may wait their turn. Further ones are dropped.</summary>
    public int MaxWaitingCalls { get; init; }

    /// <summary>Whether this is a short melody. The background music fades out while it is playing.</summary>
    public bool IsSong { get; init; }

    /// <summary>All takes of the lowest pitch, then those of the second, and so on.</summary>
    public required Recording[] Recordings { get; init; }

    public Recording RecordingAt(int pitchIndex, int take) => Recordings[pitchIndex * TakesPerPitch + take];
}
