namespace Wemble.Host;

/// <summary>
/// A figure of moving parts. Lengths and events are the same with and without a window; while its object sleeps, its time
/// stands still.
/// </summary>
public sealed partial class Puppet : Drawable
{
    string name, skin = "";
    PuppetData? data;
    bool isDataKnown;
    PuppetTrack[] tracks = [];
    double rate = 1, time, timeTakenAt;
    bool isAwake;
    internal double NextEventTime = double.PositiveInfinity;  // on the run's clock
    internal bool IsInPlayingList;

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
    public event Action<AnimationPlayback>? Completed, Ended;
    public event Action<AnimationPlayback, string>? EventReached;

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

    PuppetLibrary Cast => Run.Get<PuppetLibrary>();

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
        if (Data != null) Cast.NoteOnce($"Puppet '{name}' has no animation '{animation}'; it has {string.Join(", ", Animations)}.");
        return PuppetAnimation.Missing(animation);
    }

    /// <summary>Replaces what the track plays and what waits there.</summary>
    /// <param name="loop">Null: as the puppet's file says.</param>
    /// <param name="track">Higher tracks lie over lower ones.</param>
    public AnimationPlayback Play(string animation, bool? loop = null, int track = 0)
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
    public AnimationPlayback Queue(string animation, double delay = 0, bool? loop = null, int track = 0)
    {
        var act = NewAct(animation, loop, track, delay);
        var on = TrackAt(track);
        bool isFree = on.Current is null or { IsOver: true } && on.Waiting.Count == 0;
        if (isFree && delay <= 0) Start(on, act, Time);
        else if (isFree) on.Add(act, before: Time);
        else on.Add(act, before: on.Waiting.Count == 0 ? on.Current!.StartTime : double.NaN);
        Schedule();
        return act;
    }

    /// <summary>Back to rest.</summary>
    /// <param name="track">Null: all of them.</param>
    /// <param name="mix">Seconds of the way back.</param>
    public void Clear(int? track = null, double mix = 0)
    {
        if (mix > 0) pose?.BeginCrossFade(Time, mix);
        else pose?.ForgetLastPose();
        for (int i = 0; i < tracks.Length; i++)
        {
            if (track != null && track != i) continue;
            var on = tracks[i];
            on.Waiting.Clear();
            var before = on.Current;
            on.Current = null;
            if (before != null) End(before);
        }
        Schedule();
    }

    /// <summary>What a track plays; null when it rests.</summary>
    public AnimationPlayback? CurrentOn(int track = 0) => track < tracks.Length && tracks[track].Current is { IsOver: false } act ? act : null;

    AnimationPlayback NewAct(string animation, bool? loop, int track, double delay)
    {
        var found = Find(animation);
        return new(animation, found, loop ?? found.Loops, track, delay);
    }

    PuppetTrack TrackAt(int number)
    {
        while (tracks.Length <= number) tracks = [.. tracks, new()];
        return tracks[number];
    }

    void Start(PuppetTrack on, AnimationPlayback act, double at)
    {
        pose?.BeginCrossFade(at, act.Animation.CrossFade);
        var before = on.Current;
        on.Current = act;
        act.StartTime = at;
        on.ScheduleNext();
        if (before != null) End(before);
    }

    void End(AnimationPlayback act)
    {
        if (!act.TryFinish()) return;
        act.RaiseEnd();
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
        pose?.ForgetLastPose();
        Schedule();
    }

    /// <summary>Nobody waits for an act of a puppet that is gone.</summary>
    protected override void Destroyed()
    {
        foreach (var track in tracks)
        {
            track.Current?.TryFinish();
            foreach (var act in track.Waiting) act.TryFinish();
        }
        tracks = [];
    }

    internal bool IsPlaying => NextEventTime < double.PositiveInfinity;

    void Schedule()
    {
        if (isAwake) (time, timeTakenAt) = (Time, ClockTime);
        double next = double.PositiveInfinity;
        foreach (var track in tracks) next = Math.Min(next, track.NextTime);
        NextEventTime = isAwake && rate > 0 ? timeTakenAt + (next - time) / rate : double.PositiveInfinity;
        if (!IsPlaying || IsInPlayingList) return;
        IsInPlayingList = true;
        Cast.Add(this);
    }

    /// <summary>Tells everything that is due.</summary>
    internal void RaiseDueEvents(double runTime)
    {
        double now = time + (runTime - timeTakenAt) * rate;
        for (int i = 0; i < tracks.Length; i++)
            while (!Object.IsGone && i < tracks.Length && tracks[i].NextTime <= now) RaiseDueEvents(tracks[i]);  // who hears of a mark may destroy it
        Schedule();
    }

    void RaiseDueEvents(PuppetTrack on)
    {
        if (on.Waiting.Count > 0 && on.Waiting[0].StartTime <= on.NextTimeOfCurrent)
        {
            var next = on.TakeNext();
            Start(on, next, next.StartTime);
            return;
        }
        var act = on.Current!;
        if (act.NextMark < act.Animation.Marks.Length) Tell(act, act.Animation.Marks[act.NextMark++]);
        else Complete(on, act);
    }

    void Tell(AnimationPlayback act, PuppetMark mark)
    {
        // One that was destroyed earlier in this frame falls asleep only at its end.
        if (Object.IsGone) return;
        switch (mark.Kind)
        {
            case MarkKind.Sound: Run.Get<Sounds>().Play(mark.Name); break;
            case MarkKind.Burst: Object.Throw(mark.Name, PlaceOf(mark.Bone)); break;
            default:
                act.RaiseEvent(mark.Name);
                EventReached?.Invoke(act, mark.Name);
                break;
        }
    }

    void Complete(PuppetTrack on, AnimationPlayback act)
    {
        double at = act.NextTime;
        act.Round++;
        act.NextMark = 0;
        Completed?.Invoke(act);
        if (on.Current != act) return;  // a listener played something else
        if (on.Waiting.Count > 0 && on.Waiting[0].Delay <= 0) Start(on, on.TakeNext(), at);
        else if (act.Loops) return;
        else if (on.Waiting.Count == 0 && act.Animation.NextAnimation.Length > 0) Start(on, NewAct(act.Animation.NextAnimation, null, act.Track, 0), at);
        else End(act);
    }
}
