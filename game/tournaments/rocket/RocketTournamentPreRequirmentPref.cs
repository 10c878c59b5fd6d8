namespace Wemble.Tournaments;

/// <summary>The ticket: what must be collected before a race can be joined. SAVE: the key names.</summary>
public static class RocketTournamentPreRequirmentPref
{
    /// <summary>From joining on.</summary>
    public static bool IsPreRequirmentPassed { get => Stored.Bool("rt_pre_passed"); set => Stored.Set("rt_pre_passed", value); }

    /// <summary>The player has seen the ticket full.</summary>
    public static bool IsJoinToTournamentActive { get => Stored.Bool("rt_is_join_button_active"); set => Stored.Set("rt_is_join_button_active", value); }
    public static int ItemCollected { get => Stored.Count("rt_pre_collected"); set => Stored.SetCount("rt_pre_collected", value); }

    /// <summary>The count that the ticket's dialog has shown.</summary>
    public static int ItemCollectedLastOpen { get => Stored.Count("rt_pre_last_open"); set => Stored.SetCount("rt_pre_last_open", value); }

    public static void CleatAfterFinished() => Stored.Delete("rt_pre_passed", "rt_is_join_button_active", "rt_pre_collected", "rt_pre_last_open", "rt_pre_info_shown");
}
