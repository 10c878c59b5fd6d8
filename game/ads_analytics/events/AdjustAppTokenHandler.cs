namespace Wemble.AdsAnalytics;

static class AdjustAppTokenHandler
{
    /// <summary>
    /// Reports the game's key to Adjust. This must come before all other events, so that Adjust knows to which game they belong.
    /// </summary>
    public static void SendAppKey(Run run)
    {
        var config = run.Get<Assets>().Load<AdjustConfig>("data/Adjsut/AdjustConfig");
        run.Get<EventJournal>().Add(new(Tracker.Adjust.Service, "start", config?.key ?? ""));
    }
}

/// <param name="key">Adjust's key for this game.</param>
sealed record AdjustConfig(string key);
