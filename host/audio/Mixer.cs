using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>
/// Adds up everything that sounds. The run's thread puts voices in; the sound device asks for samples from a thread of its own.
/// While nobody listens, nothing is loaded, decoded or mixed.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000;
    const int MostCopies = 3;
    const int BlockFrames = 1024;
    const float BendsFrom = .75f;

    readonly ConcurrentQueue<Voice?> arriving = new();  // null: the effects before it fall silent
    readonly List<Voice> voices = [];
    readonly float[] own = new float[BlockFrames * 2];

    public bool IsHeard { get; private set; }

    /// <summary>A device, or whoever wants to measure, is there from now on.</summary>
    public void Listen() => IsHeard = true;

    internal void Add(Voice voice) => arriving.Enqueue(voice);

    internal void SilenceEffects() => arriving.Enqueue(null);

    /// <summary>The next samples: left and right in turn, within -1 and 1.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        TakeArrivals();
        for (int done = 0; done < stereo.Length; done += own.Length)
        {
            var block = stereo[done..Math.Min(done + own.Length, stereo.Length)];
            foreach (var voice in voices) voice.AddTo(block, own.AsSpan(0, block.Length));
            voices.RemoveAll(static v => v.IsOver);
        }
        foreach (ref float sample in stereo) sample = Bend(sample);
    }

    void TakeArrivals()
    {
        while (arriving.TryDequeue(out var voice))
        {
            if (voice == null) LeaveEffects();
            else
            {
                if (voice.IsEffect) DropOldest(voice.Name);
                voices.Add(voice);
            }
        }
    }

    void LeaveEffects()
    {
        foreach (var voice in voices)
            if (voice.IsEffect) voice.Leave();
    }

    /// <summary>More copies of one sound only get louder, not fuller.</summary>
    void DropOldest(string name)
    {
        Voice? oldest = null;
        int copies = 0;
        foreach (var voice in voices)
        {
            if (voice.Name != name || voice.IsLeaving) continue;
            oldest ??= voice;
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
