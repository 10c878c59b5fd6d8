namespace Wemble.Host;

/// <summary>
/// The run's time. Passed on as a <see cref="TimeProvider"/>, so that delays and time-outs of awaited work follow it.
/// </summary>
public sealed class Clock(DateTimeOffset startsAt, TimeZoneInfo zone) : TimeProvider
{
    public const double PhysicsSeconds = 0.02;
    const double Tiny = 1e-9;

    readonly List<Timer> timers = [];
    TimeSpan shifted;
    double unstepped;

    /// <summary>Seconds since the start, as <see cref="Scale"/> stretches them.</summary>
    public double Time { get; private set; }
    public double Delta { get; private set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public double Real { get; private set; }
    public double RealDelta { get; private set; }
    public double Scale { get; set; } = 1;

    /// <summary>Between physics steps. Only the developers' previewer sets another than <see cref="PhysicsSeconds"/>.</summary>
    public double StepSeconds { get; set; } = PhysicsSeconds;
    public long Frame { get; private set; }

    public DateTimeOffset Utc => startsAt + shifted + TimeSpan.FromSeconds(Real);
    public DateTimeOffset Now => TimeZoneInfo.ConvertTime(Utc, zone);

    /// <summary>The calendar jumps; running seconds do not. "Tomorrow" for tests, a clock set by the player.</summary>
    public void Shift(TimeSpan by) => shifted += by;

    internal void Advance(double seconds)
    {
        Frame++;
        RealDelta = seconds;
        Real += seconds;
        Delta = seconds * Scale;
        Time += Delta;
        unstepped += Delta;
    }

    internal bool TakePhysicsStep()
    {
        if (unstepped < StepSeconds - Tiny) return false;
        unstepped -= StepSeconds;
        return true;
    }

    internal void FireTimers()
    {
        for (int i = timers.Count - 1; i >= 0; i--)
            if (i < timers.Count && timers[i].Due <= Real + Tiny)
                timers[i].Fire();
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
                clock.timers.Remove(this);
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
