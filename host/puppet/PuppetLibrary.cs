namespace Wemble.Host;

/// <summary>The data of all puppets, and a list of those that are playing an animation.</summary>
sealed class PuppetLibrary
{
    readonly Run run;

    /// <summary>By name. The value is null for puppets that don't exist.</summary>
    readonly Dictionary<string, PuppetData?> known = [];
    readonly Dictionary<PuppetData, Picture[]> pictures = [];
    readonly HashSet<string> notedOnce = [];
    readonly List<Puppet> playing = [];

    public PuppetLibrary(Run run)
    {
        this.run = run;
        run.MovePuppets += UpdatePlaying;
    }

    /// <summary>Adds a puppet that has no file. Tests use this.</summary>
    public void Add(PuppetData data) => known[data.Name] = data;

    /// <summary>Returns null if there is no puppet with this name.</summary>
    public PuppetData? Of(string name)
    {
        if (known.TryGetValue(name, out var data)) return data;
        byte[]? bytes = run.Get<Assets>().Load<byte[]>($"{PuppetFile.Folder}/{name}");
        if (bytes == null) NoteOnce($"There is no puppet '{name}'.");
        else data = PuppetFile.Read(name, bytes);
        known[name] = data;
        return data;
    }

    public Picture[] PicturesOf(PuppetData data)
    {
        if (pictures.TryGetValue(data, out var found)) return found;
        return pictures[data] = [.. data.Figure!.Pictures.Select(run.Get<Pictures>().Of)];
    }

    /// <summary>Logs something that is missing. The game goes on without it, and would otherwise log it again and again.</summary>
    public void NoteOnce(string what)
    {
        if (notedOnce.Add(what)) run.Note(what);
    }

    public void AddPlaying(Puppet puppet) => playing.Add(puppet);

    /// <summary>
    /// Runs in every frame. Goes on with the animations that have a step due, such as an event or their end, and moves the objects that
    /// follow a puppet's bones. PERF: most puppets have neither, so they take hardly any time here. Their poses are calculated only when
    /// they are drawn.
    /// </summary>
    void UpdatePlaying()
    {
        // The tolerance makes up for rounding errors.
        double gameTime = run.Clock.Time + 1e-7, realTime = run.Clock.Real + 1e-7;

        int count = playing.Count;  // events may add further puppets, which are updated from the next frame on
        int kept = 0;  // how many are still playing: they stay in the list, and the others are removed
        for (int i = 0; i < count; i++)
        {
            var puppet = playing[i];
            double now = puppet.FollowsRealTime ? realTime : gameTime;
            if (puppet.NextStepTime <= now) puppet.DoDueSteps(now);
            puppet.MoveFollowers();
            if (puppet.IsPlaying) playing[kept++] = puppet;
            else puppet.IsInPlayingList = false;
        }
        playing.RemoveRange(kept, count - kept);
    }
}
