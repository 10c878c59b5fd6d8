namespace Wemble.Splash;

/// <summary>
/// Used when the game is opened without the splash. Asks the server for the player's cohort, and doesn't wait for the answer. Players who
/// have passed the first levels without a cohort get a random one first.
/// </summary>
public sealed class CohortManager : Component
{
    const int LastLevelWithoutCohort = 2;

    protected override void Started()
    {
        if (ABTestRepository.IsLoadFromJson) return;  // a developer has replaced the server's configuration by files
        if (MainContainer.MetaInventory.LastLevel > LastLevelWithoutCohort && ABTestRepository.GetCohort() == null)
            LocalCohort.ForceAndSelectCohort();
        Run.Watch(AskServer(), "the request for the player's group");
    }

    static async Task AskServer()
    {
        if (!ABTestRepository.HasAdvertisementId()) await PlayerIdentity.RequestAdvertisementId(reportsAllFailures: true);
        try { StartUpReply.TakeOverCohort(await GameInfoAPI.AppInfoRequest(ABTestRepository.GetAdvertisementId())); }
        catch (Exception e) { StartUpReply.ReportFailure(e); }
    }
}
