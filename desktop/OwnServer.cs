using Wemble.Host;
using Wemble.LocalServices;

namespace Wemble.Desktop;

/// <summary>The server inside the program, which answers wherever no other is named. It has a port only once a browser needs its pages.</summary>
sealed class OwnServer : IDisposable
{
    readonly Task<World> opening;
    NetworkDoor? pages;

    OwnServer(Task<World> opening) => this.opening = opening;

    /// <summary>A player's server keeps its data beside the save and opens on another thread, after the first picture; a simulated run's is in memory.</summary>
    public static void Join(Run run)
    {
        World Linked(World world)
        {
            world.HandLinkToGame = link => run.Post(() => run.Get<Device>().TakeLink(link));
            return world;
        }

        var opening = run.Setup is { RealTime: true, Data: { } data }
            ? new Task<World>(() => Linked(World.Open(Path.Combine(data, "services"), run.Clock, mayBeginAnew: true)))
            : Task.FromResult(Linked(World.Simulated(run.Clock, run.Setup.Seed)));
        if (!opening.IsCompleted) run.Get<FirstPicture>().Then(() => opening.Start(TaskScheduler.Default));
        var server = new OwnServer(opening);
        run.Set(server);
        run.Get<Foundation.DebugSockets>().Options.Add(Foundation.FeaturesType.Online, new ServerOptions(server));
        run.Get<Web>().AnswerOwn(new InnerDoor(server.opening, run.Clock), run.Setup.RealTime ? server.OpenPages : null);
    }

    public World World => opening.GetAwaiter().GetResult();

    Uri OpenPages() => (pages ??= new(World, new("http://127.0.0.1:0"), pagesOnly: true)).Address;

    public void Dispose()
    {
        pages?.Dispose();
        if (opening.IsCompletedSuccessfully) World.Dispose();
    }
}
