namespace Wemble.AdsAnalytics;

/// <summary>Registers the services of this room.</summary>
static class AdsAnalyticsSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();  // DependencyInjector.Instance belongs to the current run
        run.Get<ReportSender>();  // created now, so that it gets all reports from the first one on
        run.Get<DebugSockets>().Options.Add(FeaturesType.Adverts, new AdOptions(run));
        string[] keysOfServerConfigs = Enum.GetNames<VideoAdType>();  // the server sends one for each type of video
        run.Get<CloudSockets>().ExcludeFromCloudSave(keysOfServerConfigs);
        var events = new EventService();
        events.AddSender(new AdjustEventSender(run));
        var services = DependencyInjector.Instance!;
        services.Bind<IAdjustEventDataFactory>(new AdjustEventDataFactory());
        services.Bind<IEventService>(events);
        services.Bind<IAdService>(run.Get<AdService>());
    }
}
