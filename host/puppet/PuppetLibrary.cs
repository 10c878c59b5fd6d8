namespace Wemble.Host;

/// <summary>All puppets of the run: what is known of each, and whose next event is due.</summary>
sealed class PuppetLibrary
{
    readonly Run run;
    readonly Dictionary<string, PuppetData?> known = [];
    readonly Dictionary<PuppetData, Picture[]> pictures = [];
    readonly HashSet<string> missed = [];
    readonly List<Puppet> playing = [];

    public PuppetLibrary(Run run)
    {
        this.run = run;
        run.MovePuppets += Move;
    }

    public void Add(PuppetData data) => known[data.Name] = data;

    public PuppetData? Of(string name)
    {
        if (known.TryGetValue(name, out var data)) return data;
        if (run.Get<Assets>().Load<byte[]>($"{PuppetFile.Folder}/{name}") is { } bytes) return known[name] = PuppetFile.Read(name, bytes);
        NoteOnce($"There is no puppet '{name}'.");
        return known[name] = null;
    }

    public Picture[] PicturesOf(PuppetData data)
    {
        if (pictures.TryGetValue(data, out var own)) return own;
        return pictures[data] = [.. data.Figure!.Pictures.Select(run.Get<Pictures>().Of)];
    }

    /// <summary>Said once: the game goes on with a short pause in its place.</summary>
    public void NoteOnce(string what)
    {
        if (missed.Add(what)) run.Note(what);
    }

    public void Add(Puppet puppet) => playing.Add(puppet);

    // PERF: one comparison for each playing puppet. Poses are worked out only when they are drawn.
    void Move(double seconds)
    {
        double scaled = run.Clock.Time + 1e-7, real = run.Clock.Real + 1e-7;
        int count = playing.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var puppet = playing[i];
            double now = puppet.IsUnscaled ? real : scaled;
            if (puppet.NextEventTime <= now) puppet.RaiseDueEvents(now);
            puppet.MoveFollowers();
            if (puppet.IsPlaying) playing[kept++] = puppet;
            else puppet.IsInPlayingList = false;
        }
        playing.RemoveRange(kept, count - kept);
    }
}
