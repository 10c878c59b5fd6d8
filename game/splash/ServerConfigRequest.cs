namespace Wemble.Splash;

/// <summary>
/// Asks the server for the configuration. The start waits for it only so long; a later answer still counts, from now on and for
/// the next starts.
/// </summary>
sealed class ServerConfigRequest(Run run)
{
    const int TryToGetServerConfigUntilLevel = 5;
    const double HoldsStartSeconds = 8;

    double? releasesAt;

    /// <summary>Answered, or taking too long.</summary>
    public bool HoldsStart => releasesAt is not { } end || run.Clock.Real < end;

    /// <summary>However it ended.</summary>
    public event Action Ended = () => { };

    public void Begin()
    {
        if (ABTestRepository.GetCohort() == null && MainContainer.MetaInventory.LastLevel >= TryToGetServerConfigUntilLevel) LocalCohort.ForceAndSelectCohort();
        releasesAt = run.Clock.Real + HoldsStartSeconds;
        run.Watch(Ask(), "the request for the configuration");
    }

    async Task Ask()
    {
        try { StartUpReply.TakeOver(await GameInfoAPI.AppInfoRequest(PlayerId)); }
        catch (Exception e) { StartUpReply.ReportFailure(e); }
        releasesAt = double.NegativeInfinity;
        Ended();
    }

    static string PlayerId =>
        ABTestShopCohortManager.HasUserInCohort ? ABTestShopCohortManager.UserCohortId ?? "" : ABTestRepository.GetAdvertisementId();
}
