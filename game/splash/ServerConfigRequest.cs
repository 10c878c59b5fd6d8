namespace Wemble.Splash;

/// <summary>
/// Asks the server for the configuration. The start of the game waits eight seconds at most. A later answer is still used, in this run and
/// in the next ones.
/// </summary>
sealed class ServerConfigRequest(Run run)
{
    const int FirstLevelWithLocalCohort = 5;
    const double TimeoutSeconds = 8;

    /// <summary>Until when the start waits. Null before the request was made.</summary>
    double? waitsUntil;

    /// <summary>Whether the start has to wait for the answer.</summary>
    public bool BlocksStart => waitsUntil == null || run.Clock.Real < waitsUntil;

    /// <summary>Raised when the server has answered, and also when the request has failed.</summary>
    public event Action Ended = () => { };

    public void Begin()
    {
        // Players who have come this far without a cohort get one from the game itself.
        if (ABTestRepository.GetCohort() == null && MainContainer.MetaInventory.LastLevel >= FirstLevelWithLocalCohort)
            LocalCohort.ForceAndSelectCohort();
        waitsUntil = run.Clock.Real + TimeoutSeconds;
        run.Watch(Ask(), "the request for the configuration");
    }

    async Task Ask()
    {
        try { StartUpReply.TakeOver(await GameInfoAPI.AppInfoRequest(PlayerId)); }
        catch (Exception e) { StartUpReply.ReportFailure(e); }
        waitsUntil = double.NegativeInfinity;  // the start needn't wait any longer
        Ended();
    }

    /// <summary>The player's id. Developers can set another one, to get the configuration of that player.</summary>
    static string PlayerId =>
        ABTestShopCohortManager.HasUserInCohort ? ABTestShopCohortManager.UserCohortId ?? "" : ABTestRepository.GetAdvertisementId();
}
