using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>
/// Mixes all sound effects and tunes. The run's thread adds tracks, and the thread of the sound device fetches the samples. Without a sound
/// device nothing is loaded, decoded or mixed.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000;

    /// <summary>
    /// Effects are recorded at full volume. They are played more quietly, because several may be heard at once, and the music too.
    /// </summary>
    public const float EffectsGain = .82f;

    const int MaxCopies = 3;
    const int BlockFrames = 1024;

    /// <summary>Tracks that the run has added since the last block. Null means: end all effects that are playing.</summary>
    readonly ConcurrentQueue<Track?> newTracks = new();
    readonly List<Track> tracks = [];
    readonly float[] trackBuffer = new float[BlockFrames * 2], effectsBuffer = new float[BlockFrames * 2];
    readonly Limiter limiter = new();

    /// <summary>Whether there is a sound device, or sound is measured.</summary>
    public bool IsMixing { get; private set; }

    /// <summary>How far the last effects were turned down because everything together was too loud. 1 means not at all.</summary>
    public float LimiterGain => limiter.LowestEffectsGain;

    internal IReadOnlyList<Track> Tracks => tracks;

    /// <summary>Called with the music and the effects of each block before they are added. Used for measurements.</summary>
    public Action<ReadOnlySpan<float>, ReadOnlySpan<float>>? Mixed { get; set; }

    /// <summary>From now on sounds are loaded and mixed.</summary>
    public void StartMixing() => IsMixing = true;

    internal void Add(Track track) => newTracks.Enqueue(track);

    internal void EndEffects() => newTracks.Enqueue(null);

    /// <summary>Writes the next samples, from -1 to 1, left and right in turn. Called on the thread of the sound device.</summary>
    public void Fill(Span<float> stereo)
    {
        TakeNewTracks();
        for (int done = 0; done < stereo.Length; done += trackBuffer.Length)
            Mix(stereo[done..Math.Min(done + trackBuffer.Length, stereo.Length)]);
    }

    /// <summary>Mixes all tracks. The output gets the music first, and then the limiter adds the effects to it.</summary>
    void Mix(Span<float> output)
    {
        var effects = effectsBuffer.AsSpan(0, output.Length);
        output.Clear();
        effects.Clear();
        foreach (var track in tracks) track.AddTo(track.IsEffect ? effects : output, trackBuffer.AsSpan(0, output.Length));
        tracks.RemoveAll(static track => track.IsOver);
        foreach (ref float sample in effects) sample *= EffectsGain;
        Mixed?.Invoke(output, effects);  // for measurements, while the output is still the music alone
        limiter.AddEffects(output, effects);
    }

    void TakeNewTracks()
    {
        while (newTracks.TryDequeue(out var track))
        {
            if (track == null)  // the player has switched the sounds off
            {
                FadeOutEffects();
                continue;
            }
            if (track.IsEffect) LimitCopies(track.Name);
            tracks.Add(track);
        }
    }

    void FadeOutEffects()
    {
        foreach (var track in tracks)
            if (track.IsEffect) track.FadeOut();
    }

    /// <summary>
    /// Called before a sound is played. If it is playing too often already, its oldest copy fades out: more copies would only be louder.
    /// </summary>
    void LimitCopies(string name)
    {
        Track? oldest = null;
        int copies = 0;
        foreach (var track in tracks)
        {
            if (track.Name != name || track.IsFadingOut) continue;
            oldest ??= track;
            copies++;
        }
        if (copies >= MaxCopies) oldest!.FadeOut();
    }
}
