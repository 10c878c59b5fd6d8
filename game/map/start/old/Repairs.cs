using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Jobs that repair saved games after faults of earlier versions. Each repair runs once for an installation. SAVE: the keys must not
/// change.
/// </summary>
static class Repairs
{
    static MapServices Map => MapServices.Current;

    /// <summary>
    /// Gives the robots of steps 14 and 24 of the season pass to all players with a premium pass who have reached these steps.
    /// </summary>
    public static MapJob RobotSeasonPass => Once("RobotSeasonPassBugFix", "RobotSeasonPass_BugFix", () =>
    {
        if (!SeasonPassPref.IsVIP) return;
        if (SeasonPassPref.CurrentStep >= 24) GivePrize("RobotGolBaghali");
        if (SeasonPassPref.CurrentStep >= 14) GivePrize("RobotGolAfarin");
    });

    /// <summary>Marks all rewards of the season pass as not claimed.</summary>
    public static MapJob SeasonPassSteps => Once("SeasonPassValidateStep", "SeasonPass_Simorgh_Step_BugFix", () =>
    {
        int stepCount = Run.Current.Get<MapSockets>().SeasonSteps.GetAll().FirstOrDefault();
        for (int step = 0; step < stepCount; step++)
        {
            SeasonPassPref.SetVipRewardClaimed(step, false);
            SeasonPassPref.SetFreeRewardClaimed(step, false);
        }
    });

    /// <summary>Creates a job that runs only once. The changes reach the disk together with the mark that the job is done.</summary>
    public static MapJob Once(string name, string doneKey, Action action) => new(name, () =>
    {
        if (PlayerPrefHelper.GetBool(doneKey)) return;
        action();
        PlayerPrefHelper.SetBool(doneKey, true);
        Run.Current.Get<Prefs>().Save();
    });

    static void GivePrize(string element)
    {
        var claimableVariations = Map.Config<ClaimRepository>().GetConfigFromFeatureRepository(element).claimableVariations;
        Map.Claim.SetClaim(element, claimableVariations[0].index, true);
        Map.Visibility.SetVisibleState(element, true);
        Map.Database.SaveNow(element);
    }
}
