namespace Wemble.Host;

enum WaitKind { Frames, EndOfFrame, Step }

/// <summary>What a routine yields: when it goes on.</summary>
public readonly struct Wait
{
    internal WaitKind Kind { get; private init; }
    internal int Count { get; private init; }
    internal double Time { get; private init; }      // seconds; NaN: not a wait for time
    internal bool IsReal { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal IEnumerator<Wait>? Child { get; private init; }

    static Wait ForTime(double seconds, bool real) => new() { Time = seconds, IsReal = real, Count = 1 };

    /// <summary>The next frame.</summary>
    public static Wait Frame => Frames(1);
    public static Wait Frames(int n) => new() { Time = double.NaN, Count = n };

    /// <summary>
    /// Never inside the call, not even with 0. Waits in a row don't drift: the next one counts from when this one was due.
    /// </summary>
    public static Wait Seconds(double s) => ForTime(s, real: false);
    public static Wait RealSeconds(double s) => ForTime(s, real: true);
    public static Wait EndOfFrame => new() { Kind = WaitKind.EndOfFrame, Time = double.NaN, Count = 1 };

    /// <summary>The next physics step.</summary>
    public static Wait Step => new() { Kind = WaitKind.Step, Time = double.NaN, Count = 1 };

    /// <summary>Asked once a frame, first in the next one.</summary>
    public static Wait Until(Func<bool> condition) => new() { Time = double.NaN, Count = 1, Condition = condition };

    /// <summary>Steps of another method, as a part of this routine.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Time = double.NaN, Child = steps };
    public static Wait For(Routine routine) => Until(() => routine.IsOver);
    public static Wait For(Tween tween) => Until(() => tween.IsOver);
    public static Wait For(AnimationPlayback act) => Until(() => act.IsOver);
    public static Wait For(Task task) => Until(() => task.IsCompleted);
    public static Wait For(SceneLoad load) => Until(() => load.IsDone);
}

/// <summary>Steps that go on over many frames. Stopping runs its finally and using blocks.</summary>
public sealed class Routine
{
    readonly Run run;
    readonly Stack<IEnumerator<Wait>> steps = new();
    readonly string name;
    internal readonly SceneObject Owner;
    Wait wait;
    int framesLeft;
    long waitsSince;  // in frames
    double due;
    bool running;

    internal Routine(Run run, SceneObject owner, IEnumerator<Wait> first, string name)
    {
        this.run = run;
        this.name = name;
        Owner = owner;
        steps.Push(first);
        due = double.NegativeInfinity;
    }

    public bool IsOver { get; private set; }
    public Exception? Error { get; private set; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        Owner.RunningRoutines--;
        if (!running) CleanUp();  // one that stops itself is cleaned up when it comes back
    }

    internal WaitKind Kind => wait.Kind;

    internal void Resume()
    {
        // One that began early in this frame has had its turn: the next one comes in the next frame.
        if (IsOver || running || Kind == WaitKind.Frames && waitsSince == run.Clock.Frame || !IsDue()) return;
        GoOn();
    }

    bool IsDue()
    {
        if (wait.Condition is { } condition)
        {
            try { return condition(); }
            catch (Exception e)
            {
                Fail(e);
                return false;
            }
        }
        if (!double.IsNaN(wait.Time)) return (wait.IsReal ? run.Clock.Real : run.Clock.Time) >= due - 1e-7;
        return --framesLeft <= 0;
    }

    internal void GoOn()
    {
        running = true;
        try
        {
            while (!IsOver)
            {
                var top = steps.Peek();
                if (!top.MoveNext())
                {
                    top.Dispose();
                    steps.Pop();
                    if (steps.Count > 0) continue;
                    Stop();
                    return;
                }
                if (IsOver) break;
                if (top.Current.Child is { } child)
                {
                    steps.Push(child);
                    continue;
                }
                Await(top.Current);
                return;
            }
        }
        catch (Exception e) { Fail(e); }
        finally
        {
            running = false;
            if (IsOver) CleanUp();
        }
    }

    void Await(Wait next)
    {
        if (!double.IsNaN(next.Time))
        {
            var clock = run.Clock;
            double now = next.IsReal ? clock.Real : clock.Time, frame = next.IsReal ? clock.RealDelta : clock.Delta;
            bool followsOn = !double.IsNaN(wait.Time) && wait.IsReal == next.IsReal && due > now - frame;
            due = (followsOn ? Math.Min(due, now) : now) + next.Time;
        }
        else due = double.NegativeInfinity;
        wait = next;
        waitsSince = run.Clock.Frame;
        framesLeft = next.Count;
    }

    void Fail(Exception e)
    {
        Error = e;
        if (!IsOver) Stop();
        run.Report(e, $"a routine of {name} on '{Owner.Name}'");
    }

    void CleanUp()
    {
        while (steps.TryPop(out var step))
            try { step.Dispose(); }
            catch (Exception e) { run.Report(e, $"the end of a routine of {name} on '{Owner.Name}'"); }
    }
}

/// <summary>The run's routines, resumed in the order they began.</summary>
sealed class Routines(Run run)
{
    readonly List<Routine> items = [];

    public Routine Begin(SceneObject owner, IEnumerator<Wait> steps, string name)
    {
        var routine = new Routine(run, owner, steps, name);
        owner.RunningRoutines++;
        if (!owner.ActiveInTree)
        {
            routine.Stop();
            return routine;
        }
        items.Add(routine);
        routine.GoOn();
        return routine;
    }

    public void Resume(WaitKind kind)
    {
        int count = items.Count;  // what begins meanwhile had its first turn already
        for (int i = 0; i < count; i++)
            if (!items[i].IsOver && items[i].Kind == kind) items[i].Resume();
        if (kind == WaitKind.EndOfFrame) items.RemoveAll(static r => r.IsOver);
    }

    public void StopAll(SceneObject owner)
    {
        for (int i = 0; i < items.Count; i++)
            if (items[i].Owner == owner) items[i].Stop();
    }
}
