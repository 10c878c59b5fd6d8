namespace Wemble.Host;

/// <summary>
/// The run's time. It is also a <see cref="TimeProvider"/>: async methods pass it to Task.Delay and to timeouts, so that these follow
/// simulated time too.
/// </summary>
public sealed class Clock(DateTimeOffset startsAt, TimeZoneInfo zone) : TimeProvider
{
    /// <summary>The usual time between two physics steps.</summary>
    public const double PhysicsSeconds = 0.02;

    const double Tolerance = 1e-9;

    readonly List<Timer> timers = [];
    TimeSpan shifted;

    /// <summary>The time for which no physics step was played yet.</summary>
    double timeSincePhysicsStep;

    /// <summary>Game time: seconds since the start, which pass faster or slower with <see cref="Scale"/>.</summary>
    public double Time { get; private set; }

    /// <summary>How much game time has passed since the last frame.</summary>
    public double Delta { get; private set; }

    /// <summary>Real seconds since the start, without <see cref="Scale"/>.</summary>
    public double Real { get; private set; }
    public double RealDelta { get; private set; }
    public double Scale { get; set; } = 1;

    /// <summary>The time between two physics steps. Only the developers' previewer changes it.</summary>
    public double StepSeconds { get; set; } = PhysicsSeconds;
    public long Frame { get; private set; }

    public DateTimeOffset Utc => startsAt + shifted + TimeSpan.FromSeconds(Real);
    public DateTimeOffset Now => TimeZoneInfo.ConvertTime(Utc, zone);

    /// <summary>
    /// Changes the date and time without letting seconds pass. Tests use it to go to another day. The window uses it when the machine has
    /// slept or its clock was set.
    /// </summary>
    public void Shift(TimeSpan offset) => shifted += offset;

    internal void Advance(double seconds)
    {
        Frame++;
        RealDelta = seconds;
        Real += seconds;
        Delta = seconds * Scale;
        Time += Delta;
        timeSincePhysicsStep += Delta;
    }

    /// <returns>True if a physics step is due. The clock then counts the step as played.</returns>
    internal bool TakePhysicsStep()
    {
        if (timeSincePhysicsStep < StepSeconds - Tolerance) return false;
        timeSincePhysicsStep -= StepSeconds;
        return true;
    }

    internal void FireTimers()
    {
        for (int i = timers.Count - 1; i >= 0; i--)
        {
            if (i >= timers.Count) continue;  // a timer has removed others
            if (timers[i].Due <= Real + Tolerance) timers[i].Fire();
        }
    }

    public override DateTimeOffset GetUtcNow() => Utc;
    public override TimeZoneInfo LocalTimeZone => zone;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => (long)(Real * TimeSpan.TicksPerSecond);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    sealed class Timer(Clock clock, TimerCallback callback, object? state) : ITimer
    {
        TimeSpan period;
        public double Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock.timers)
            {
                clock.timers.Remove(this);  // added again below, unless the timer is switched off
                this.period = period;
                if (dueTime == Timeout.InfiniteTimeSpan) return true;
                Due = clock.Real + dueTime.TotalSeconds;
                clock.timers.Add(this);
                return true;
            }
        }

        public void Fire()
        {
            if (period > TimeSpan.Zero) Due += period.TotalSeconds;
            else Dispose();
            callback(state);
        }

        public void Dispose()
        {
            lock (clock.timers) clock.timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
