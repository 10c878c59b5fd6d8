using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Changes a value gradually, for example the position of an object. The value at which it begins is read when the movement begins, not
/// when the tween is made. The tween goes on while its object is inactive. If the object is destroyed, it ends without calling anything.
/// </summary>
public abstract class Tween
{
    /// <summary>Makes up for the rounding errors of times that were added up.</summary>
    protected const double Tolerance = 1e-9;

    double delay, played;  // seconds; "played" includes the delay
    Ease ease;
    double overshoot = 1.70158;
    int loops = 1;
    bool yoyo, began;
    Action? onStart, onEnd;
    internal SceneObject? Owner;
    internal double Length;
    protected bool IsRelative, IsBackwards;

    public bool IsOver { get; private set; }
    internal object? Id { get; private set; }
    internal bool IsReal { get; private set; }

    public Tween After(double seconds) { delay = seconds; return this; }
    public Tween With(Ease how, double overshoot = 1.70158) { ease = how; this.overshoot = overshoot; return this; }

    /// <summary>Makes the target relative to the value at the beginning. Has no effect after <see cref="Backwards"/>.</summary>
    public Tween By() { if (!IsBackwards) IsRelative = true; return this; }

    /// <summary>
    /// Moves from the given value to the present one, instead of the other way round. The given value is set at once, and stays during the
    /// delay.
    /// </summary>
    public Tween Backwards()
    {
        if (IsBackwards) return this;
        IsBackwards = true;
        ReadStartValue();
        Apply(0);
        return this;
    }

    /// <param name="times">-1: repeat for ever.</param>
    /// <param name="yoyo">Whether every second round goes backwards.</param>
    public Tween Loop(int times, bool yoyo = false) { loops = times; this.yoyo = yoyo; return this; }
    public Tween Named(object id) { Id = id; return this; }

    /// <summary>Uses real time instead of game time.</summary>
    public Tween Unscaled() { IsReal = true; return this; }

    /// <summary>Called when the movement begins, the next time that tweens are moved. That can be later in the same frame.</summary>
    public Tween OnStart(Action a) { onStart += a; return this; }
    public Tween OnEnd(Action a) { onEnd += a; return this; }

    /// <summary>Ends the tween. Callbacks that are still to come aren't called.</summary>
    /// <param name="complete">Whether the value jumps to where the tween would have ended.</param>
    public void Kill(bool complete = false)
    {
        if (IsOver) return;
        End();
        if (complete) JumpToEnd();
    }

    internal double FullLength => delay + Length * Math.Max(1, loops);

    internal virtual void JumpToEnd()
    {
        if (!began && !IsBackwards) ReadStartValue();
        began = true;
        Apply(yoyo && loops % 2 == 0 ? 0 : 1);  // if the last round goes backwards, the tween ends where it began
    }

    /// <summary>Lets time pass.</summary>
    internal void Move(double seconds)
    {
        if (IsOver) return;
        played += seconds;
        if (played < delay - Tolerance) return;
        if (!began)
        {
            began = true;
            if (!IsBackwards) ReadStartValue();  // for a backwards tween, Backwards() has already read the value
            onStart?.Invoke();
            if (IsOver) return;
        }
        double time = played - delay;
        bool isEndless = loops < 0;
        bool ends = !isEndless && time >= Length * loops - Tolerance;
        var (round, progress) = ends ? (loops - 1, 1) : RoundAt(time);  // rounds count from 0
        bool isReturnRound = yoyo && round % 2 == 1;
        if (isReturnRound) progress = 1 - progress;
        SetProgress(progress, time);
        if (IsOver || !ends) return;  // SetProgress calls game code, which can end the tween
        End();
        onEnd?.Invoke();
    }

    /// <summary>Returns which round is played at this time, and how much of it has passed, from 0 to 1.</summary>
    (int Round, double Progress) RoundAt(double time)
    {
        if (Length > 0)
        {
            int round = (int)(time / Length);
            return (round, time / Length - round);
        }
        return (0, 1);  // a round of 0 seconds is over at once
    }

    /// <summary>
    /// Moves the tween to this point of its current round. The Flash eases end where they began. All others end exactly at the target.
    /// </summary>
    /// <param name="progress">From 0 to 1.</param>
    /// <param name="seconds">How long the tween has been playing. Only sequences need it.</param>
    protected virtual void SetProgress(double progress, double seconds)
    {
        if (progress <= 0) Apply(0);
        else if (progress >= 1 && ease < Ease.Flash) Apply(1);
        else Apply(ease.Apply(progress, overshoot));
    }

    protected abstract void ReadStartValue();

