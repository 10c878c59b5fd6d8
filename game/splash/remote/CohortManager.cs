namespace Wemble.Splash;

/// <summary>
/// Asks the server for the player's cohort if the game was opened without the splash. The game doesn't wait for the answer.
/// </summary>
public sealed class CohortManager : Component
{
    const int LastLevelWithoutCohort = 2;

    protected override void Started()
    {
        if (ABTestRepository.IsLoadFromJson) return;
        if (MainContainer.MetaInventory.LastLevel > LastLevelWithoutCohort && ABTestRepository.GetCohort() == null)
            LocalCohort.ForceAndSelectCohort();
        Run.Watch(Ask(), "the request for the player's group");
    }

    static async Task Ask()
    {
        if (!ABTestRepository.HasAdvertisementId()) await PlayerIdentity.RequestAdvertisementId();
        try { StartUpReply.TakeOver(await GameInfoAPI.AppInfoRequest(ABTestRepository.GetAdvertisementId()), withConfig: false); }
        catch (Exception e) { StartUpReply.ReportFailure(e); }
    }
}
