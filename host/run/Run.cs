using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Wemble.Host;

/// <summary>How a run begins. Tests and simulated games give a seed and a start; the window takes the real ones.</summary>
public sealed class RunSetup
{
    public int Seed { get; init; } = 1;
    public DateTimeOffset StartsAt { get; init; } = new(2026, 3, 21, 8, 0, 0, TimeSpan.Zero);
    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;

    /// <summary>Errors of game code are thrown on instead of logged: for tests.</summary>
    public bool Strict { get; init; }

    /// <summary>Steps come from a real screen: simulated time goes on while requests are under way.</summary>
    public bool RealTime { get; init; }

    /// <summary>Nobody looks at it: screens are laid out only when a hand taps. For bots that play thousands of levels.</summary>
    public bool Unseen { get; init; }

    /// <summary>The folder of the built content; null: found beside the program or in the source tree.</summary>
    public string? Content { get; init; }

    /// <summary>The folder of the player's data; null: everything stays in memory.</summary>
    public string? Data { get; init; }

    /// <summary>Asked again and again while the player's data can't be opened: whether another game has it. Null: nobody waits for anything.</summary>
    public Func<bool>? IsOpenElsewhere { get; init; }
}

/// <summary>
/// One running game: its clock, scenes, random sources and everything that would otherwise be static.
/// It belongs to the thread that entered it.
/// </summary>
public sealed class Run : IDisposable
{
    const int MostLines = 1000;

    [ThreadStatic] static Run? current;
    static int typeNumbers;

    readonly List<object?> things = [];
    bool isLaidOut;
    readonly List<IDisposable> disposables = [];
    readonly RunThreadQueue posts;
    internal readonly Phases Phases;
    internal readonly Routines Routines;
    internal readonly Tweens Tweens;
    readonly List<SceneObject> removals = [];
    long created;
    int outside;

    public Run(RunSetup? setup = null)
    {
        Setup = setup ?? new();
        Clock = new(Setup.StartsAt, Setup.Zone);
        GameRandom = new(Setup.Seed);
        VisualRandom = new(Setup.Seed ^ 0x5EED);
        posts = new(this);
        Phases = new(this);
        Routines = new(this);
        Tweens = new(this);
        Root = new SceneObject(this, "root");
        Scenes = new(this);
    }

    /// <summary>The run of this thread.</summary>
    public static Run Current => current ?? throw new InvalidOperationException("No run on this thread. Enter one: using var here = run.Enter();");

    public RunSetup Setup { get; }
    public SceneObject Root { get; }
    public Scenes Scenes { get; }
    public Clock Clock { get; }

    /// <summary>What was noted; of a game that is really played the last lines.</summary>
    public List<string> Log { get; } = [];

    /// <summary>Decides the game: one extra draw changes every later tile.</summary>
    public Random GameRandom { get; }

    /// <summary>For sparkles, shakes and whatever no rule depends on.</summary>
    public Random VisualRandom { get; }

    /// <summary>Every line written to the log, as it comes.</summary>
    public event Action<string> Logged = _ => { };

    /// <summary>The run's one <typeparamref name="T"/>, made at first use from its constructor without arguments or with the run.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Get<T>() where T : class
    {
        int number = TypeNumber<T>.Value;
        return number < things.Count && things[number] is { } thing ? Unsafe.As<T>(thing) : MakeThing<T>(number);
    }

    /// <summary>Gives the run's <typeparamref name="T"/> before its first use.</summary>
    public void Set<T>(T thing) where T : class
    {
        int number = TypeNumber<T>.Value;
        while (things.Count <= number) things.Add(null);
        things[number] = thing;
        if (thing is IDisposable disposable) disposables.Add(disposable);
    }

    T MakeThing<T>(int number) where T : class
    {
        try { Set(Maker<T>.Make(this)); }
        catch (TargetInvocationException e) when (e.InnerException != null)
        {
            ExceptionDispatchInfo.Throw(e.InnerException);
        }
        return (T)things[number]!;
    }

    /// <summary>PERF: found once a type. A constructor that is looked up and called anew in each run is compiled anew as well.</summary>
    static class Maker<T>
    {
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

        static readonly ConstructorInvoker? withRun = InvokerOf(typeof(Run)), plain = InvokerOf();

        static ConstructorInvoker? InvokerOf(params Type[] arguments) =>
            typeof(T).GetConstructor(Any, arguments) is { } constructor ? ConstructorInvoker.Create(constructor) : null;

        public static T Make(Run run) => (T)(withRun?.Invoke(run) ?? plain?.Invoke()
            ?? throw new InvalidOperationException($"{typeof(T).Name} has no constructor without arguments or with a run: give the run one by Set."));
    }

    static class TypeNumber<T>
    {
        public static readonly int Value = Interlocked.Increment(ref typeNumbers) - 1;
    }

    /// <summary>Makes this the thread's run until the returned value is disposed.</summary>
    public Entered Enter() => new(this);