    /// <summary>Sets the value at this part of the way: 0 is the beginning, 1 the end.</summary>
    protected abstract void Apply(double part);

    internal void End()
    {
        if (IsOver) return;
        IsOver = true;
        if (Owner != null) Owner.RunningTweens--;
    }
}

/// <summary>Changes a value from what "read" returns at the beginning to the target. "mix" calculates the values in between.</summary>
sealed class Tween<T>(Func<T> read, Action<T> write, T target, Func<T, T, double, T> mix, Func<T, T, T> add) : Tween
{
    T from = default!, to = default!;

    protected override void ReadStartValue()
    {
        from = read();
        to = IsRelative ? add(from, target) : target;
        if (IsBackwards) (from, to) = (target, from);
    }

    protected override void Apply(double part) => write(part == 1 ? to : mix(from, to, part));
}

/// <summary>A movement that is calculated from its progress (0 to 1) by a function, such as a jump.</summary>
/// <param name="capture">Called when the movement begins, to store the value from which it starts.</param>
/// <param name="apply">Called in each frame with the progress.</param>
sealed class FormulaTween(Action capture, Action<double> apply) : Tween
{
    protected override void ReadStartValue() => capture();
    protected override void Apply(double part) => apply(part);
}

/// <summary>Several tweens and actions, each at its own time. A sequence can't be repeated with <see cref="Tween.Loop"/>.</summary>
public sealed class Sequence : Tween
{
    readonly List<(double At, Tween? Tween, Action? Action)> entries = [];
    readonly HashSet<int> calledActions = [];

    /// <summary>How many seconds had been played after the last frame.</summary>
    double secondsAtLastFrame;

    public Sequence Then(Tween tween) => At(Length, tween);
    public Sequence Then(Action action) => At(Length, action);
    public Sequence Pause(double seconds) { Length += seconds; return this; }

    public Sequence At(double time, Tween tween)
    {
        tween.Owner?.Run.Tweens.Release(tween);
        entries.Add((time, tween, null));
        Length = Math.Max(Length, time + tween.FullLength);
        return this;
    }

    public Sequence At(double time, Action action)
    {
        entries.Add((time, null, action));
        Length = Math.Max(Length, time);
        return this;
    }

    protected override void ReadStartValue() { }
    protected override void Apply(double part) { }

    /// <summary>Calls the actions that are due, and moves the tweens that have started.</summary>
    /// <param name="seconds">How long the sequence has been playing.</param>
    protected override void SetProgress(double progress, double seconds)
    {
        for (int i = 0; i < entries.Count && !IsOver; i++)
        {
            var (startTime, tween, action) = entries[i];
            if (startTime > seconds + Tolerance) continue;
            if (action != null)
            {
                bool isFirstCall = calledActions.Add(i);
                if (isFirstCall) action();
                continue;
            }
            double movesFrom = Math.Max(startTime, secondsAtLastFrame);  // a tween can start between two frames
            tween!.Move(seconds - movesFrom);
        }
        secondsAtLastFrame = seconds;
    }

    internal override void JumpToEnd()
    {
        foreach (var (_, tween, _) in entries) tween?.Kill(complete: true);
    }
}

/// <summary>All running tweens of the run, except those in a <see cref="Sequence"/>, which moves them itself.</summary>
sealed class Tweens(Run run)
{
    readonly List<Tween> runningTweens = [];

    /// <summary>Starts a tween. From then on it is moved in each frame.</summary>
    public T Add<T>(T tween, SceneObject owner, double length) where T : Tween
    {
        tween.Length = length;
        if (owner.IsGone)
        {
            tween.End();
            return tween;
        }
        tween.Owner = owner;
        owner.RunningTweens++;
        runningTweens.Add(tween);
        return tween;
    }

    /// <summary>Stops moving a tween. Called when it is added to a sequence, which moves it from then on.</summary>
    public void Release(Tween tween)
    {
        runningTweens.Remove(tween);
        tween.Owner!.RunningTweens--;
        tween.Owner = null;
    }

    public void Move(double seconds, double realSeconds)
    {
        int count = runningTweens.Count;  // tweens that are started meanwhile move from the next frame on
        for (int i = 0; i < count && i < runningTweens.Count; i++)  // callbacks can make the list shorter
        {
            var tween = runningTweens[i];
            try { tween.Move(tween.IsReal ? realSeconds : seconds); }
            catch (Exception e)
            {
                tween.End();
                run.Report(e, $"a motion of '{tween.Owner?.Name}'");
            }
        }
        runningTweens.RemoveAll(static t => t.IsOver);
    }

