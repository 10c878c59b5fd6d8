using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Wemble.Host;

/// <summary>The settings of a new run. Tests and simulated games choose the seed and the start time; the window uses real ones.</summary>
public sealed class RunSetup
{
    public int Seed { get; init; } = 1;
    public DateTimeOffset StartsAt { get; init; } = new(2026, 3, 21, 8, 0, 0, TimeSpan.Zero);
    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;

    /// <summary>Exceptions of game code are rethrown instead of logged. Tests use this.</summary>
    public bool Strict { get; init; }

    /// <summary>
    /// Whether a player watches the run in a window. The clock of any other run stands still while a request or the disk is at work.
    /// </summary>
    public bool RealTime { get; init; }

    /// <summary>
    /// Screens are laid out only when a simulated finger needs the places of buttons. This saves time for bots, which play thousands of
    /// levels.
    /// </summary>
    public bool Unseen { get; init; }

    /// <summary>The folder of the built content. If null, it is searched beside the program and in the source tree.</summary>
    public string? Content { get; init; }

    /// <summary>The folder of the player's data. If null, everything stays in memory.</summary>
    public string? Data { get; init; }

    /// <summary>
    /// Tells whether the game is already running with the same data. It is asked when the data can't be opened. If the answer is no, the
    /// run tries again for some seconds. If null, the run doesn't try again.
    /// </summary>
    public Func<bool>? IsGameAlreadyRunning { get; init; }
}

/// <summary>
/// One running game: its clock, scenes, random numbers and every object that would otherwise be static. Several runs can exist side by
/// side; each is used only by the thread that entered it.
/// </summary>
public sealed class Run : IDisposable
{
    const int MaxLogLines = 1000;

    [ThreadStatic] static Run? current;
    static int typeCount;

    /// <summary>The objects that <see cref="Get"/> returns. The index of an object is the number of its type.</summary>
    readonly List<object?> sharedObjects = [];
    readonly List<IDisposable> disposables = [];
    readonly RunThreadQueue callbacks;
    internal readonly Phases Phases;
    internal readonly Routines Routines;
    internal readonly Tweens Tweens;
    readonly List<SceneObject> destroyedObjects = [];
    bool areScreensLaidOut;
    long lastCreationNumber;
    int externalWorkCount;

    public Run(RunSetup? setup = null)
    {
        Setup = setup ?? new();
        Clock = new(Setup.StartsAt, Setup.Zone);
        GameRandom = new(Setup.Seed);
        VisualRandom = new(Setup.Seed ^ 0x5EED);  // any other seed, so that its numbers are different
        callbacks = new(this);
        Phases = new(this);
        Routines = new(this);
        Tweens = new(this);
        Root = new SceneObject(this, "root");
        Scenes = new(this);
    }

    /// <summary>The run of this thread.</summary>
    public static Run Current => current
        ?? throw new InvalidOperationException("No run on this thread. Enter one: using var here = run.Enter();");

    public RunSetup Setup { get; }
    public SceneObject Root { get; }
    public Scenes Scenes { get; }
    public Clock Clock { get; }

    /// <summary>The run's log. In a window only the last lines are kept.</summary>
    public List<string> Log { get; } = [];

    /// <summary>Random numbers for the game's rules, such as new tiles. One additional draw changes every later tile of a seed.</summary>
    public Random GameRandom { get; }

    /// <summary>Random numbers for effects that no rule depends on, such as sparkles and shakes.</summary>
    public Random VisualRandom { get; }

    /// <summary>Raised for every new line of the log.</summary>
    public event Action<string> Logged = _ => { };

    /// <summary>
    /// Returns the run's only <typeparamref name="T"/>. It is created at the first call, by a constructor that takes the run or nothing.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Get<T>() where T : class
    {
        int number = TypeNumber<T>.Value;
        return number < sharedObjects.Count && sharedObjects[number] is { } known ? Unsafe.As<T>(known) : Create<T>();
    }

    /// <summary>Makes <see cref="Get"/> return this object. Must be called before its first use.</summary>
    public void Set<T>(T shared) where T : class
    {
        int number = TypeNumber<T>.Value;
        while (sharedObjects.Count <= number) sharedObjects.Add(null);
        sharedObjects[number] = shared;
        if (shared is IDisposable disposable) disposables.Add(disposable);
    }

