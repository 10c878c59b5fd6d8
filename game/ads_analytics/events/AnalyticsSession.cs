namespace Wemble.AdsAnalytics;

/// <summary>The services from the player's consent to the end of the run: they learn whose game this is, and where it was left.</summary>
public sealed class AnalyticsSession : Component
{
    /// <summary>Only the first call of a run counts.</summary>
    public static void Begin(Run run)
    {
        if (run.Root.FindBelow<AnalyticsSession>() == null) run.Scenes.KeepAcrossScenes(run.Root.Make("analytics", o => o.Add(new AnalyticsSession())));
    }

    protected override void Created()
    {
        Run.Get<ReportSender>().Begin();
        AdjustAppTokenHandler.HandOver(Run);
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);
        int market = (int)BuildInfo.GetDefault().marketType;
        AnalyticsWrapper.SendMarketName(market);
        AnalyticsWrapper.SendEvents(new(SortName: BuildInfo.GetMarketDimentionByType(market)));
    }

    protected override void LateFrame() => Run.Get<ReportSender>().Frame();

    protected override void Quitting() => GameAnalytics.SendSessionEndCustomEvent(MainContainer.MetaInventory.LastLevel, AnalyticsPref.GetLastLocation());
}
