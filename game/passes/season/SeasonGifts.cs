using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>Which of the season's gifts can be taken, and taking them. A claim's mark and what it gives are stored together; the show follows.</summary>
public static class SeasonGifts
{
    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static RewardSource Source => new("Misc", "SeasonPass");
    static SeasonPassConfig Config => Pass.SeasonPassConfig;
    static IEnumerable<SeasonPassStepInfo> Reached => Config.OrdinarySteps.Where(step => step.Step <= SeasonPassPref.CurrentStep);

    /// <summary>How many mega prizes can be taken now.</summary>
    public static int MegaPrizesWaiting => SeasonPassPref.IsVIP ? SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward : 0;

    public static bool IsClaimed(int step, bool isVip) => isVip ? SeasonPassPref.IsVipRewardClaimed(step) : SeasonPassPref.IsFreeRewardClaimed(step);

    /// <param name="reached">The step on which the player is seen to stand.</param>
    public static CellState StateOf(int step, bool isVip, int reached) =>
        isVip && !SeasonPassPref.IsVIP ? CellState.Locked : IsClaimed(step, isVip) ? CellState.Taken : step <= reached ? CellState.Claimable : CellState.Ahead;

    public static bool CanClaim(int step, bool isVip) => StateOf(step, isVip, SeasonPassPref.CurrentStep) == CellState.Claimable;

    public static bool CheckIfHasUnclaimedReward() => MegaPrizesWaiting > 0 || Reached.Any(step => CanClaim(step.Step, isVip: false) || CanClaim(step.Step, isVip: true));

    /// <returns>Its goods, which are owed from now on.</returns>
    public static Debt Claim(SeasonPassStepInfo step, bool isVip)
    {
        var reward = step.Reward(isVip);
        if (isVip) SeasonPassPref.SetVipRewardClaimed(step.Step, true);
        else SeasonPassPref.SetFreeRewardClaimed(step.Step, true);
        KeepForGood(reward);
        if (reward.Has5ExtraMove) MainContainer.MetaInventory.Booster5ExtraMoves++;
        if (reward.IncreaseHeart) SeasonHearts.SwitchOn();
        if (!isVip && step.Step == 0) SeasonPassAnalytics.SeasonPassStarted();
        return MainContainer.OwedRewards.Owe(Source, reward.Goods);
    }

    /// <returns>Null while none waits.</returns>
    public static Debt? ClaimMegaPrize()
    {
        if (MegaPrizesWaiting is not (> 0 and var times) || Config.MegaPrize is not { } mega) return null;
        SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward = 0;
        return MainContainer.OwedRewards.Owe(Source, mega.VIPReward.ChestReward.Select(item => item with { Value = item.Value * times }));
    }

    /// <summary>The season is over: coins and boosters lapse. Medals that never got into the bar count too.</summary>
    public static void ClaimRemainedRewards()
    {
        var pass = MainContainer.SeasonPassContainer;
        pass.Place = Config.GetTrack().Transfer(pass.Place);
        foreach (var step in Reached)
        {
            if (CanClaim(step.Step, isVip: false)) KeepForGood(step.FreeReward);
            if (CanClaim(step.Step, isVip: true)) KeepForGood(step.VIPReward);
        }
    }

    /// <summary>The ledger owes a garden's prize until its scene begins. At the season's end it comes without a tap; a claim counts as played by its goods.</summary>
    static void KeepForGood(SeasonPassReward reward)
    {
        if (reward.ProfilePicture) SeasonPassPref.SetProfilePicSnowSeason(reward.ProfilePictureKey);
        if (reward.HasTaskItem) MainContainer.OwedRewards.OweWithoutPlaying(null, new RewardItem(RewardType.Cosmetic, 1) { TaskModel = reward.GetTaskItemModel() });
    }

    public static void TakeBackClaims(Func<int, bool> isWrong)
    {
        foreach (int step in Config.SeasonPassStepInfos.Select(step => step.Step).Where(isWrong))
        {
            if (SeasonPassPref.IsFreeRewardClaimed(step)) SeasonPassPref.SetFreeRewardClaimed(step, false);
            if (SeasonPassPref.IsVipRewardClaimed(step) && !Pass.Tickets.HasBrought(Pass.Period.StartTime ?? default, step)) SeasonPassPref.SetVipRewardClaimed(step, false);
        }
    }
}
