namespace Wemble.AdsAnalytics;

/// <summary>Reports one event with all its parameters. Without amounts it is a gain of nothing.</summary>
public static class AdjustEvents
{
    public static void Match<T>(MatchEventRequirement requirement) where T : MatchEvent, new() => Send(new T(), requirement);

    public static void Adv<T>(VideoAdType zone, SinkAndSourceData? amounts = null) where T : AdvEvent, new() => Send(new T(), new(amounts ?? new(), zone));

    public static void Sponsor<T>(int liveOpsId, SinkAndSourceData? amounts = null) where T : SponsorEvent, new() => Send(new T(), new(amounts ?? new(), liveOpsId));

    public static void Purchase<T>(PurchaseAdjustData purchase, SinkAndSourceData? amounts = null) where T : PurchaseEvent, new() =>
        Send(new T(), new(amounts ?? new(), purchase));

    /// <summary>A report that can't be made is logged, and never ends its caller's work.</summary>
    static void Send<T>(AdjustEvent<T> kind, T requirement) where T : EventRequirement
    {
        try
        {
            var services = DependencyInjector.Instance!;
            var record = services.GetDependency<IAdjustEventDataFactory>()!.CreateDefaultAdjustEventData(kind, requirement);
            services.GetDependency<IEventService>()!.SendEvent(record);
        }
        catch (Exception e) { Run.Current.Note($"{kind.GetType().Name} was not reported: {e.Message}"); }
    }
}
