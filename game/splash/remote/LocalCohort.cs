using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;

namespace Wemble.Splash;

/// <summary>
/// Chooses a random cohort for a player who hasn't got one from the server. The player keeps it until the server names another.
/// </summary>
public static class LocalCohort
{
    /// <summary>Chooses a random cohort, reports it, and stores the configuration that the game has for it.</summary>
    public static void ForceAndSelectCohort()
    {
        var cohorts = CohortJsonConfig.GetDefault();
        ABTestRepository.SaveCohort(cohorts.GetRandomCohort());
        string name = ABTestRepository.GetCohort()!;
        GameAnalytics.SendCohort(name);
        string json = cohorts.FindCohortData(name).json;
        if (string.IsNullOrWhiteSpace(json)) GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Local Cohort Failed!");
        else StoreConfig(json);
    }

    static void StoreConfig(string json)
    {
        try { CohortHelper.LoadCohortDataFromJson(JsonNode.Parse(json)!.AsObject()); }
        catch (Exception e)
        {
            Run.Current.Note($"Cohort local load failed! {e.Message}");
            CohortHelper.LoadCohortDataFromJson([]);  // deletes the sections that were stored before the error
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Local Cohort :{e.Message}");
        }
    }
}
