using Wemble.Host;
using Wemble.LocalServices;

namespace Wemble.Desktop;

/// <summary>
/// The server that runs inside the game if no other server is set. The game calls it directly. It only opens a port when the browser has to
/// show one of its pages.
/// </summary>
sealed class BuiltInServer : IDisposable
{
    readonly Func<World> openWorld;
    Task<World> opening;
    NetworkListener? pages;

    BuiltInServer(Func<World> openWorld, Task<World> opening)
    {
        this.openWorld = openWorld;
        this.opening = opening;
    }

    /// <summary>
    /// Starts the server inside the game and connects the game to it. If the server's data is in a folder, it is read in the background,
    /// after the game has shown its first frame.
    /// </summary>
    public static void StartFor(Run run)
    {
        bool isPlayedInWindow = run.Setup.RealTime;  // false in a run that only takes a picture
        string? dataFolder = isPlayedInWindow ? run.Setup.Data : null;

        // World is the class of the server.
        World OpenWorld()
        {
            var world = dataFolder == null
                ? World.Simulated(run.Clock, run.Setup.Seed)  // keeps its data in memory
                : World.Open(Path.Combine(dataFolder, "services"), run.Clock, mayBeginAnew: true);  // replaces damaged data
            world.ReturnFromPaymentPage = ReturnFromBrowserToGame;
            return world;
        }

        void ReturnFromBrowserToGame(string linkToGame) => run.Post(() => run.Get<Device>().ReceiveLink(linkToGame));

        var opening = new Task<World>(OpenWorld);
        if (dataFolder == null) opening.RunSynchronously();
        else run.Get<FirstFrame>().RunAfter(() => opening.Start(TaskScheduler.Default));  // PERF: reading the folder takes time

        var server = new BuiltInServer(OpenWorld, opening);  // if opening fails, the server calls OpenWorld again
        run.Set(server);
        run.Get<Foundation.DebugSockets>().Options.Add(Foundation.FeaturesType.Online, new ServerOptions(server));

        var directConnection = new InProcessHandler(server.OpenedWorld, run.Clock);  // the game's requests wait until the server is open
        Func<Uri>? openPortForPages = isPlayedInWindow ? server.OpenPortForPages : null;  // the browser shows pages of the server
        run.Get<Web>().SetBuiltInServer(directConnection, openPortForPages);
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
