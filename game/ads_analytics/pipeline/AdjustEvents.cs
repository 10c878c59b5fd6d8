namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports events with detailed parameters to Adjust. The amounts say what the player gains or spends. Without them, all amounts are
/// reported as 0.
/// </summary>
public static class AdjustEvents
{
    public static void Match<T>(MatchEventRequirement values) where T : MatchEvent, new() => Send(new T(), values);

    public static void Adv<T>(VideoAdType placement, SinkAndSourceData? amounts = null) where T : AdvEvent, new() =>
        Send(new T(), new AdvEventRequirement(amounts ?? new(), placement));

    public static void Sponsor<T>(int liveOpsId, SinkAndSourceData? amounts = null) where T : SponsorEvent, new() =>
        Send(new T(), new SponsorEventRequirement(amounts ?? new(), liveOpsId));

    public static void Purchase<T>(PurchaseAdjustData purchase, SinkAndSourceData? amounts = null) where T : PurchaseEvent, new() =>
        Send(new T(), new PurchaseEventRequirement(amounts ?? new(), purchase));

    /// <summary>Errors are only logged, so that a failed report never stops the caller.</summary>
    static void Send<TValues>(AdjustEvent<TValues> kind, TValues values) where TValues : EventRequirement
    {
        try
        {
            var services = DependencyInjector.Instance!;
            var data = services.GetDependency<IAdjustEventDataFactory>()!.CreateDefaultAdjustEventData(kind, values);
            services.GetDependency<IEventService>()!.SendEvent(data);
        }
        catch (Exception e) { Run.Current.Note($"{kind.GetType().Name} was not reported: {e.Message}"); }
    }
}
