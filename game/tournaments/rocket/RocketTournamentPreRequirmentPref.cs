namespace Wemble.Tournaments;

/// <summary>Saved data of the ticket that players fill with items before they can join a race. SAVE: don't change the key names.</summary>
public static class RocketTournamentPreRequirmentPref
{
    /// <summary>True once the player has joined a race.</summary>
    public static bool IsPreRequirmentPassed { get => Stored.Bool("rt_pre_passed"); set => Stored.Set("rt_pre_passed", value); }

    /// <summary>True once the player has seen that the ticket is full. They can join a race from then on.</summary>
    public static bool IsJoinToTournamentActive
    {
        get => Stored.Bool("rt_is_join_button_active");
        set => Stored.Set("rt_is_join_button_active", value);
    }
    public static int ItemCollected { get => Stored.Count("rt_pre_collected"); set => Stored.SetCount("rt_pre_collected", value); }

    /// <summary>The number of items that the ticket dialog showed last time.</summary>
    public static int ItemCollectedLastOpen { get => Stored.Count("rt_pre_last_open"); set => Stored.SetCount("rt_pre_last_open", value); }

    public static void CleatAfterFinished() =>
        Stored.Delete("rt_pre_passed", "rt_is_join_button_active", "rt_pre_collected", "rt_pre_last_open", "rt_pre_info_shown");
}
