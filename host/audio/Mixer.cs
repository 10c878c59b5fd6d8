using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>
/// Adds up everything that sounds. The run's thread puts tracks in; the sound device asks for samples from a thread of its own.
/// While nobody listens, nothing is loaded, decoded or mixed.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000;

    /// <summary>Each is recorded as loud as it can be. Several come at once, and the music is to be heard beside them.</summary>
    public const float EffectsGain = .82f;

    const int MostCopies = 3;
    const int BlockFrames = 1024;

    readonly ConcurrentQueue<Track?> arriving = new();  // null: the effects before it fall silent
    readonly List<Track> tracks = [];
    readonly float[] own = new float[BlockFrames * 2], effects = new float[BlockFrames * 2];
    readonly Limiter limiter = new();

    public bool IsHeard { get; private set; }

    /// <summary>How far the last effects had to be turned down to stay under full scale; 1: not at all.</summary>
    public float Grip => limiter.Gain;

    internal IReadOnlyList<Track> Tracks => tracks;

    /// <summary>For those who measure: music and effects apart, before they meet.</summary>
    public Action<ReadOnlySpan<float>, ReadOnlySpan<float>>? Mixed { get; set; }

    /// <summary>A device, or whoever wants to measure, is there from now on.</summary>
    public void Listen() => IsHeard = true;

    internal void Add(Track track) => arriving.Enqueue(track);

    internal void SilenceEffects() => arriving.Enqueue(null);

    /// <summary>The next samples: left and right in turn, within -1 and 1.</summary>
    public void Fill(Span<float> stereo)
    {
        TakeArrivals();
        for (int done = 0; done < stereo.Length; done += own.Length) Mix(stereo[done..Math.Min(done + own.Length, stereo.Length)]);
    }

    void Mix(Span<float> music)
    {
        var loud = effects.AsSpan(0, music.Length);
        music.Clear();
        loud.Clear();
        foreach (var track in tracks) track.AddTo(track.IsEffect ? loud : music, own.AsSpan(0, music.Length));
        tracks.RemoveAll(static t => t.IsOver);
        foreach (ref float sample in loud) sample *= EffectsGain;
        Mixed?.Invoke(music, loud);
        limiter.Pass(music, loud);
    }

    void TakeArrivals()
    {
        while (arriving.TryDequeue(out var track))
        {
            if (track == null) LeaveEffects();
            else
            {
                if (track.IsEffect) DropOldest(track.Name);
                tracks.Add(track);
            }
        }
    }

    void LeaveEffects()
    {
        foreach (var track in tracks)
            if (track.IsEffect) track.Leave();
    }

    /// <summary>More copies of one sound only get louder, not fuller.</summary>
    void DropOldest(string name)
    {
        Track? oldest = null;
        int copies = 0;
        foreach (var track in tracks)
        {
            if (track.Name != name || track.IsLeaving) continue;
            oldest ??= track;
            copies++;
        }
        if (copies >= MostCopies) oldest!.Leave();
    }
}
