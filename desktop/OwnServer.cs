using Wemble.Host;
using Wemble.LocalServices;

namespace Wemble.Desktop;

/// <summary>
/// The server that runs inside the game if no other server is set. The game calls it directly. It only opens a port when the browser has to
/// show one of its pages.
/// </summary>
sealed class OwnServer : IDisposable
{
    readonly Func<World> openWorld;
    Task<World> opening;
    NetworkListener? pages;

    OwnServer(Func<World> openWorld, Task<World> opening)
    {
        this.openWorld = openWorld;
        this.opening = opening;
    }

    /// <summary>Starts the server and connects the game to it.</summary>
    public static void StartFor(Run run)
    {
        bool hasWindow = run.Setup.RealTime;
        bool storesData = hasWindow && run.Setup.Data != null;

        World Open()
        {
            var world = storesData
                ? World.Open(Path.Combine(run.Setup.Data!, "services"), run.Clock, mayBeginAnew: true)  // replaces damaged data
                : World.Simulated(run.Clock, run.Setup.Seed);  // has its data only in memory

            // The server calls this when the player has paid or cancelled in the browser. The link tells the game about it.
            world.ReturnFromPaymentPage = linkToGame => run.Post(() => run.Get<Device>().TakeLink(linkToGame));
            return world;
        }

        // PERF: stored data are only opened after the first frame, and on another thread.
        var opening = new Task<World>(Open);
        if (storesData) run.Get<FirstFrame>().RunAfter(() => opening.Start(TaskScheduler.Default));
        else opening.RunSynchronously();

        var server = new OwnServer(Open, opening);  // it calls Open again if opening fails
        run.Set(server);
        run.Get<Foundation.DebugSockets>().Options.Add(Foundation.FeaturesType.Online, new ServerOptions(server));

        // The game calls the server without a network. Only the server's web pages need a port, because a browser shows them.
        var handler = new InProcessHandler(server.OpenedWorld, run.Clock);
        Func<Uri>? openPortForPages = hasWindow ? server.OpenPortForPages : null;  // without a window, no browser is opened either
        run.Get<Web>().SetBuiltInServer(handler, openPortForPages);
    }

    /// <summary>Returns the opened server. If opening has failed, for example because the disk was full, it is tried again.</summary>
    Task<World> OpenedWorld()
    {
        if (opening.IsFaulted) opening = Task.Run(openWorld);
        return opening;
    }

    public World World => opening.GetAwaiter().GetResult();

    /// <summary>Opens a port for the browser, if it isn't open yet, and returns its address.</summary>
    Uri OpenPortForPages()
    {
        pages ??= new(World, new("http://127.0.0.1:0"), pagesOnly: true);
        return pages.Address;
    }

    public void Dispose()
    {
        pages?.Dispose();
        if (opening.IsCompletedSuccessfully) World.Dispose();
    }
}
