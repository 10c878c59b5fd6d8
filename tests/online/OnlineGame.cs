using Wemble.LocalServices;
using Wemble.Stage;

namespace Wemble.Tests.Online;

/// <summary>
/// The whole game without a scene, and a server. Two of them may share a world; call <see cref="Run.Enter"/> to act as the earlier one.
/// </summary>
sealed class OnlineGame : InsideRun
{
    public OnlineGame(Action<OnlineGame>? before = null, World? world = null, string? data = null, DateTimeOffset? now = null)
        : base(new() { Strict = true, Data = data, StartsAt = now ?? new RunSetup().StartsAt })
    {
        World = Run.WithServer(world);
        Run.Get<Device>().IsOnline = false;
        Game.Prepare(Run);
        before?.Invoke(this);
        Run.Step();
    }

    public World World { get; }
}
