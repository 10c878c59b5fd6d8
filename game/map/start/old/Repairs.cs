using Wemble.Meta;

namespace Wemble.Map;

/// <summary>What earlier versions got wrong, put right once in an installation's life. SAVE: the keys.</summary>
static class Repairs
{
    static MapServices Map => MapServices.Current;

    /// <summary>Premium players who had passed the robots' steps never got them.</summary>
    public static MapJob RobotSeasonPass => Once("RobotSeasonPassBugFix", "RobotSeasonPass_BugFix", () =>
    {
        if (!SeasonPassPref.IsVIP) return;
        if (SeasonPassPref.CurrentStep >= 24) Give("RobotGolBaghali");
        if (SeasonPassPref.CurrentStep >= 14) Give("RobotGolAfarin");
    });

    public static MapJob SeasonPassSteps => Once("SeasonPassValidateStep", "SeasonPass_Simorgh_Step_BugFix", () =>
    {
        int steps = Run.Current.Get<MapSockets>().SeasonSteps.Ask().FirstOrDefault();
        for (int step = 0; step < steps; step++)
        {
            SeasonPassPref.SetVipRewardClaimed(step, false);
            SeasonPassPref.SetFreeRewardClaimed(step, false);
        }
    });

    /// <summary>What the work stores is in one flush with its mark.</summary>
    public static MapJob Once(string name, string doneKey, Action work) => new(name, () =>
    {
        if (PlayerPrefHelper.GetBool(doneKey)) return;
        work();
        PlayerPrefHelper.SetBool(doneKey, true);
        Run.Current.Get<Prefs>().Save();
    });

    static void Give(string element)
    {
        Map.Claim.SetClaim(element, Map.Config<ClaimRepository>().GetConfigFromFeatureRepository(element).claimableVariations[0].index, true);
        Map.Visibility.SetVisibleState(element, true);
        Map.Database.SaveNow(element);
    }
}
