using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The higher maximum of hearts that a gift brings until the season ends. It goes by the game's own season, not the server's.</summary>
static class SeasonHearts
{
    const FeaturesType Me = FeaturesType.SeasonPass;
    const string OldEndKey = "saeson_pass_increase_heart_end_time";  // SAVE: older versions stored an end of its own

    static MaxHeartLogic Logic => MainContainer.MaxHeartLogic;

    public static int MaxWithBonus
    {
        get
        {
            Logic.FindOrMake(Me);
            return Logic.GetMaxHeartWhenFeatureGetsActivated(Me);
        }
    }

    public static MaxHeartModel MakeModel() => new(Me, SeasonPassPref.IsActive && SeasonPassConfig.Local.SeasonPassStepInfos.Any(HasGivenHearts), SeasonPassConfig.Local.AddedMaxHeartCount);

    static bool HasGivenHearts(SeasonPassStepInfo step) => step.Step <= SeasonPassPref.CurrentStep
        && (step.FreeReward.IncreaseHeart && SeasonPassPref.IsFreeRewardClaimed(step.Step)
            || step.VIPReward.IncreaseHeart && SeasonPassPref.IsVIP && SeasonPassPref.IsVipRewardClaimed(step.Step));

    public static void SwitchOn() => Logic.FindOrMake(Me).IsActive = true;

    /// <summary>Another season is stored, or none.</summary>
    public static void Follow()
    {
        Logic.FindOrMake(Me).IsActive = MakeModel().IsActive;
        Logic.EvaluateAndSetMaxHeart();
        Run.Current.Get<Prefs>().Delete(OldEndKey);
    }
}
