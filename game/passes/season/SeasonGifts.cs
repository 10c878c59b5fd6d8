using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>
/// Says which gifts of the season the player can take, and gives them. Each step has a free gift and a golden one ("VIP"), which needs the
/// golden ticket. A gift and the mark that it is taken are saved together, before any animation.
/// </summary>
public static class SeasonGifts
{
    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static SeasonPassConfig Config => Pass.SeasonPassConfig;
    static IEnumerable<SeasonPassStepInfo> ReachedSteps => Config.OrdinarySteps.Where(step => step.Step <= SeasonPassPref.CurrentStep);

    /// <summary>How many mega prizes the player can take now. They need the golden ticket too.</summary>
    public static int ClaimableMegaPrizes => SeasonPassPref.IsVIP ? SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward : 0;

    public static bool IsClaimed(int step, bool isVip) =>
        isVip ? SeasonPassPref.IsVipRewardClaimed(step) : SeasonPassPref.IsFreeRewardClaimed(step);

    /// <param name="reachedStep">The step that the screen shows as reached. During an animation it is behind the stored one.</param>
    public static CellState StateOf(int step, bool isVip, int reachedStep)
    {
        if (isVip && !SeasonPassPref.IsVIP) return CellState.Locked;
        if (IsClaimed(step, isVip)) return CellState.Taken;
        return step <= reachedStep ? CellState.Claimable : CellState.Ahead;
    }

    public static bool CanClaim(int step, bool isVip) => StateOf(step, isVip, SeasonPassPref.CurrentStep) == CellState.Claimable;

    public static bool CheckIfHasUnclaimedReward() =>
        ClaimableMegaPrizes > 0 || ReachedSteps.Any(step => CanClaim(step.Step, isVip: false) || CanClaim(step.Step, isVip: true));

    /// <returns>The gift's rewards that are still to be credited, such as coins.</returns>
    public static Debt Claim(SeasonPassStepInfo step, bool isVip)
    {
        var reward = step.Reward(isVip);
        if (isVip) SeasonPassPref.SetVipRewardClaimed(step.Step, true);
        else SeasonPassPref.SetFreeRewardClaimed(step.Step, true);
        GiveKeepsakes(reward);
        if (reward.Has5ExtraMove) MainContainer.MetaInventory.Booster5ExtraMoves++;  // a debt can't contain it: it has no RewardType
        if (reward.IncreaseHeart) SeasonHearts.Activate();
        if (!isVip && step.Step == 0) SeasonPassAnalytics.SeasonPassStarted();  // reported with the first free gift
        return MainContainer.OwedRewards.Owe(source: null, reward.Goods);
    }

    /// <summary>Gives all mega prizes that the player has reached, as one gift.</summary>
    /// <returns>Null if there is none.</returns>
    public static Debt? ClaimMegaPrize()
    {
        int count = ClaimableMegaPrizes;
        if (count <= 0) return null;
        if (Config.MegaPrize is not { } megaPrize) return null;
        SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward = 0;
        var rewards = megaPrize.VIPReward.ChestReward.Select(item => item with { Value = item.Value * count });
        return MainContainer.OwedRewards.Owe(source: null, rewards);
    }

    /// <summary>
    /// Called at the end of the season. Gives the portraits and garden guests from all gifts that the player has earned and not taken. The
    /// coins and boosters in these gifts are lost.
    /// </summary>
    public static void ClaimRemainedRewards()
    {
        // Medals that the progress bar hasn't shown yet count too. They can move the player to a later step.
        Pass.PlaceOnTrack = Config.GetTrack().MoveAllMedalsToBars(Pass.PlaceOnTrack);
        foreach (var step in ReachedSteps)
        {
            if (CanClaim(step.Step, isVip: false)) GiveKeepsakes(step.FreeReward);
            if (CanClaim(step.Step, isVip: true)) GiveKeepsakes(step.VIPReward);
        }
    }

    /// <summary>Gives the parts of a gift that the player keeps after the season: the portrait, and the guest for the garden.</summary>
    static void GiveKeepsakes(SeasonPassReward reward)
    {
        if (reward.ProfilePicture) SeasonPassPref.SetProfilePicSnowSeason(reward.ProfilePictureKey);
        if (!reward.HasTaskItem) return;

        var guest = new RewardItem(RewardType.Cosmetic, 1) { TaskModel = reward.GetTaskItemModel() };
        MainContainer.OwedRewards.OweWithoutPlaying(source: null, guest);  // the player gets it when its scene begins
    }

    /// <summary>
    /// An old version didn't delete the claims of the season before, so the player couldn't take the same gifts again. This deletes them.
    /// </summary>
    /// <param name="mayHaveOldClaims">Gets the number of a step. Returns whether its claims may be from the season before.</param>
    public static void DeleteWrongClaims(Func<int, bool> mayHaveOldClaims)
    {
        foreach (int step in Config.SeasonPassStepInfos.Select(step => step.Step).Where(mayHaveOldClaims))
        {
            // The game doesn't store in which season the player took a free gift. In doubt, the player can take the gift again.
            if (SeasonPassPref.IsFreeRewardClaimed(step)) SeasonPassPref.SetFreeRewardClaimed(step, false);

            if (!SeasonPassPref.IsVipRewardClaimed(step)) continue;

            // The season's ticket stores which VIP gifts were taken with it. The player can't take these gifts again.
            bool isTakenWithTicketOfThisSeason = Pass.Tickets.IsGiftTaken(Pass.Period.StartTime ?? default, step);
            if (!isTakenWithTicketOfThisSeason) SeasonPassPref.SetVipRewardClaimed(step, false);
        }
    }
}
