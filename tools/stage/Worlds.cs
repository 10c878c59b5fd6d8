using Wemble.Desktop;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Servers for simulated games.</summary>
static class Worlds
{
    /// <summary>Gives the run a server of its own, before its first frame.</summary>
    /// <param name="world">One that other runs share, or that outlives this one; null: a new one.</param>
    public static World WithServer(this Run run, World? world = null)
    {
        if (world == null) OwnServer.Join(run);
        else run.Get<Web>().AnswerOwn(new InnerDoor(world, run.Clock));
        run.Set(new Joined(world ?? run.Get<OwnServer>().World));
        return run.World();
    }

    public static World World(this Run run) => run.Get<Joined>().World;

    sealed record Joined(World World);
}
