using Wemble.Desktop;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Connects simulated games to a local server, which the code calls a world.</summary>
static class Worlds
{
    /// <summary>Connects the run to a server. Call this before its first frame, or its first requests fail.</summary>
    /// <param name="world">A server that several runs share, or that is used again after this run. Null: the run gets a new one.</param>
    public static World WithServer(this Run run, World? world = null)
    {
        if (world != null) return run.WithServer(world, clockIsAheadBy: default);
        BuiltInServer.StartFor(run);
        var newWorld = run.Get<BuiltInServer>().World;
        run.Set(new ConnectedServer(newWorld));
        return newWorld;
    }

    /// <summary>Connects the run to this server. The server has the right time, even if the player's clock is wrong.</summary>
    /// <param name="clockIsAheadBy">How much the player's clock is ahead of the right time.</param>
    public static World WithServer(this Run run, World world, TimeSpan clockIsAheadBy)
    {
        TimeProvider serverClock = clockIsAheadBy == default ? run.Clock : new CorrectedClock(run.Clock, clockIsAheadBy);
        run.Get<Web>().SetBuiltInServer(new InProcessHandler(world, serverClock));
        run.Set(new ConnectedServer(world));
        return world;
    }

    /// <summary>The server to which the run is connected.</summary>
    public static World World(this Run run) => run.Get<ConnectedServer>().World;

    sealed record ConnectedServer(World World);

    /// <summary>Shows the right time although the player's clock is ahead.</summary>
    sealed class CorrectedClock(Clock playerClock, TimeSpan aheadBy) : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => playerClock.LocalTimeZone;
        public override long TimestampFrequency => playerClock.TimestampFrequency;
        public override DateTimeOffset GetUtcNow() => playerClock.GetUtcNow() - aheadBy;
        public override long GetTimestamp() => playerClock.GetTimestamp();
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            playerClock.CreateTimer(callback, state, dueTime, period);
    }
}
