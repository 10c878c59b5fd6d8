using Wemble.Host;
using Wemble.LocalServices;

namespace Wemble.Desktop;

/// <summary>The server inside the program, which answers wherever no other is named. It has a port only once a browser needs its pages.</summary>
sealed class OwnServer : IDisposable
{
    readonly Func<World> open;
    Task<World> opening;
    NetworkDoor? pages;

    OwnServer(Func<World> open, Task<World> opening) => (this.open, this.opening) = (open, opening);

    /// <summary>A player's server keeps its data beside the save and opens on another thread, after the first picture; a simulated run's is in memory.</summary>
    public static void Join(Run run)
    {
        World Linked(World world)
        {
            world.HandLinkToGame = link => run.Post(() => run.Get<Device>().TakeLink(link));
            return world;
        }

        World Open() => Linked(run.Setup is { RealTime: true, Data: { } data }
            ? World.Open(Path.Combine(data, "services"), run.Clock, mayBeginAnew: true)
            : World.Simulated(run.Clock, run.Setup.Seed));

        var opening = new Task<World>(Open);
        if (run.Setup is { RealTime: true, Data: not null }) run.Get<FirstPicture>().RunAfter(() => opening.Start(TaskScheduler.Default));
        else opening.RunSynchronously();
        var server = new OwnServer(Open, opening);
        run.Set(server);
        run.Get<Foundation.DebugSockets>().Options.Add(Foundation.FeaturesType.Online, new ServerOptions(server));
        run.Get<Web>().AnswerOwn(new InnerDoor(server.Opened, run.Clock), run.Setup.RealTime ? server.OpenPages : null);
    }

    /// <summary>The disk may have been full at the start: whoever asks next has it tried again.</summary>
    Task<World> Opened() => opening = opening.IsFaulted ? Task.Run(open) : opening;

    public World World => opening.GetAwaiter().GetResult();

    Uri OpenPages() => (pages ??= new(World, new("http://127.0.0.1:0"), pagesOnly: true)).Address;

    public void Dispose()
    {
        pages?.Dispose();
        if (opening.IsCompletedSuccessfully) World.Dispose();
    }
}