    /// <summary>Creates the run's only <typeparamref name="T"/>.</summary>
    T Create<T>() where T : class
    {
        var created = Constructor<T>.Call(this);
        Set(created);
        return created;
    }

    /// <summary>
    /// PERF: keeps the constructor of each type for all runs. Looking it up again in each run would also compile the call again.
    /// </summary>
    static class Constructor<T>
    {
        const BindingFlags PublicOrNot = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

        static readonly ConstructorInvoker? withRun = Find(typeof(Run));
        static readonly ConstructorInvoker? withoutArguments = Find();

        static ConstructorInvoker? Find(params Type[] arguments)
        {
            var constructor = typeof(T).GetConstructor(PublicOrNot, arguments);
            return constructor == null ? null : ConstructorInvoker.Create(constructor);
        }

        public static T Call(Run run) => (T)(withRun?.Invoke(run) ?? withoutArguments?.Invoke()
            ?? throw new InvalidOperationException(
                $"{typeof(T).Name} has no constructor without arguments or with a run: give the run one by Set."));
    }

    /// <summary>
    /// Gives a number to each type that <see cref="Get"/> was asked for. PERF: an index into a list is faster than a dictionary.
    /// </summary>
    static class TypeNumber<T>
    {
        public static readonly int Value = Interlocked.Increment(ref typeCount) - 1;
    }

    /// <summary>Makes this the <see cref="Current"/> run of the thread until the returned value is disposed.</summary>
    public Entered Enter() => new(this);

    public readonly struct Entered : IDisposable
    {
        readonly Run? previousRun;
        readonly SynchronizationContext? previousContext;

        internal Entered(Run run)
        {
            previousRun = current;
            previousContext = SynchronizationContext.Current;
            current = run;
            SynchronizationContext.SetSynchronizationContext(run.callbacks);
        }

        public void Dispose()
        {
            current = previousRun;
            SynchronizationContext.SetSynchronizationContext(previousContext);
        }
    }

    // The parts of a frame that input, puppets, screens and sound add to Step.
    public event Action ReadInput = () => { };
    public event Action MovePuppets = () => { };
    public event Action LayOut = () => { };
    public event Action Draw = () => { };

    /// <summary>
    /// Runs one frame. Its phases always come in this order. <see cref="Phases.CallPendingStarts"/> starts the components that became
    /// active since its last call.
    /// </summary>
    /// <param name="draws">False if another frame follows at once, so that nobody would see this one.</param>
    public void Step(double seconds = 1 / 60.0, bool draws = true)
    {
        Clock.Advance(seconds);
        ReadInput();
        while (Clock.TakePhysicsStep())
        {
            Phases.CallPendingStarts();
            Phases.Call(Phase.PhysicsStep);
            Routines.Resume(ResumeMoment.PhysicsStep);
        }
        Phases.CallPendingStarts();
        Phases.Call(Phase.Frame);
        Phases.CallPendingStarts();
        Routines.Resume(ResumeMoment.Frame);
        Phases.CallPendingStarts();
        Tweens.Move(Clock.Delta, Clock.RealDelta);
        MovePuppets();
        Phases.CallPendingStarts();
        Phases.Call(Phase.LateFrame);
        Phases.CallPendingStarts();
        areScreensLaidOut = draws && !Setup.Unseen;  // if this is false, EnsureLayout lays out the screens when somebody needs it
        if (areScreensLaidOut) LayOut();
        if (draws) Draw();  // also updates the music, so it is called in unseen runs too
        Routines.Resume(ResumeMoment.EndOfFrame);
        RemoveDestroyed();
        Scenes.OpenReadyScenes();
        Clock.FireTimers();
        callbacks.RunAll();
    }

    /// <summary>
    /// Lays out the screens if the last frame skipped it. Called by code that needs to know where parts lie. Each call does it again,
    /// because the screens may have changed since the call before.
    /// </summary>
    internal void EnsureLayout()
    {
        if (!areScreensLaidOut) LayOut();
    }