    public void StopAll(SceneObject owner, object? id = null, bool complete = false)
    {
        for (int i = 0; i < runningTweens.Count; i++)
        {
            var tween = runningTweens[i];
            bool isMeant = tween.Owner == owner && (id == null || Equals(tween.Id, id));
            if (isMeant) tween.Kill(complete);
        }
    }
}

/// <summary>
/// Methods that move and change objects. Those that start a movement return its <see cref="Tween"/>. The time is in seconds.
/// </summary>
public static class Motion
{
    static T Start<T>(SceneObject o, T tween, double seconds) where T : Tween => o.Run.Tweens.Add(tween, o, seconds);

    public static Tween MoveTo(this SceneObject o, Vector3 target, double seconds) =>
        o.Animate(() => o.Position, v => o.Position = v, target, seconds);
    public static Tween MoveBy(this SceneObject o, Vector3 offset, double seconds) => MoveTo(o, offset, seconds).By();
    public static Tween MoveToWorld(this SceneObject o, Vector3 target, double seconds) =>
        o.Animate(() => o.WorldPosition, v => o.WorldPosition = v, target, seconds);
    public static Tween ScaleTo(this SceneObject o, Vector3 size, double seconds) =>
        o.Animate(() => o.Scale, v => o.Scale = v, size, seconds);
    public static Tween ScaleTo(this SceneObject o, float size, double seconds) => o.ScaleTo(new Vector3(size, size, 1), seconds);

    /// <summary>Turns to an angle in degrees. With 720 the object turns twice.</summary>
    public static Tween TurnTo(this SceneObject o, float angle, double seconds) =>
        o.Animate(() => o.Angle, v => o.Angle = (float)v, angle, seconds);

    public static Tween Animate(this SceneObject o, double from, double to, double seconds, Action<double> write) =>
        o.Animate(() => from, write, to, seconds);

    public static Tween Animate(this SceneObject o, Func<double> read, Action<double> write, double target, double seconds) =>
        Start(o, new Tween<double>(read, write, target, static (a, b, t) => a + (b - a) * t, static (a, b) => a + b), seconds);

    public static Tween Animate(this SceneObject o, Func<Vector2> read, Action<Vector2> write, Vector2 target, double seconds) =>
        Start(o, new Tween<Vector2>(read, write, target, static (a, b, t) => a + (b - a) * (float)t, static (a, b) => a + b), seconds);

    static Tween Animate(this SceneObject o, Func<Vector3> read, Action<Vector3> write, Vector3 target, double seconds) =>
        Start(o, new Tween<Vector3>(read, write, target, static (a, b, t) => a + (b - a) * (float)t, static (a, b) => a + b), seconds);

    /// <summary>Moves the object in one or more hops.</summary>
    public static Tween Jump(this SceneObject o, Vector3 target, float height, int times, double seconds)
    {
        Vector3 from = default;
        return Start(o, new FormulaTween(capture: () => from = o.Position, apply: t =>
        {
            float hop = (float)(t * times % 1);  // each hop is a parabola, which reaches the height in its middle
            float currentHeight = 4 * height * hop * (1 - hop);
            o.Position = Vector3.Lerp(from, target, (float)t) + new Vector3(0, currentHeight, 0);
        }), seconds).With(Ease.Linear);
    }

    /// <summary>Makes the object larger and smaller in turn, less and less, until it has its own size again.</summary>
    public static Tween Punch(this SceneObject o, Vector3 by, double seconds, int swings = 5)
    {
        Vector3 rest = default;
        return Start(o, new FormulaTween(capture: () => rest = o.Scale, apply: t =>
        {
            float swing = (float)(Math.Sin(t * Math.PI * swings) * (1 - t) * (1 - t));
            o.Scale = rest + by * swing;
        }), seconds).With(Ease.Linear);
    }

    /// <summary>Calls an action later, unless the object is inactive or destroyed then.</summary>
    public static Tween Later(this SceneObject o, double seconds, Action action) =>
        Start(o, new FormulaTween(static () => { }, static _ => { }), seconds).OnEnd(() => { if (o.ActiveInTree) action(); });

    public static Sequence Sequence(this SceneObject o) => Start(o, new Sequence(), 0);

    public static bool IsMoving(this SceneObject o) => o.RunningTweens > 0;

    /// <param name="id">Stops only the tweens that got this id from <see cref="Tween.Named"/>. Null: stops all.</param>
    public static void StopMotion(this SceneObject o, object? id = null, bool complete = false)
    {
        if (o.RunningTweens > 0) o.Run.Tweens.StopAll(o, id, complete);
    }
}
