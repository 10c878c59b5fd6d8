using Wemble.Desktop;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Servers for simulated games.</summary>
static class Worlds
{
    /// <summary>Gives the run a server of its own, before its first frame.</summary>
    /// <param name="world">One that other runs share, or that outlives this one; null: a new one.</param>
    /// <param name="clockIsAheadBy">The run's own clock is; that of a shared world is right.</param>
    public static World WithServer(this Run run, World? world = null, TimeSpan clockIsAheadBy = default)
    {
        if (world == null) OwnServer.Join(run);
        else run.Get<Web>().SetBuiltInServer(new InnerDoor(world, clockIsAheadBy == default ? run.Clock : new RightClock(run.Clock, clockIsAheadBy)));
        run.Set(new Joined(world ?? run.Get<OwnServer>().World));
        return run.World();
    }

    public static World World(this Run run) => run.Get<Joined>().World;

    sealed record Joined(World World);

    sealed class RightClock(Clock wrong, TimeSpan aheadBy) : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => wrong.LocalTimeZone;
        public override long TimestampFrequency => wrong.TimestampFrequency;
        public override DateTimeOffset GetUtcNow() => wrong.GetUtcNow() - aheadBy;
        public override long GetTimestamp() => wrong.GetTimestamp();
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => wrong.CreateTimer(callback, state, dueTime, period);
    }
}
