namespace Wemble.Host;

/// <summary>
/// Plays the animations of a figure with moving parts: several at the same time if each has its own track. Their lengths and events are the
/// same with and without a window. While the puppet's object is inactive, its animations stand still. A step is anything that is due at a
/// certain time: an animation starts, ends, or reaches a <see cref="PuppetMark"/>.
/// </summary>
public sealed partial class Puppet : Drawable
{
    string name, skin = "";
    PuppetData? data;
    bool isDataRead;
    PuppetTrack[] tracks = [];
    bool isObjectActive;

    // The puppet's own time was ownTimeAtUpdate when the run's clock showed clockTimeAtUpdate. Since then it has gone on at the rate.
    double rate = 1, ownTimeAtUpdate, clockTimeAtUpdate;

    /// <summary>When the next step of any track is due, in the run's time. Infinity if the puppet isn't playing.</summary>
    internal double NextStepTime = double.PositiveInfinity;

    /// <summary>Whether the <see cref="PuppetLibrary"/> checks this puppet in every frame.</summary>
    internal bool IsInPlayingList;

    public Puppet(string name) => this.name = name;

    /// <summary>The name of the figure. Setting another one ends all animations.</summary>
    public string Name
    {
        get => name;
        set
        {
            if (name == value) return;
            Clear();
            name = value;
            isDataRead = false;
            pose = null;
            pictures = null;
        }
    }

