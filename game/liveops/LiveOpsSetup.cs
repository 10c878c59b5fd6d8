namespace Wemble.LiveOps;

/// <summary>Registers the services and dialogs of this folder.</summary>
static class LiveOpsSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();  // DependencyInjector needs a current run
        DependencyInjector.Instance!.Bind<ILiveOpsController>(new LiveOpsController());
        DependencyInjector.Instance.Bind<ILiveOpsDataCollectorController>(new LiveOpsDataCollectorController());
        run.Get<DebugSockets>().Options.Add(FeaturesType.LiveOps, new LiveOpsOptions());
        run.Get<Templates>().Register<ProfilePopup>(ProfilePopup.Path);
        run.Get<Templates>().Register<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
    }
}
