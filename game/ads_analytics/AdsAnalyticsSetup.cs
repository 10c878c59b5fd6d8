namespace Wemble.AdsAnalytics;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class AdsAnalyticsSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Get<ReportSender>();  // listens from the first report on
        run.Get<DebugSockets>().Options.Add(FeaturesType.Adverts, new AdOptions(run));
        run.Get<CloudSockets>().ExcludeFromGarden(Enum.GetNames<VideoAdType>());  // what the server said of each place
        var events = new EventService();
        events.AddSender(new AdjustEventSender(run));
        var services = DependencyInjector.Instance!;
        services.Bind<IAdjustEventDataFactory>(new AdjustEventDataFactory());
        services.Bind<IEventService>(events);
        services.Bind<IAdService>(run.Get<AdService>());
    }
}
