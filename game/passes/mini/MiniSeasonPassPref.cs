using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>
/// Stored values that stay when a mini pass ends: which tutorials the player has seen, and the gifts of ended passes that they haven't got
/// yet. SAVE: don't change the key names.
/// </summary>
public static class MiniSeasonPassPref
{
    const string Prefix = "miniseason_pass_", LeftoversKey = Prefix + "not_claimed_rewards";

    public static bool IsCoreTutorialShown { get => Is("core_tutorial_shown"); set => Set("core_tutorial_shown", value); }
    public static bool WelcomeTutorialDone { get => Is("welcome_tutorial_done"); set => Set("welcome_tutorial_done", value); }
    public static bool InitialGoldenRewardsTutorialDone
    {
        get => Is("intial_golden_rewards_tutorial_done");
        set => Set("intial_golden_rewards_tutorial_done", value);
    }
    public static bool InitialRewardsTutorialDone
    {
        get => Is("intial_rewards_tutorial_done");
        set => Set("intial_rewards_tutorial_done", value);
    }
    public static bool ProgressBarTutorialDone { get => Is("progress_bar_tutorial_done"); set => Set("progress_bar_tutorial_done", value); }
    public static bool GoldenTicketTutorialDone
    {
        get => Is("golden_ticket_tutorial_done");
        set => Set("golden_ticket_tutorial_done", value);
    }
    public static bool IsMetaTutorialDone { get => Is("meta_tutorial_done"); set => Set("meta_tutorial_done", value); }

    public static List<RewardItem> NotClaimedRewards
    {
        get => Stored.JsonOrNew<List<RewardItem>>(LeftoversKey);
        set => Stored.SetJsonWithNulls(LeftoversKey, value);
    }

    public static void ResetTutorials()
    {
        IsMetaTutorialDone = false;
        GoldenTicketTutorialDone = false;
        ProgressBarTutorialDone = false;
        InitialRewardsTutorialDone = false;
        InitialGoldenRewardsTutorialDone = false;
        WelcomeTutorialDone = false;
        IsCoreTutorialShown = false;
    }

    /// <summary>Adds up rewards of the same type. For example, 2 bombs and 1 bomb become 3 bombs.</summary>
    public static List<RewardItem> GetPackedReward(IEnumerable<RewardItem> rewards)
    {
        var sums = rewards.GroupBy(item => item.Type).Select(group => new RewardItem(group.Key, group.Sum(item => item.Value))).ToList();

        // By the rules of the pass, the player gets either normal or infinite boosters of a kind. If both are there, the normal ones count.
        PreferNormal(RewardType.Bomb, RewardType.InfiniteBomb);
        PreferNormal(RewardType.Rocket, RewardType.InfiniteRocket);
        PreferNormal(RewardType.Pinwheel, RewardType.InfinitePinwheel);
        return sums;

        void PreferNormal(RewardType normal, RewardType infinite)
        {
            if (sums.Exists(item => item.Type == normal)) sums.RemoveAll(item => item.Type == infinite);
        }
    }

    static bool Is(string name) => Stored.Bool(Prefix + name);

    static void Set(string name, bool value) => Stored.Set(Prefix + name, value);
}
