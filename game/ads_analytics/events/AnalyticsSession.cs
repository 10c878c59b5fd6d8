namespace Wemble.AdsAnalytics;

/// <summary>
/// Exists from the player's consent until the game is closed. Starts the sending of reports, keeps it running, and reports the end of the
/// session.
/// </summary>
public sealed class AnalyticsSession : Component
{
    /// <summary>Starts the session. Further calls in the same run do nothing.</summary>
    public static void Begin(Run run)
    {
        if (run.Root.FindBelow<AnalyticsSession>() != null) return;
        var session = run.Root.Make("analytics", o => o.Add(new AnalyticsSession()));
        run.Scenes.KeepAcrossScenes(session);
    }

    protected override void Created()
    {
        Run.Get<ReportSender>().Begin();
        AdjustAppTokenHandler.SendAppKey(Run);
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);  // sessions usually begin on the map
        ReportStore();
    }

    /// <summary>Tells two report services, GameAnalytics and Metrix, for which store the game was built.</summary>
    static void ReportStore()
    {
        int storeNumber = (int)BuildInfo.GetDefault().marketType;
        AnalyticsWrapper.SendMarketName(storeNumber);  // sends the name of the store with this number to GameAnalytics
        string storeName = BuildInfo.GetMarketDimentionByType(storeNumber);
        AnalyticsWrapper.SendEvents(MetrixEventData.OfStore(storeName));
    }

    protected override void LateFrame() => Run.Get<ReportSender>().Frame();

    protected override void Quitting() =>
        GameAnalytics.SendSessionEndCustomEvent(MainContainer.MetaInventory.LastLevel, AnalyticsPref.GetLastLocation());
}
