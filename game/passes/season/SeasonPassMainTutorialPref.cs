using System.Collections.Immutable;

namespace Wemble.Passes;

/// <summary>
/// Which pages of the tutorial on the pass's screen the player has seen in this season. SAVE: don't change the key names.
/// </summary>
public static class SeasonPassMainTutorialPref
{
    public const string Welcome = "season_pass_welcome_tutorial_done",
        InitialGoldenRewards = "season_pass_intial_golden_rewards_tutorial_done",
        SpecialRewards = "season_pass_special_reward_tutorial_done", InitialRewards = "season_pass_intial_rewards_tutorial_done",
        ProgressBar = "season_pass_progress_bar_tutorial_done", GoldenTicket = "season_pass_golden_ticket_tutorial_done";

    public static readonly ImmutableArray<string> Pages =
        [Welcome, InitialGoldenRewards, SpecialRewards, InitialRewards, ProgressBar, GoldenTicket];

    public static bool IsDone(string page) => Stored.Bool(page);

    public static void SetDone(string page) => Stored.Set(page, true);
}
