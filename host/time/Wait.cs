namespace Wemble.Host;

/// <summary>The moments of a frame at which waiting routines can go on.</summary>
enum ResumeMoment { Frame, EndOfFrame, PhysicsStep }

/// <summary>Tells when a routine goes on. Routines return it with <c>yield return</c>.</summary>
public readonly struct Wait
{
    internal ResumeMoment Moment { get; private init; }
    internal int FrameCount { get; private init; }
    internal double Time { get; private init; }  // seconds; NaN: not a wait for time
    internal bool IsForTime => !double.IsNaN(Time);
    internal bool IsReal { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal IEnumerator<Wait>? Child { get; private init; }

    static Wait ForTime(double seconds, bool real) => new() { Time = seconds, IsReal = real, FrameCount = 1 };

    /// <summary>Waits for the next frame.</summary>
    public static Wait Frame => Frames(1);
    public static Wait Frames(int n) => new() { Time = double.NaN, FrameCount = n };

    /// <summary>
    /// Waits this long, and at least until the next frame. Several waits one after the other take exactly as long as their sum: each counts
    /// from the time at which the one before was due, not from the frame in which it has ended.
    /// </summary>
    public static Wait Seconds(double s) => ForTime(s, real: false);
    public static Wait RealSeconds(double s) => ForTime(s, real: true);
    public static Wait EndOfFrame => new() { Moment = ResumeMoment.EndOfFrame, Time = double.NaN, FrameCount = 1 };
    public static Wait PhysicsStep => new() { Moment = ResumeMoment.PhysicsStep, Time = double.NaN, FrameCount = 1 };

    /// <summary>Waits until the condition is true. It is checked once in each frame, beginning with the next one.</summary>
    public static Wait Until(Func<bool> condition) => new() { Time = double.NaN, FrameCount = 1, Condition = condition };

    /// <summary>Runs the steps of another method as a part of this routine.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Time = double.NaN, Child = steps };
    public static Wait For(Routine routine) => Until(() => routine.IsOver);
    public static Wait For(Tween tween) => Until(() => tween.IsOver);
    public static Wait For(AnimationPlayback animation) => Until(() => animation.IsOver);
    public static Wait For(Task task) => Until(() => task.IsCompleted);
    public static Wait For(SceneLoad load) => Until(() => load.IsDone);
}

/// <summary>
/// A method whose steps are spread over many frames. If the routine is stopped, its finally and using blocks run, as if it had ended by
/// itself.
/// </summary>
public sealed class Routine
{
    readonly Run run;

    /// <summary>The routine, and above it the methods that it has called with <see cref="Wait.For(IEnumerator{Wait})"/>.</summary>
    readonly Stack<IEnumerator<Wait>> callStack = new();
    readonly string componentName;
    internal readonly SceneObject Owner;

    /// <summary>What the routine is waiting for, and since which frame.</summary>
    Wait currentWait;
    long waitStartFrame;
    int framesLeft;

    /// <summary>The time at which a wait for time ends.</summary>
    double due;

    /// <summary>Whether one of its steps is being executed at this moment.</summary>
    bool isExecutingStep;

    internal Routine(Run run, SceneObject owner, IEnumerator<Wait> method, string componentName)
    {
        this.run = run;
        this.componentName = componentName;
        Owner = owner;
        callStack.Push(method);
        due = double.NegativeInfinity;  // there is no earlier wait from which the first one could count
    }

    public bool IsOver { get; private set; }
    public Exception? Error { get; private set; }
    internal ResumeMoment Moment => currentWait.Moment;

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        Owner.RunningRoutines--;
        if (!isExecutingStep) CleanUp();  // if the routine has stopped itself, RunToNextWait cleans up when the step is done
    }

    internal void ResumeIfDue()
    {
        if (IsOver || isExecutingStep) return;
        bool hasBegunToWaitInThisFrame = waitStartFrame == run.Clock.Frame;
        if (hasBegunToWaitInThisFrame && Moment == ResumeMoment.Frame) return;
        framesLeft--;  // only matters if the routine waits for a number of frames
        if (IsDue()) RunToNextWait();
    }

    /// <summary>Whether the routine has waited long enough: for its condition, its time or its number of frames.</summary>
    bool IsDue()
    {
        if (currentWait.Condition is { } condition)
        {
            try { return condition(); }
            catch (Exception e)
            {
                Fail(e);
                return false;
            }
        }
        if (currentWait.IsForTime)
        {
            double now = currentWait.IsReal ? run.Clock.Real : run.Clock.Time;
            return now >= due - 1e-7;  // makes up for rounding errors
        }
        return framesLeft <= 0;
    }

    /// <summary>If the routine calls another method with <see cref="Wait.For(IEnumerator{Wait})"/>, that method runs first.</summary>
    internal void RunToNextWait()
    {
        isExecutingStep = true;
        try
        {
            while (!IsOver)
            {
                var method = callStack.Peek();
                bool hasEnded = !method.MoveNext();
                if (hasEnded)
                {
                    method.Dispose();
                    callStack.Pop();
                    if (callStack.Count > 0) continue;  // its caller goes on
                    Stop();
                    return;
                }
                if (IsOver) break;  // the routine has stopped itself
                var next = method.Current;
                if (next.Child != null)
                {
                    callStack.Push(next.Child);
                    continue;
                }
                StartWaiting(next);
                return;
            }
        }
        catch (Exception e) { Fail(e); }
        finally
        {
            isExecutingStep = false;
            if (IsOver) CleanUp();
        }
    }

    void StartWaiting(Wait next)
    {
        due = next.IsForTime ? StartOf(next) + next.Time : double.NegativeInfinity;  // other waits don't depend on the clock
        currentWait = next;
        waitStartFrame = run.Clock.Frame;
        framesLeft = next.FrameCount;
    }

    /// <summary>
    /// Returns the time from which the next wait counts. Usually this is now. But if the last wait was due a little earlier, between two
    /// frames, the next one counts from then. Otherwise several short waits would take too long.
    /// </summary>
    double StartOf(Wait next)
    {
        var clock = run.Clock;
        double now = next.IsReal ? clock.Real : clock.Time;
        var lastWait = currentWait;
        if (!lastWait.IsForTime || lastWait.IsReal != next.IsReal) return now;  // it didn't count time by the same clock

        double previousFrame = now - (next.IsReal ? clock.RealDelta : clock.Delta);
        bool wasDueBetweenFrames = previousFrame < due && due < now;
        return wasDueBetweenFrames ? due : now;
    }

    void Fail(Exception e)
    {
        Error = e;
        if (!IsOver) Stop();
        run.Report(e, $"a routine of {componentName} on '{Owner.Name}'");
    }

    /// <summary>Runs the finally and using blocks of the methods that haven't ended.</summary>
    void CleanUp()
    {
        while (callStack.TryPop(out var method))
            try { method.Dispose(); }
            catch (Exception e) { run.Report(e, $"the end of a routine of {componentName} on '{Owner.Name}'"); }
    }
}

/// <summary>All routines of the run. They are resumed in the order in which they were started.</summary>
sealed class Routines(Run run)
{
    readonly List<Routine> items = [];

    /// <param name="componentName">The class of the component that begins the routine, for error reports.</param>
    public Routine Begin(SceneObject owner, IEnumerator<Wait> steps, string componentName)
    {
        var routine = new Routine(run, owner, steps, componentName);
        owner.RunningRoutines++;  // Stop counts it down again
        if (!owner.ActiveInTree)  // inactive objects run no routines
        {
            routine.Stop();
            return routine;
        }
        items.Add(routine);
        routine.RunToNextWait();
        return routine;
    }

    public void Resume(ResumeMoment moment)
    {
        int count = items.Count;  // routines that are started meanwhile have already run once
        for (int i = 0; i < count; i++)
            if (!items[i].IsOver && items[i].Moment == moment) items[i].ResumeIfDue();
        if (moment == ResumeMoment.EndOfFrame) items.RemoveAll(static r => r.IsOver);
    }

    public void StopAll(SceneObject owner)
    {
        for (int i = 0; i < items.Count; i++)
            if (items[i].Owner == owner) items[i].Stop();
    }
}
