namespace Wemble.AdsAnalytics;

/// <summary>The attribution service hears whose events follow before the first of them.</summary>
static class AdjustAppTokenHandler
{
    public static void HandOver(Run run) =>
        run.Get<EventJournal>().Add(new(Tracker.Adjust.Service, "start", run.Get<Assets>().Load<AdjustConfig>("data/Adjsut/AdjustConfig")?.key ?? ""));
}

/// <param name="key">The name that the service has given to this game.</param>
sealed record AdjustConfig(string key);
