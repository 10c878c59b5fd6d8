namespace Wemble.AdsAnalytics;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class AdsAnalyticsSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Get<ReportSender>();  // listens from the first report on
        run.Get<DebugSockets>().Options.Add(FeaturesType.Adverts, new AdOptions(run));
        var events = new EventService();
        events.AddSender(new AdjustEventSender(run));
        DependencyInjector.Instance!.Bind<IEventService>(events);
        DependencyInjector.Instance.Bind<IAdService>(run.Get<AdService>());
    }
}
