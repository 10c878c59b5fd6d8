namespace Wemble.Foundation;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class FoundationSetup
{
    public static void Register(Run run)
    {
        run.Get<Prefs>();  // opens its file on another thread, while the rest is made ready
        using var here = run.Enter();
        run.Scenes.Keep(run.Root.Make("scheduler", o => MainContainer.InjectMethodTimeScheduler(o.Add<MethodTimeScheduler>())));
        run.Scenes.Keep(run.Root.Make("Dependency Injection", o => DependencyInjector.Initialize(new MainDependencyInjector(o))));
    }
}
