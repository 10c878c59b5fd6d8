namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports events with detailed parameters to Adjust. The amounts say what the player gains or spends. Without them, all amounts are
/// reported as 0.
/// </summary>
public static class AdjustEvents
{
    public static void Match<T>(MatchEventRequirement values) where T : MatchEvent, new() => Send(new T(), values);

    public static void Adv<T>(VideoAdType zone, SinkAndSourceData? amounts = null) where T : AdvEvent, new() =>
        Send(new T(), new(amounts ?? new(), zone));

    public static void Sponsor<T>(int liveOpsId, SinkAndSourceData? amounts = null) where T : SponsorEvent, new() =>
        Send(new T(), new(amounts ?? new(), liveOpsId));

    public static void Purchase<T>(PurchaseAdjustData purchase, SinkAndSourceData? amounts = null) where T : PurchaseEvent, new() =>
        Send(new T(), new(amounts ?? new(), purchase));

    /// <summary>Errors are only logged, so that a failed report never stops the caller.</summary>
    static void Send<T>(AdjustEvent<T> kind, T values) where T : EventRequirement
    {
        try
        {
            var services = DependencyInjector.Instance!;
            var record = services.GetDependency<IAdjustEventDataFactory>()!.CreateDefaultAdjustEventData(kind, values);
            services.GetDependency<IEventService>()!.SendEvent(record);
        }
        catch (Exception e) { Run.Current.Note($"{kind.GetType().Name} was not reported: {e.Message}"); }
    }
}
