using Wemble.AdsAnalytics;

namespace Wemble.Splash;

/// <summary>Reports each start of the game, and the player's first start.</summary>
public static class StartReports
{
    /// <summary>True until the reports of the player's first start have been sent.</summary>
    public static bool IsFirstStart => !Tracker.Adjust.IsEventSent(TrackingEvents.Current.AdjustFirstOpen);

    /// <summary>Sends the reports. If that fails, the game starts nevertheless.</summary>
    public static void TrySend()
    {
        try { Send(); }
        catch (Exception e) { Run.Current.Report(e, "the reports of a start"); }
    }

    static void Send()
    {
        var names = TrackingEvents.Current;
        AnalyticsSession.Begin(Run.Current);
        if (IsFirstStart) SendFirstOpen();
        FirebaseAnalytics.AppOpen();
        Tracker.Adjust.SendEventOnce(names.AdjustFirstOpen);
        Tracker.Adjust.SendEvent(names.AdjustAppOpen);
        Tracker.Metrix.SendEventOnce(names.MetrixFirstOpen);
        Tracker.Metrix.SendEvent(names.MetrixAppOpen);
    }

    static void SendFirstOpen()
    {
        AnalyticsSourceSink.Source(Currencies.Coin, 0, AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartFirstSession);
        FlurryPrefs.InstallDate = FlurryPrefs.GetCurrentEpoch();
        FirebaseAnalytics.FirstOpen();
    }
}