    /// <summary>
    /// Called instead of <see cref="Step"/> while the window is hidden: no game time passes, but requests and saving still finish.
    /// </summary>
    public void RunWhileHidden() => callbacks.RunAll();

    /// <summary>Runs frames for this many seconds of the game, as fast as possible.</summary>
    public void Play(double seconds)
    {
        int frames = (int)Math.Round(seconds * 60);
        while (frames > 0)
            if (StepOrWait()) frames--;
    }

    /// <summary>
    /// Runs frames until an async method has ended. Game time stands still while the method waits for <see cref="ExternalWork"/>.
    /// </summary>
    public void Play(Func<Task> body)
    {
        using var here = Enter();
        var task = body();
        while (!task.IsCompleted) StepOrWait();
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs frames until the condition is true.</summary>
    /// <returns>False if it didn't become true within <paramref name="atMost"/> seconds.</returns>
    public bool PlayUntil(Func<bool> done, double atMost = 60)
    {
        double end = Clock.Real + atMost;
        while (!done())
        {
            if (Clock.Real >= end) return false;
            StepOrWait();
        }
        return true;
    }

    /// <summary>Runs one frame. While a simulated run waits for external work, its clock stands still, so no frame is run.</summary>
    /// <returns>Whether a frame was run.</returns>
    bool StepOrWait()
    {
        using var here = Enter();
        bool isClockStopped = externalWorkCount > 0 && !Setup.RealTime;
        if (isClockStopped)
        {
            callbacks.WaitForWork();
            callbacks.RunAll();
            return false;
        }
        Step();
        return true;
    }

    /// <summary>
    /// Waits for work that takes real time, such as a request or the disk. The clock of a simulated run stands still until it is done.
    /// </summary>
    public async Task<T> ExternalWork<T>(Task<T> work)
    {
        externalWorkCount++;
        try { return await work; }
        finally { externalWorkCount--; }
    }

    /// <summary>Runs something on the run's thread, at the end of a frame. Can be called from any thread.</summary>
    public void Post(Action work) => callbacks.Post(_ => work(), null);

    /// <summary>Reports the error of a task that nobody awaits.</summary>
    /// <param name="what">What the task does, for the log.</param>
    public async void Watch(Task task, string what)
    {
        try { await task; }
        catch (Exception e) { Report(e, what); }
    }

    /// <summary>Writes a line to the log.</summary>
    public void Note(string line)
    {
        // The log contains servers' replies, which would fill tens of megabytes in an evening. Simulated runs keep all lines, for tests.
        if (Setup.RealTime && Log.Count == MaxLogLines) Log.RemoveRange(0, MaxLogLines / 2);
        Log.Add(line);
        Logged(line);
    }

    /// <summary>Logs an exception of game code. In a strict run it is rethrown instead.</summary>
    public void Report(Exception error, string where)
    {
        if (Setup.Strict) ExceptionDispatchInfo.Throw(error);
        Note($"error in {where}: {error}");
    }

    /// <summary>Numbers the components. Those with the same <see cref="OrderAttribute"/> are called in this order.</summary>
    internal long NextCreationNumber() => ++lastCreationNumber;

    internal void RemoveAtFrameEnd(SceneObject o) => destroyedObjects.Add(o);

    void RemoveDestroyed()
    {
        // More objects may be added while these are removed.
        for (int i = 0; i < destroyedObjects.Count; i++) destroyedObjects[i].FinishDestroy();
        destroyedObjects.Clear();
    }

    // These call Paused, Focused and Quitting of all active components.
    public void TellPaused(bool isPaused) => Phases.ForEachActive(c => c.TellPaused(isPaused));
    public void TellFocused(bool isFocused) => Phases.ForEachActive(c => c.TellFocused(isFocused));
    public void TellQuitting() => Phases.ForEachActive(c => c.TellQuitting());

    public void Dispose()
    {
        using var here = Enter();  // some of the calls below use Run.Current
        Root.DestroyNow();
        for (int i = disposables.Count - 1; i >= 0; i--) disposables[i].Dispose();
        disposables.Clear();
    }
}
