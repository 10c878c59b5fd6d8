using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>What outlasts a pass: its lessons, and the gifts that wait after its end. SAVE: the key names.</summary>
public static class MiniSeasonPassPref
{
    const string Start = "miniseason_pass_", LeftoversKey = Start + "not_claimed_rewards";

    public static bool IsCoreTutorialShown { get => Is("core_tutorial_shown"); set => Set("core_tutorial_shown", value); }
    public static bool WelcomeTutorialDone { get => Is("welcome_tutorial_done"); set => Set("welcome_tutorial_done", value); }
    public static bool InitialGoldenRewardsTutorialDone { get => Is("intial_golden_rewards_tutorial_done"); set => Set("intial_golden_rewards_tutorial_done", value); }
    public static bool InitialRewardsTutorialDone { get => Is("intial_rewards_tutorial_done"); set => Set("intial_rewards_tutorial_done", value); }
    public static bool ProgressBarTutorialDone { get => Is("progress_bar_tutorial_done"); set => Set("progress_bar_tutorial_done", value); }
    public static bool GoldenTicketTutorialDone { get => Is("golden_ticket_tutorial_done"); set => Set("golden_ticket_tutorial_done", value); }
    public static bool IsMetaTutorialDone { get => Is("meta_tutorial_done"); set => Set("meta_tutorial_done", value); }

    public static List<RewardItem> NotClaimedRewards
    {
        get => Stored.JsonOrNew<List<RewardItem>>(LeftoversKey);
        set => Stored.SetJsonWithNulls(LeftoversKey, value);
    }

    public static void ForgetLessons() => IsCoreTutorialShown = WelcomeTutorialDone = InitialGoldenRewardsTutorialDone = InitialRewardsTutorialDone =
        ProgressBarTutorialDone = GoldenTicketTutorialDone = IsMetaTutorialDone = false;

    /// <summary>One item of each kind. Endless boosters go where plain ones of their kind stand beside them.</summary>
    public static List<RewardItem> GetPackedReward(IEnumerable<RewardItem> rewards)
    {
        var packed = rewards.GroupBy(item => item.Type).Select(kind => new RewardItem(kind.Key, kind.Sum(item => item.Value))).ToList();
        return packed.FindAll(item => PlainOf(item.Type) is not { } plain || !packed.Exists(other => other.Type == plain));
    }

    static RewardType? PlainOf(RewardType endless) => endless switch
    {
        RewardType.InfiniteBomb => RewardType.Bomb,
        RewardType.InfiniteRocket => RewardType.Rocket,
        RewardType.InfinitePinwheel => RewardType.Pinwheel,
        _ => null,
    };

    static bool Is(string name) => Stored.Bool(Start + name);

    static void Set(string name, bool value) => Stored.Set(Start + name, value);
}