    public readonly struct Entered : IDisposable
    {
        readonly Run? before;
        readonly SynchronizationContext? contextBefore;

        internal Entered(Run run)
        {
            before = current;
            contextBefore = SynchronizationContext.Current;
            current = run;
            SynchronizationContext.SetSynchronizationContext(run.posts);
        }

        public void Dispose()
        {
            current = before;
            SynchronizationContext.SetSynchronizationContext(contextBefore);
        }
    }

    /// <summary>Input, sound and drawing hook themselves into the frame here.</summary>
    public event Action ReadInput = () => { };
    public event Action<double> MovePuppets = _ => { };
    public event Action LayOut = () => { };
    public event Action Draw = () => { };

    /// <summary>One frame.</summary>
    /// <param name="isSeen">False: another one follows at once, before anything is drawn.</param>
    public void Step(double seconds = 1 / 60.0, bool isSeen = true)
    {
        Clock.Advance(seconds);
        ReadInput();
        while (Clock.TakePhysicsStep())
        {
            Phases.Run(Phase.PhysicsStep);
            Routines.Resume(WaitKind.Step);
        }
        Phases.Run(Phase.Frame);
        Phases.CallPendingStarts();
        Routines.Resume(WaitKind.Frames);
        Phases.CallPendingStarts();
        Tweens.Move(Clock.Delta, Clock.RealDelta);
        MovePuppets(Clock.Delta);
        Phases.Run(Phase.LateFrame);
        Phases.CallPendingStarts();
        isLaidOut = isSeen && !Setup.Unseen;
        if (isLaidOut) LayOut();
        if (isSeen) Draw();
        Routines.Resume(WaitKind.EndOfFrame);
        RemoveDestroyed();
        Scenes.StandReadyScenes();
        Clock.FireTimers();
        posts.RunAll();
    }

    /// <summary>For who needs to know where things are after a frame that nobody saw.</summary>
    internal void LayOutUnseen()
    {
        if (!isLaidOut) LayOut();
    }

    /// <summary>While the window is hidden no time passes, but requests and savings still come to their end.</summary>
    public void RunWhileHidden() => posts.RunAll();

    /// <summary>Many frames, as fast as they go.</summary>
    public void Play(double seconds)
    {
        int frames = (int)Math.Round(seconds * 60);
        while (frames > 0)
            if (StepOrWait()) frames--;
    }

    /// <summary>Plays an async body to its end. Simulated time stands still while it waits for work outside.</summary>
    public void Play(Func<Task> body)
    {
        using var here = Enter();
        var task = body();
        while (!task.IsCompleted) StepOrWait();
        task.GetAwaiter().GetResult();
    }

    /// <summary>Plays until something holds; false when it did not within the given seconds.</summary>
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

    /// <returns>False: no time has passed. A slow disk would make a simulated second shorter if that counted as a frame.</returns>
    bool StepOrWait()
    {
        using var here = Enter();
        bool steps = outside == 0 || Setup.RealTime;
        if (steps) Step();
        else
        {
            posts.WaitForWork();
            posts.RunAll();
        }
        return steps;
    }

    /// <summary>Real work outside the run: a request, the disk. The clock of a simulated run waits for it.</summary>
    public async Task<T> ExternalWork<T>(Task<T> work)
    {
        outside++;
        try { return await work; }
        finally { outside--; }
    }

    /// <summary>From any thread; runs at the end of a frame, in order.</summary>
    public void Post(Action work) => posts.Post(_ => work(), null);

    /// <summary>Lets a task go on its own; an error is logged instead of vanishing.</summary>
    public async void Watch(Task task, string what)
    {
        try { await task; }
        catch (Exception e) { Report(e, what); }
    }

    public void Note(string line)
    {
        // Servers' replies stand in there: an evening of them would fill tens of megabytes. Trials read it whole.
        if (Setup.RealTime && Log.Count == MostLines) Log.RemoveRange(0, MostLines / 2);
        Log.Add(line);
        Logged(line);
    }

    /// <summary>An error of game code: logged by name, thrown on in a strict run.</summary>
    public void Report(Exception error, string where)
    {
        if (Setup.Strict) ExceptionDispatchInfo.Throw(error);
        Note($"error in {where}: {error}");
    }

    internal long NextNumber() => ++created;

    internal void RemoveAtFrameEnd(SceneObject o) => removals.Add(o);

    void RemoveDestroyed()
    {
        for (int i = 0; i < removals.Count; i++) removals[i].FinishDestroy();
        removals.Clear();
    }

    public void TellPaused(bool now) => Phases.Tell(c => c.TellPaused(now));
    public void TellFocused(bool now) => Phases.Tell(c => c.TellFocused(now));
    public void TellQuitting() => Phases.Tell(c => c.TellQuitting());

    public void Dispose()
    {
        using (Enter())
        {
            Root.DestroyNow();
            for (int i = disposables.Count - 1; i >= 0; i--) disposables[i].Dispose();
            disposables.Clear();
        }
    }
}