    /// <summary>Other pictures or colours for the same movements. Empty for the normal look.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            pictures = null;
        }
    }

    /// <summary>Raised when an animation has played to its end, also at the end of each round of a loop.</summary>
    public event Action<AnimationPlayback>? Completed;

    /// <summary>Raised when a playback is over: its animation has ended, or was replaced or cleared.</summary>
    public event Action<AnimationPlayback>? Ended;

    /// <summary>Raised with the name of each event in an animation.</summary>
    public event Action<AnimationPlayback, string>? EventReached;

    /// <summary>The names of all animations.</summary>
    public IReadOnlyList<string> Animations => Data?.AnimationNames ?? [];

    /// <summary>The length of an animation in seconds.</summary>
    public double Length(string animation) => Find(animation).Length;

    /// <summary>How fast the animations are played. 1 is normal speed.</summary>
    public double Rate
    {
        get => rate;
        set
        {
            UpdateOwnTime();  // until now, the time has passed at the old rate
            rate = value;
            ScheduleNextStep();
        }
    }

    /// <summary>Whether the puppet moves on while the game is paused.</summary>
    public bool FollowsRealTime { get; init; }

    double ClockTime => FollowsRealTime ? Clock.Real : Clock.Time;

    /// <summary>
    /// The puppet's own time. It stands still while the object is inactive, and otherwise passes at the <see cref="Rate"/>.
    /// </summary>
    double Time => isObjectActive ? ownTimeAtUpdate + (ClockTime - clockTimeAtUpdate) * rate : ownTimeAtUpdate;

    /// <summary>Brings the puppet's own time up to the present moment.</summary>
    void UpdateOwnTime()
    {
        if (!isObjectActive) return;
        ownTimeAtUpdate = Time;
        clockTimeAtUpdate = ClockTime;
    }

    PuppetLibrary Library => Run.Get<PuppetLibrary>();

    /// <summary>Null if there is no figure with this name.</summary>
    PuppetData? Data
    {
        get
        {
            if (isDataRead) return data;
            isDataRead = true;
            data = Library.Of(name);
            return data;
        }
    }

    /// <summary>Returns an animation. If it doesn't exist, logs that and returns a short one without movements.</summary>
    PuppetAnimation Find(string animation)
    {
        var found = Data?.Animation(animation);
        if (found != null) return found;
        if (Data != null) Library.NoteOnce($"Puppet '{name}' has no animation '{animation}'; it has {string.Join(", ", Animations)}.");
        return PuppetAnimation.Missing(animation);
    }

    /// <summary>Plays an animation at once. It replaces everything that is playing or waiting on the same track.</summary>
    /// <param name="loop">Whether it is repeated. Null if the animation itself decides.</param>
    /// <param name="track">Several tracks play at the same time. The movements of higher ones replace those of lower ones.</param>
    public AnimationPlayback Play(string animation, bool? loop = null, int track = 0)
    {
        var playback = NewPlayback(animation, loop, track, delay: 0);
        var puppetTrack = TrackAt(track);
        puppetTrack.Waiting.Clear();
        Start(puppetTrack, playback, Time);
        ScheduleNextStep();
        return playback;
    }

    /// <summary>Plays an animation when those before it on the track have ended. A loop ends after its current round.</summary>
    public AnimationPlayback Queue(string animation, bool? loop = null, int track = 0)
    {
        var playback = NewPlayback(animation, loop, track, delay: 0);
        var puppetTrack = TrackAt(track);
        if (IsFree(track)) Start(puppetTrack, playback, Time);
        else puppetTrack.Waiting.Add(playback);
        ScheduleNextStep();
        return playback;
    }

    /// <summary>
    /// Plays an animation <paramref name="delay"/> seconds after the start of the previous one on the track, even if that one is still
    /// playing. If the track is free, the delay counts from now.
    /// </summary>
    public AnimationPlayback QueueWithDelay(string animation, double delay, bool? loop = null, int track = 0)
    {
        var playback = NewPlayback(animation, loop, track, delay);
        var puppetTrack = TrackAt(track);
        double? delayCountsFrom = IsFree(track) ? Time : puppetTrack.StartOfLast;
        puppetTrack.AddWithDelay(playback, delayCountsFrom);
        ScheduleNextStep();
        return playback;
    }

    /// <summary>Whether nothing is playing or waiting on the track.</summary>
    bool IsFree(int track) => CurrentAnimation(track) == null && TrackAt(track).Waiting.Count == 0;

    /// <summary>Stops the animations of a track, so that the puppet returns to its rest pose.</summary>
    /// <param name="track">Null for all tracks.</param>
    /// <param name="fadeSeconds">How long it takes to return.</param>
    public void Clear(int? track = null, double fadeSeconds = 0)
    {
        if (fadeSeconds > 0) pose?.BeginCrossFade(Time, fadeSeconds);
        else pose?.ForgetLastPose();  // the puppet returns at once, so the next animation doesn't fade from the old pose
        for (int i = 0; i < tracks.Length; i++)
        {
            if (track != null && track != i) continue;
            var cleared = tracks[i];
            cleared.Waiting.Clear();
            var stopped = cleared.Current;
            cleared.Current = null;
            if (stopped != null) End(stopped);
        }
        ScheduleNextStep();
    }

    /// <summary>Returns the animation that a track is playing, or null if there is none.</summary>
    public AnimationPlayback? CurrentAnimation(int track = 0)
    {
        if (track >= tracks.Length) return null;
        var current = tracks[track].Current;
        return current == null || current.IsOver ? null : current;
    }

    AnimationPlayback NewPlayback(string name, bool? loop, int track, double delay)
    {
        var animation = Find(name);
        return new(name, animation, loop ?? animation.Loops, track, delay);
    }

    PuppetTrack TrackAt(int number)
    {
        while (tracks.Length <= number) tracks = [.. tracks, new()];
        return tracks[number];
    }

    /// <summary>Starts an animation in place of the current one.</summary>
    /// <param name="time">The time of the start, in the puppet's own time. It may have passed already.</param>
    void Start(PuppetTrack track, AnimationPlayback playback, double time)
    {
        pose?.BeginCrossFade(time, playback.Animation.CrossFade);
        var replaced = track.Current;
        track.Current = playback;
        playback.StartTime = time;
        track.SetStartOfNext();
        if (replaced != null) End(replaced);  // comes last, because its listeners may play something else
    }

    void End(AnimationPlayback playback)
    {
        if (!playback.TryFinish()) return;
        playback.RaiseEnd();
        Ended?.Invoke(playback);
    }

    protected override void Enabled()
    {
        clockTimeAtUpdate = ClockTime;
        isObjectActive = true;
        ScheduleNextStep();
    }

    protected override void Disabled()
    {
        ownTimeAtUpdate = Time;
        isObjectActive = false;
        pose?.ForgetLastPose();
        ScheduleNextStep();
    }

    /// <summary>Marks all playbacks as over, without raising their events.</summary>
    protected override void Destroyed()
    {
        foreach (var track in tracks)
        {
            track.Current?.TryFinish();
            foreach (var playback in track.Waiting) playback.TryFinish();
        }
        tracks = [];
    }

    internal bool IsPlaying => NextStepTime < double.PositiveInfinity;

    /// <summary>Finds out when the next step is due. Must be called when tracks, rate or activity have changed.</summary>
    void ScheduleNextStep()
    {
        UpdateOwnTime();
        double nextInOwnTime = double.PositiveInfinity;
        foreach (var track in tracks) nextInOwnTime = Math.Min(nextInOwnTime, track.NextStepTime);
        bool timePasses = isObjectActive && rate > 0;
        double secondsOnClock = (nextInOwnTime - ownTimeAtUpdate) / rate;  // not used if the rate is 0
        NextStepTime = timePasses ? clockTimeAtUpdate + secondsOnClock : double.PositiveInfinity;
        if (!IsPlaying || IsInPlayingList) return;
        IsInPlayingList = true;
        Library.AddPlaying(this);  // the library calls DoDueSteps for the puppets in its list
    }

    /// <summary>Starts and ends the animations for which it is time, and raises their events.</summary>
    internal void DoDueSteps(double clockTime)
    {
        double nowInOwnTime = ownTimeAtUpdate + (clockTime - clockTimeAtUpdate) * rate;
        for (int i = 0; i < tracks.Length; i++)
        {
            while (IsStepDue(i, nowInOwnTime)) DoNextStep(tracks[i]);
        }
        ScheduleNextStep();
    }

    /// <summary>Whether a track has a step that is due. The step before can have destroyed the object or removed the puppet.</summary>
    bool IsStepDue(int track, double nowInOwnTime)
    {
        if (Object.IsGone) return false;
        if (track >= tracks.Length) return false;  // a removed puppet has no tracks any more
        return tracks[track].NextStepTime <= nowInOwnTime;
    }

    /// <summary>Starts the next animation, raises the next event, or completes the current animation: whatever comes first.</summary>
    void DoNextStep(PuppetTrack track)
    {
        if (track.Waiting.Count > 0 && track.Waiting[0].StartTime <= track.NextStepTimeOfCurrent)
        {
            var next = track.TakeNext();
            Start(track, next, next.StartTime);
            return;
        }
        var current = track.Current!;
        var marks = current.Animation.Marks;
        if (current.NextMark >= marks.Length)
        {
            Complete(track, current);
            return;
        }
        var mark = marks[current.NextMark];
        current.NextMark++;
        OnMarkReached(mark, current);
    }

    /// <summary>Called when an animation has reached a mark. Plays its sound, starts its burst, or raises its event.</summary>
    void OnMarkReached(PuppetMark mark, AnimationPlayback playback)
    {
        switch (mark.Kind)
        {
            case MarkKind.Sound: Run.Get<Sounds>().Play(mark.Name); break;
            case MarkKind.Burst: Object.StartBurst(mark.Name, PositionOf(mark.Bone)); break;
            default:
                playback.RaiseEvent(mark.Name);
                EventReached?.Invoke(playback, mark.Name);
                break;
        }
    }

    /// <summary>Called when an animation, or one round of a loop, has been played.</summary>
    void Complete(PuppetTrack track, AnimationPlayback playback)
    {
        double endTime = playback.RoundEndTime;
        playback.Round++;
        playback.NextMark = 0;
        Completed?.Invoke(playback);
        if (track.Current != playback) return;  // a listener has played something else

        // If the next animation has a delay, DoNextStep starts it later, at its StartTime.
        bool nextStartsNow = track.Waiting.Count > 0 && track.Waiting[0].Delay <= 0;
        if (nextStartsNow)
        {
            Start(track, track.TakeNext(), endTime);
            return;
        }
        if (playback.Loops) return;

        string defaultNext = playback.Animation.NextAnimation;
        if (track.Waiting.Count == 0 && defaultNext.Length > 0)
            Start(track, NewPlayback(defaultNext, loop: null, playback.Track, delay: 0), endTime);
        else End(playback);  // its last pose stays visible until another animation starts, perhaps after a delay
    }
}
