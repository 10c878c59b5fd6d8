namespace Wemble.Host;

/// <summary>
/// A figure of moving parts. Lengths and events are the same with and without a window; while its object sleeps, its time
/// stands still.
/// </summary>
public sealed partial class Puppet : Seen
{
    string name, skin = "";
    PuppetData? data;
    bool isDataKnown;
    ActTrack[] tracks = [];
    double rate = 1, time, timeTakenAt;
    bool isAwake;
    internal double DueAt = double.PositiveInfinity;  // on the run's clock
    internal bool IsListed;

    public Puppet(string name) => this.name = name;

    /// <summary>A new name starts at rest.</summary>
    public string Name
    {
        get => name;
        set
        {
            if (name == value) return;
            Clear();
            name = value;
            isDataKnown = false;
            pose = null;
            pictures = null;
        }
    }

    /// <summary>Other pictures or colours for the same motions; empty: as drawn.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            pictures = null;
        }
    }

    /// <summary>Of every act; the puppet's listeners hear it after the act's own.</summary>
    public event Action<Act>? Completed, Ended;
    public event Action<Act, string>? Happened;

    public IReadOnlyList<string> Animations => Data?.Names ?? [];

    /// <summary>Seconds; known without drawing.</summary>
    public double Length(string animation) => Find(animation).Length;

    /// <summary>How fast its time goes.</summary>
    public double Rate
    {
        get => rate;
        set
        {
            time = Time;
            rate = value;
            Schedule();
        }
    }

    /// <summary>It goes on while game time stands still.</summary>
    public bool IsUnscaled { get; init; }

    internal double ClockTime => IsUnscaled ? Clock.Real : Clock.Time;

    PuppetCast Cast => Run.Get<PuppetCast>();

    PuppetData? Data
    {
        get
        {
            if (isDataKnown) return data;
            isDataKnown = true;
            return data = Cast.Of(name);
        }
    }

    PuppetAnimation Find(string animation)
    {
        if (Data?.Animation(animation) is { } found) return found;
        if (Data != null) Cast.Miss($"Puppet '{name}' has no animation '{animation}'; it has {string.Join(", ", Animations)}.");
        return PuppetAnimation.Missing(animation);
    }

    /// <summary>Replaces what the track plays and what waits there.</summary>
    /// <param name="loop">Null: as the puppet's file says.</param>
    /// <param name="track">Higher tracks lie over lower ones.</param>
    public Act Play(string animation, bool? loop = null, int track = 0)
    {
        var act = NewAct(animation, loop, track, delay: 0);
        var on = TrackAt(track);
        on.Waiting.Clear();
        Start(on, act, Time);
        Schedule();
        return act;
    }

    /// <summary>Plays it after what the track plays now.</summary>
    /// <param name="delay">Seconds from the start of the act before; 0: after its end, that of a loop's round included.</param>
    public Act Queue(string animation, double delay = 0, bool? loop = null, int track = 0)
    {
        var act = NewAct(animation, loop, track, delay);
        var on = TrackAt(track);
        bool isFree = on.Now is null or { IsOver: true } && on.Waiting.Count == 0;
        if (isFree && delay <= 0) Start(on, act, Time);
        else if (isFree) on.Add(act, before: Time);
        else on.Add(act, before: on.Waiting.Count == 0 ? on.Now!.StartsAt : double.NaN);
        Schedule();
        return act;
    }

    /// <summary>Back to rest.</summary>
    /// <param name="track">Null: all of them.</param>
    /// <param name="mix">Seconds of the way back.</param>
    public void Clear(int? track = null, double mix = 0)
    {
        if (mix > 0) pose?.Leave(Time, mix);
        else pose?.Forget();
        for (int i = 0; i < tracks.Length; i++)
        {
            if (track != null && track != i) continue;
            var on = tracks[i];
            on.Waiting.Clear();
            var before = on.Now;
            on.Now = null;
            if (before != null) End(before);
        }
        Schedule();
    }

    /// <summary>What a track plays; null when it rests.</summary>
    public Act? Now(int track = 0) => track < tracks.Length && tracks[track].Now is { IsOver: false } act ? act : null;

    Act NewAct(string animation, bool? loop, int track, double delay)
    {
        var found = Find(animation);
        return new(animation, found, loop ?? found.Loops, track, delay);
    }

    ActTrack TrackAt(int number)
    {
        while (tracks.Length <= number) tracks = [.. tracks, new()];
        return tracks[number];
    }

    void Start(ActTrack on, Act act, double at)
    {
        pose?.Leave(at, act.Animation.Mix);
        var before = on.Now;
        on.Now = act;
        act.StartsAt = at;
        on.TimeNext();
        if (before != null) End(before);
    }

    void End(Act act)
    {
        if (!act.Finish()) return;
        act.TellEnd();
        Ended?.Invoke(act);
    }

    /// <summary>Its own time: it stands still while the object sleeps and goes at the <see cref="Rate"/>.</summary>
    double Time => isAwake ? time + (ClockTime - timeTakenAt) * rate : time;

    protected override void Enabled()
    {
        timeTakenAt = ClockTime;
        isAwake = true;
        Schedule();
    }

    protected override void Disabled()
    {
        time = Time;
        isAwake = false;
        pose?.Forget();
        Schedule();
    }

    /// <summary>Nobody waits for an act of a puppet that is gone.</summary>
    protected override void Destroyed()
    {
        foreach (var track in tracks)
        {
            track.Now?.Finish();
            foreach (var act in track.Waiting) act.Finish();
        }
        tracks = [];
    }

    internal bool IsPlaying => DueAt < double.PositiveInfinity;

    void Schedule()
    {
        if (isAwake) (time, timeTakenAt) = (Time, ClockTime);
        double next = double.PositiveInfinity;
        foreach (var track in tracks) next = Math.Min(next, track.NextAt);
        DueAt = isAwake && rate > 0 ? timeTakenAt + (next - time) / rate : double.PositiveInfinity;
        if (!IsPlaying || IsListed) return;
        IsListed = true;
        Cast.Add(this);
    }

    /// <summary>Tells everything that is due.</summary>
    internal void GoOn(double runTime)
    {
        double now = time + (runTime - timeTakenAt) * rate;
        for (int i = 0; i < tracks.Length; i++)
            while (!Object.IsGone && i < tracks.Length && tracks[i].NextAt <= now) GoOn(tracks[i]);  // who hears of a mark may destroy it
        Schedule();
    }

    void GoOn(ActTrack on)
    {
        if (on.Waiting.Count > 0 && on.Waiting[0].StartsAt <= on.NextOfNow)
        {
            var next = on.TakeNext();
            Start(on, next, next.StartsAt);
            return;
        }
        var act = on.Now!;
        if (act.NextMark < act.Animation.Marks.Length) Tell(act, act.Animation.Marks[act.NextMark++]);
        else Complete(on, act);
    }

    void Tell(Act act, PuppetMark mark)
    {
        // One that was destroyed earlier in this frame falls asleep only at its end.
        if (Object.IsGone) return;
        switch (mark.Kind)
        {
            case MarkKind.Sound: Run.Get<Sounds>().Play(mark.Name); break;
            case MarkKind.Burst: Object.Throw(mark.Name, PlaceOf(mark.Bone)); break;
            default:
                act.TellEvent(mark.Name);
                Happened?.Invoke(act, mark.Name);
                break;
        }
    }

    void Complete(ActTrack on, Act act)
    {
        double at = act.NextAt;
        act.Round++;
        act.NextMark = 0;
        Completed?.Invoke(act);
        if (on.Now != act) return;  // a listener played something else
        if (on.Waiting.Count > 0 && on.Waiting[0].Delay <= 0) Start(on, on.TakeNext(), at);
        else if (act.Loops) return;
        else if (on.Waiting.Count == 0 && act.Animation.Then.Length > 0) Start(on, NewAct(act.Animation.Then, null, act.Track, 0), at);
        else End(act);
    }
}
