using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Splash;
using Wemble.Ui;

namespace Wemble.Desktop;

static class Program
{
    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["--help" or "-h", ..])
        {
            ParentConsole.Join();
            Console.WriteLine(LaunchOptions.Help);
            return 0;
        }
        // Nothing but the link is taken from such a line: a page could smuggle options into it. A game that starts asks after its payments anyway.
        if (args.FirstOrDefault(Device.IsOwnLink) is { } link)
        {
            if (GamePipe.Tell(GamePipe.Links, link)) return 0;
            args = [];
        }
        var options = new LaunchOptions();
        try
        {
            options = LaunchOptions.Read(args);
            if (IsHeardElsewhere(options)) return 0;
            ProcessMemory.Limit();  // before other threads ask for any
            Task.Run(Prefs.WarmUp);
            // PERF: the game is made ready while the window opens and takes the first pictures.
            var beginning = Task.Run(() => Begin(options));
            var firstScene = beginning.ContinueWith(begun => OpenFirstScene(begun.GetAwaiter().GetResult().Run, options), TaskScheduler.Default);
            using var window = new Window("Wemble", options.Size);
            using var canvas = new GlCanvas();
            var begun = beginning.GetAwaiter().GetResult();
            canvas.Rehearse(begun.Drawing, window.Pixels);
            begun.FirstPages.UploadTo(canvas, () => firstScene.IsCompleted);
            for (var next = firstScene.GetAwaiter().GetResult(); ; next = OpenFirstScene(Begin(options).Run, options))
            {
                using var run = next;  // ends before the canvas, which holds its pictures
                Play(run, window, canvas, options);
                if (!run.Get<Restart>().IsAsked) return 0;
                options = options.GoingOnAt(run.Clock.Utc);
            }
        }
        catch (FormatException e) { return Fail($"{e.Message}\n\n{LaunchOptions.Help}"); }
        catch (Exception e) when (e is NoWindowException or NoSaveException or NewerSaveException)
        {
            if (e is NoSaveException { Obstacle: SaveObstacle.Taken } && IsHeardElsewhere(options)) return 0;
            int failed = Fail(e.Message);  // first: the box waits for a click
            Trouble.Tell(e, options.Language);
            return failed;
        }
    }

    /// <summary>Another game has this player's folder open, and comes forward.</summary>
    static bool IsHeardElsewhere(LaunchOptions options) => options.PlayersFolder is { } folder && Doorbell.Ring(folder);

    static int Fail(string why)
    {
        ParentConsole.Join();
        Console.Error.WriteLine(why);
        return 1;
    }

    static RunSetup SetupFor(LaunchOptions options)
    {
        // A picture is for comparing: its run is as repeatable as one without a window.
        if (options.Picture != null) return new() { Seed = options.Seed ?? 1, Data = options.Data, StartsAt = options.Now ?? new RunSetup().StartsAt };
        return new()
        {
            Seed = options.Seed ?? (int)TimeProvider.System.GetTimestamp(),  // PERF: a cryptographic one would be waited for
            StartsAt = options.Now ?? TimeProvider.System.GetUtcNow(),
            Zone = TimeZoneInfo.Local,
            RealTime = true,
            Data = options.PlayersFolder,
            // An impatient player has clicked twice: the other game is still starting, and hears it in a moment.
            IsOpenElsewhere = () => IsHeardElsewhere(options),
        };
    }

    static (Run Run, PagePreload FirstPages, Drawing Drawing) Begin(LaunchOptions options)
    {
        var run = new Run(SetupFor(options));
        if (options is { Picture: null, Scene: null }) run.Get<FirstPicture>().PostponeWork();
        // All that the window's thread needs: the run belongs to the one that opens its first scene.
        return (run, Game.ReadAhead(run), run.Get<Drawing>());
    }

    static Run OpenFirstScene(Run run, LaunchOptions options)
    {
        using var here = run.Enter();
        run.Logged += TimedLog.Write;
        run.Set<Device>(new DesktopDevice(run));
        if (options.Server != null) ServerAddresses.Current.Server = options.Server;
        run.Get<Prefs>().Open();
        GardenForm.Check();
        if (ServerAddresses.Current.Server.Length == 0) OwnServer.Join(run);
        if (options.DaysBuiltIn is { } days) Online.OfflineContentReferenceContainer.Current.ShipOnly(days);
        Game.Prepare(run);
        if (options.Build != null && !BuildInfo.Choose(options.Build)) throw new FormatException($"There is no build setting '{options.Build}'.");
        DevTools.PanelSwitch.SetUp(run, options.IsForDevelopers);
        ChooseLanguage(run.Get<Localization>(), options);
        string name = options.Scene ?? "Splash";
        if (!run.Scenes.Has(name)) throw new FormatException($"There is no scene '{name}'. There are: {string.Join(", ", run.Scenes.Names.Order())}.");
        Level.CoreContainer.GameLevelController.IsLoadFromMeta = options.Scene == null;
        var scene = run.Scenes.Open(name);
        run.PlayUntil(() => scene.IsDone);
        // A picture is taken after as many frames as without a window; a player has no use for the one in which all is laid out.
        if (options.Picture == null) run.Step();
        return run;
    }

    static void ChooseLanguage(Localization texts, LaunchOptions options)
    {
        if (options.Language != null) texts.Language = options.Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;
        if (options.PlayersFolder == null) return;  // a picture is the same on every machine
        // Who has played already without a choice has played in Persian.
        texts.SetInitialLanguage(StartReports.IsFirstStart && SystemLanguage.IsEnglish ? Localization.WembleEnglish : Localization.WemblePersian);
    }

    static void Play(Run run, Window window, GlCanvas canvas, LaunchOptions options)
    {
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        if (options is { Scene: not null, Picture: null }) run.Root.Add(new CohortManager());
        run.Draw += () => canvas.Draw(run);
        if (options.Picture != null) TakePicture(run, window, canvas, options);
        else PlayUntilLeft(run, window, ahead: options.Now == null ? default : run.Clock.Utc - TimeProvider.System.GetUtcNow());
        run.TellQuitting();
        run.Get<Prefs>().FlushNow();
    }

    /// <param name="ahead">Of the machine's clock.</param>
    static void PlayUntilLeft(Run run, Window window, TimeSpan ahead)
    {
        var events = new WindowEvents(window, run);
        var pace = new Pace();
        var leaving = run.Get<GameExit>();
        // The system wants the game to end, or the console that it was started from is closed: nobody may be there to answer a question.
        void Leave(PosixSignalContext signal)
        {
            signal.Cancel = true;
            run.Post(leaving.Quit);
        }
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var interruption = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
        var notices = run.Get<Notices>();
        notices.Board = BoardFor(run, window);
        using var board = notices.Board as IDisposable;
        using var links = new GamePipe(GamePipe.Links, link => run.Post(() => run.Get<Device>().TakeLink(link)));
        using var bell = new Doorbell(run.Setup.Data!, () => run.Post(window.Raise));
        run.Get<Device>().LinkArrived += _ => window.Raise();
        run.Step();
        window.Show();
        run.Note("The first picture is seen.");
        run.Get<FirstPicture>().RunNextWork();
        using (var icon = run.Get<Pictures>().Copy("window-icon")) window.ShowIcon(icon);
        run.Root.Add(new SoundDevice());
        while (!leaving.IsRequested && !run.Get<Restart>().IsAsked)
        {
            events.Read();
            notices.Tend(TimeProvider.System.GetUtcNow() + ahead, isAway: events.IsPaused || !events.IsFocused);
            if (events.IsPaused)
            {
                events.Wait(milliseconds: 50);
                run.RunWhileHidden();
                pace.Skip();
                continue;
            }
            // Falls, hits and routines count frames: a slow screen shows fewer of them, but none is left out.
            for (int left = pace.Next(); left > 0; left--) run.Step(isSeen: left == 1);
            window.Show();
            run.Get<FirstPicture>().RunNextWork();
            KeepCalendar(run, ahead);
        }
        if (leaving.IsRequested) SaveToTheCloud(run, events);
    }

    /// <summary>Null: nothing is known of this system's.</summary>
    static INoticeBoard? BoardFor(Run run, Window window)
    {
        void Clicked() => run.Post(window.Raise);
        if (OperatingSystem.IsWindows()) return new TrayNoticeBoard(Clicked);
        return !OperatingSystem.IsLinux() ? null
            : new BusNoticeBoard(Tmds.DBus.Protocol.DBusAddress.Session, Clicked, line => run.Post(() => run.Note(line))) { ClickWords = () => LocalizationTerms.Notification.Open };
    }

    /// <summary>Closing the window counts as a pause, but doesn't wait long for a server.</summary>
    static void SaveToTheCloud(Run run, WindowEvents events)
    {
        run.Get<Prefs>().FlushNow();
        var saving = MainContainer.SaveSystemManager.TryToSaveGameInSilence();
        for (long began = TimeProvider.System.GetTimestamp(); !saving.IsCompleted && TimeProvider.System.GetElapsedTime(began).TotalSeconds < 2; run.RunWhileHidden())
            events.Wait(milliseconds: 10);
    }

    /// <summary>The machine slept, or its clock was set: hearts and events go by the calendar.</summary>
    static void KeepCalendar(Run run, TimeSpan ahead)
    {
        var behind = TimeProvider.System.GetUtcNow() + ahead - run.Clock.Utc;
        if (behind.Duration() > TimeSpan.FromSeconds(1)) run.Clock.Shift(behind);
    }

    static void TakePicture(Run run, Window window, GlCanvas canvas, LaunchOptions options)
    {
        var events = new WindowEvents(window, run);
        for (int frames = (int)Math.Round(options.After * 60); frames > 0; frames--)
        {
            events.Read();
            run.Step();
            window.Show();
        }
        canvas.Draw(run);
        canvas.Save(options.Picture!);
    }
}
