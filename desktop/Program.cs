using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Splash;
using Wemble.Ui;

namespace Wemble.Desktop;

/// <summary>Reads the options, opens the window and plays the game in it, again after each restart, until the player quits.</summary>
static class Program
{
    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["--help" or "-h", ..])
        {
            ParentConsole.Attach();
            Console.WriteLine(LaunchOptions.Help);
            return 0;
        }
        // The browser starts the program with a link to the game, for example after a payment. Hand it to the running game. If none is
        // running, start without the link: the game asks the store about open payments anyway. All other options are ignored, because a web
        // page could have put them there.
        string? link = args.FirstOrDefault(Device.IsOwnLink);
        if (link != null)
        {
            if (GamePipe.Send(GamePipe.LinkPipeName, link)) return 0;
            args = [];
        }
        var options = new LaunchOptions();
        try
        {
            options = LaunchOptions.Read(args);
            if (RaiseRunningGame(options)) return 0;
            ProcessMemory.LimitUnusedMemory();  // before other threads allocate memory
            Task.Run(Prefs.WarmUp);

            // PERF: prepare the run and open its first scene on other threads, while this one opens the window and uploads the first
            // pictures.
            var makingRun = Task.Run(() => MakeRun(options));
            var firstScene = makingRun.ContinueWith(made => OpenFirstScene(made.GetAwaiter().GetResult().Run, options),
                TaskScheduler.Default);
            using var window = new Window("Wemble", options.Size);
            using var canvas = new GlCanvas();
            var made = makingRun.GetAwaiter().GetResult();
            canvas.WarmUp(made.Drawing, window.SizeInPixels);
            made.FirstPages.UploadTo(canvas, () => firstScene.IsCompleted);

            var nextRun = firstScene.GetAwaiter().GetResult();
            while (true)
            {
                using (var run = nextRun)
                {
                    Play(run, window, canvas, options);
                    if (!run.Get<Restart>().IsRequested) return 0;
                    options = options.ForNextRun(run.Clock.Utc);
                }
                nextRun = OpenFirstScene(MakeRun(options).Run, options);  // another garden was loaded, or the player signed out
            }
        }
        catch (FormatException e) { return Fail($"{e.Message}\n\n{LaunchOptions.Help}"); }
        catch (Exception e) when (e is NoWindowException or NoSaveException or NewerSaveException)
        {
            // Another game with the same folder may have started just before this one, so that the check above missed it.
            if (e is NoSaveException { Obstacle: SaveObstacle.Taken } && RaiseRunningGame(options)) return 0;
            int exitCode = Fail(e.Message);  // write to the console first, because the message box waits for a click
            StartFailure.Show(e, options.Language);
            return exitCode;
        }
    }

    /// <summary>If another game uses the same data folder, brings its window to the front.</summary>
    /// <returns>False if there is none.</returns>
    static bool RaiseRunningGame(LaunchOptions options) =>
        options.PlayersFolder is { } folder && SecondStartListener.RaiseRunningGame(folder);

    static int Fail(string message)
    {
        ParentConsole.Attach();
        Console.Error.WriteLine(message);
        return 1;
    }

    static RunSetup SetupFor(LaunchOptions options)
    {
        if (options.PictureFile != null) return SetupForPicture(options);
        return new()
        {
            Seed = options.Seed ?? (int)TimeProvider.System.GetTimestamp(),  // PERF: RandomNumberGenerator would delay the start
            StartsAt = options.Now ?? TimeProvider.System.GetUtcNow(),
            Zone = TimeZoneInfo.Local,
            RealTime = true,
            Data = options.PlayersFolder,
            IsGameAlreadyRunning = () => RaiseRunningGame(options),  // also brings the running game's window to the front
        };
    }

    /// <summary>
    /// For a run that only takes a picture. With the same options the picture is always the same, whatever the player has saved.
    /// </summary>
    static RunSetup SetupForPicture(LaunchOptions options) => new()
    {
        Seed = options.Seed ?? 1,
        StartsAt = options.Now ?? new RunSetup().StartsAt,  // the default is a fixed date
        Data = options.DataFolder,  // without --data, everything stays in memory
    };

    /// <summary>Makes the run and starts to read the first pictures.</summary>
    /// <returns>
    /// The run. The first pictures and the drawing are returned separately, because the window's thread uses them while another thread
    /// opens the run's first scene.
    /// </returns>
    static (Run Run, PagePreload FirstPages, Drawing Drawing) MakeRun(LaunchOptions options)
    {
        var run = new Run(SetupFor(options));
        bool isNormalStart = options is { PictureFile: null, Scene: null };
        if (isNormalStart) run.Get<FirstFrame>().PostponeOtherWork();
        return (run, Game.ReadAhead(run), run.Get<Drawing>());
    }

    static Run OpenFirstScene(Run run, LaunchOptions options)
    {
        using var here = run.Enter();
        run.Logged += TimedLog.Write;
        run.Set<Device>(new DesktopDevice(run));
        if (options.Server != null) ServerAddresses.Current.Server = options.Server;
        run.Get<Prefs>().WaitUntilOpen();
        GardenFormat.ThrowIfSaveIsNewer();
        if (ServerAddresses.Current.Server.Length == 0) BuiltInServer.StartFor(run);
        // For testing downloads: hide the story's later days, as if the game came without them.
        if (options.BuiltInStoryDays is { } days) Online.OfflineContentReferenceContainer.Current.HideDaysAfter(days);
        Game.Prepare(run);
        if (options.BuildSetting != null && !BuildInfo.Choose(options.BuildSetting))
            throw new FormatException($"There is no build setting '{options.BuildSetting}'.");
        DevTools.PanelSwitch.SetUp(run, options.IsForDevelopers);
        ChooseLanguage(run.Get<Localization>(), options);
        string sceneName = options.Scene ?? "Splash";
        if (!run.Scenes.Has(sceneName))
            throw new FormatException($"There is no scene '{sceneName}'. There are: {string.Join(", ", run.Scenes.Names.Order())}.");
        // True if the map, here called "Meta", chooses the level to play. With --scene, a developer can start a level without the map.
        Level.CoreContainer.GameLevelController.IsLoadFromMeta = options.Scene == null;
        var loading = run.Scenes.Open(sceneName);
        run.PlayUntil(() => loading.IsDone);

        bool areFramesCounted = options.PictureFile != null;  // a picture is taken after an exact number of frames
        if (!areFramesCounted) run.Step();  // PERF: calculates the first layout while the window is still opening
        return run;
    }

    static void ChooseLanguage(Localization texts, LaunchOptions options)
    {
        if (options.Language != null) texts.Language = options.Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;
        if (options.PictureFile != null) return;  // a run that only takes a picture must not depend on the system's language

        bool isNewPlayer = StartReports.IsFirstStart;  // others have started in Persian, and keep it
        bool startsInEnglish = isNewPlayer && SystemLanguage.IsEnglish;

        // SetDefaultLanguage changes nothing if a language was already chosen.
        texts.SetDefaultLanguage(startsInEnglish ? Localization.WembleEnglish : Localization.WemblePersian);
    }

    static void Play(Run run, Window window, GlCanvas canvas, LaunchOptions options)
    {
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.SizeInPixels);
        run.Get<Device>().GraphicsCard = canvas.CardName;
        run.Draw += () => canvas.Draw(run);
        if (options.PictureFile != null) TakePicture(run, window, canvas, options);
        else
        {
            bool isSplashSkipped = options.Scene != null;
            if (isSplashSkipped) run.Root.Add(new CohortManager());  // asks the server for the player's cohort, as the splash does

            // With --now the game's clock differs from that of the machine. PlayUntilExit keeps this difference.
            var clockOffset = options.Now == null ? default : run.Clock.Utc - TimeProvider.System.GetUtcNow();
            PlayUntilExit(run, window, clockOffset);
        }
        run.TellQuitting();
        run.Get<Prefs>().FlushNow();
    }

    /// <param name="clockOffset">How far the game's clock is ahead of the machine's clock.</param>
    static void PlayUntilExit(Run run, Window window, TimeSpan clockOffset)
    {
        var events = new WindowEvents(window, run);
        var pacer = new FramePacer();
        var gameExit = run.Get<GameExit>();

        // The system asks the game to end, for example at shutdown. Quit without a question, because the player may not be there to answer
        // it.
        void QuitOnSignal(PosixSignalContext signal)
        {
            signal.Cancel = true;
            run.Post(gameExit.Quit);
        }
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var interruption = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal);

        var notices = run.Get<Notices>();
        notices.Board = NoticeBoardFor(run, window);
        using var board = notices.Board as IDisposable;
        using var linkPipe = new GamePipe(GamePipe.LinkPipeName, link => run.Post(() => run.Get<Device>().ReceiveLink(link)));
        using var secondStartListener = new SecondStartListener(run.Setup.Data!, () => run.Post(window.Raise));
        run.Get<Device>().LinkArrived += _ => window.Raise();

        run.Step();
        window.ShowFrame();
        run.Note("The first picture is seen.");
        run.Get<FirstFrame>().RunNextWork();  // work that was postponed to show the first frame sooner: one piece after each frame
        using (var icon = run.Get<Pictures>().CopyPixels("window-icon")) window.ShowIcon(icon);
        run.Root.Add(new SoundDevice());

        while (!gameExit.IsRequested && !run.Get<Restart>().IsRequested)
        {
            events.HandleAll();
            notices.ShowDue(TimeProvider.System.GetUtcNow() + clockOffset, isAway: events.IsMinimised || !events.IsFocused);
            if (events.IsMinimised)
            {
                events.Wait(milliseconds: 50);
                run.RunWhileHidden();
                pacer.SkipPause();
                continue;
            }
            // A slow screen shows fewer frames, but the game plays all of them, because its rules count frames. Only the last one is drawn.
            for (int framesLeft = pacer.WaitForFrame(); framesLeft > 0; framesLeft--) run.Step(draws: framesLeft == 1);
            window.ShowFrame();
            run.Get<FirstFrame>().RunNextWork();
            SynchroniseClock(run, clockOffset);
        }
        if (gameExit.IsRequested) SaveToTheCloud(run, events);
    }

    /// <summary>Chooses how reminders are shown on this system. Null if the game can't show any here.</summary>
    static INoticeBoard? NoticeBoardFor(Run run, Window window)
    {
        void Clicked() => run.Post(window.Raise);
        if (OperatingSystem.IsWindows()) return new TrayNoticeBoard(Clicked);
        if (!OperatingSystem.IsLinux()) return null;
        return new BusNoticeBoard(Tmds.DBus.Protocol.DBusAddress.Session, Clicked, line => run.Post(() => run.Note(line)))
        {
            ButtonText = () => LocalizationTerms.Notification.Open,
        };
    }

    /// <summary>Uploads the player's progress before the program ends. If the server is slow, gives up after two seconds.</summary>
    static void SaveToTheCloud(Run run, WindowEvents events)
    {
        run.Get<Prefs>().FlushNow();
        var saving = MainContainer.SaveSystemManager.TryToSaveGameInSilence();
        long start = TimeProvider.System.GetTimestamp();
        while (!saving.IsCompleted && TimeProvider.System.GetElapsedTime(start).TotalSeconds < 2)
        {
            events.Wait(milliseconds: 10);
            run.RunWhileHidden();  // the upload goes on, but no game time passes
        }
    }

    /// <summary>
    /// If the machine has slept or its clock was set, moves the game's clock along. Hearts and events depend on the real time.
    /// </summary>
    static void SynchroniseClock(Run run, TimeSpan clockOffset)
    {
        var difference = TimeProvider.System.GetUtcNow() + clockOffset - run.Clock.Utc;
        if (difference.Duration() > TimeSpan.FromSeconds(1)) run.Clock.Shift(difference);
    }

    static void TakePicture(Run run, Window window, GlCanvas canvas, LaunchOptions options)
    {
        var events = new WindowEvents(window, run);
        int frameCount = (int)Math.Round(options.SecondsBeforePicture * 60);  // sixty frames a second
        for (int i = 0; i < frameCount; i++)
        {
            events.HandleAll();
            run.Step();
            window.ShowFrame();
        }
        canvas.Draw(run);  // once more, because the last frame is no longer readable after it was shown
        canvas.Save(options.PictureFile!);
    }
}
