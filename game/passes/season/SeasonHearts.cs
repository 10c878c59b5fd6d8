using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>
/// The bonus that raises the maximum of hearts until the season ends. The player gets it with a gift of the season. Its size, and the gifts
/// that bring it, are read from the season that ships with the game, even if the server has sent another.
/// </summary>
static class SeasonHearts
{
    const FeaturesType ThisFeature = FeaturesType.SeasonPass;
    const string OldEndKey = "saeson_pass_increase_heart_end_time";  // SAVE: older versions stored the end of the bonus here

    static MaxHeartLogic Logic => MainContainer.MaxHeartLogic;

    /// <summary>The maximum of hearts with this bonus, even if the player hasn't got it yet.</summary>
    public static int MaxWithBonus
    {
        get
        {
            Logic.FindOrMake(ThisFeature);  // a bonus only counts once its model exists
            return Logic.GetMaxHeartWhenFeatureGetsActivated(ThisFeature);
        }
    }

    /// <summary>Describes the bonus to <see cref="MaxHeartLogic"/>. It is active if the player has it in the stored season.</summary>
    public static MaxHeartModel MakeModel()
    {
        bool isActive = SeasonPassPref.IsActive && SeasonPassConfig.Local.SeasonPassStepInfos.Any(HasGivenHearts);
        return new(ThisFeature, isActive, SeasonPassConfig.Local.AddedMaxHeartCount);
    }

    /// <summary>Whether the player has taken a gift of this step that raises the maximum.</summary>
    static bool HasGivenHearts(SeasonPassStepInfo step)
    {
        if (step.Step > SeasonPassPref.CurrentStep) return false;
        if (step.FreeReward.IncreaseHeart && SeasonPassPref.IsFreeRewardClaimed(step.Step)) return true;
        return step.VIPReward.IncreaseHeart && SeasonPassPref.IsVIP && SeasonPassPref.IsVipRewardClaimed(step.Step);
    }

    public static void Activate() => Logic.FindOrMake(ThisFeature).IsActive = true;

    /// <summary>Called when a season has begun, ended or been replaced: switches the bonus on or off to match the stored season.</summary>
    public static void UpdateForSeason()
    {
        Logic.FindOrMake(ThisFeature).IsActive = MakeModel().IsActive;
        Logic.EvaluateAndSetMaxHeart();
        Run.Current.Get<Prefs>().Delete(OldEndKey);
    }
}
