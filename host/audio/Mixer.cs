using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>
/// Adds up everything that sounds. The run's thread puts tracks in; the sound device asks for samples from a thread of its own.
/// While nobody listens, nothing is loaded, decoded or mixed.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000;
    const int MostCopies = 3;
    const int BlockFrames = 1024;
    const float BendsFrom = .75f;

    readonly ConcurrentQueue<Track?> arriving = new();  // null: the effects before it fall silent
    readonly List<Track> tracks = [];
    readonly float[] own = new float[BlockFrames * 2];

    public bool IsHeard { get; private set; }

    /// <summary>A device, or whoever wants to measure, is there from now on.</summary>
    public void Listen() => IsHeard = true;

    internal void Add(Track track) => arriving.Enqueue(track);

    internal void SilenceEffects() => arriving.Enqueue(null);

    /// <summary>The next samples: left and right in turn, within -1 and 1.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        TakeArrivals();
        for (int done = 0; done < stereo.Length; done += own.Length)
        {
            var block = stereo[done..Math.Min(done + own.Length, stereo.Length)];
            foreach (var track in tracks) track.AddTo(block, own.AsSpan(0, block.Length));
            tracks.RemoveAll(static t => t.IsOver);
        }
        foreach (ref float sample in stereo) sample = Bend(sample);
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

    /// <summary>Leaves quiet samples alone and leads loud ones gently up to full scale.</summary>
    static float Bend(float sample)
    {
        float size = MathF.Abs(sample);
        if (size <= BendsFrom) return sample;
        const float room = 1 - BendsFrom;
        return MathF.CopySign(BendsFrom + room * MathF.Tanh((size - BendsFrom) / room), sample);
    }
}
