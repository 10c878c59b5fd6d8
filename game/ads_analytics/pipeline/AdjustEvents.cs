using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>Reports one event with all its parameters. Without amounts it is a gain of nothing.</summary>
public static class AdjustEvents
{
    const string BaseDirectoryPath = "AdjustEventConfigs";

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
            var config = LocalizationUtil.LoadSingleConfig<AdjustEventConfig>(BaseDirectoryPath, kind.GetConfigAddress())
                ?? throw new FileNotFoundException($"{BaseDirectoryPath} lacks {kind.GetConfigAddress()}.");
            DependencyInjector.Instance!.GetDependency<IEventService>()!.SendEvent(kind.SetEventData(requirement, config));
        }
        catch (Exception e) { Run.Current.Note($"{kind.GetType().Name} was not reported: {e.Message}"); }
    }
}
