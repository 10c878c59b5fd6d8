namespace Wemble.Tournaments;

/// <summary>Saved data of the player's current Rocket Race. SAVE: don't change the key names.</summary>
public static class RocketTournamentPref
{
    public const string GiftsKey = "rt_gift_consumed";

    /// <summary>Save key for the last time the ranking opened by itself.</summary>
    public const string LastAutomaticOpeningKey = "rt_popup_leaderboard_last_time";

    /// <summary>The stored <see cref="ServerFinishTime"/> is never further ahead than this.</summary>
    static readonly TimeSpan maxTimeToServerFinish = TimeSpan.FromDays(60);

    /// <summary>True from the start of a race until the player has claimed its prize, or until its end if they haven't joined.</summary>
    public static bool IsActive { get => Stored.Bool("rt_active"); set => Stored.Set("rt_active", value); }
    public static bool IsUserJoined { get => Stored.Bool("rt_is_joined"); set => Stored.Set("rt_is_joined", value); }

    /// <summary>True if the race that the player has joined is over, and they haven't claimed the prize yet.</summary>
    public static bool MustClaim { get => Stored.Bool("rt_must_claim"); set => Stored.Set("rt_must_claim", value); }
    public static DateTimeOffset? StartTime { get => Stored.PastTime("rt_start"); set => Stored.Set("rt_start", value); }
    public static DateTimeOffset? FinishTime { get => Stored.EndTime("rt_finish", MaxTimeToEnd); set => Stored.Set("rt_finish", value); }

    /// <summary>Until when the server keeps the ranking.</summary>
    public static DateTimeOffset? ServerFinishTime
    {
        get => Stored.EndTime("rt_server_finish_time", maxTimeToServerFinish);
        set => Stored.Set("rt_server_finish_time", value);
    }

    /// <summary>
    /// The end time of the last race whose prize the player has claimed, in seconds since 1970. Stops them from joining that race again by
    /// setting the clock back.
    /// </summary>
    public static long ClaimedEnd { get => Stored.Long("rt_claimed_end"); set => Stored.SetLong("rt_claimed_end", value); }

    /// <summary>The server's name for the player's group.</summary>
    public static string? Name { get => Stored.Text("rt_name"); set => Stored.Set("rt_name", value); }

    /// <summary>The player's user name on the game server. Used to find their own row in the ranking.</summary>
    public static string? Username => Stored.Text("rt_username");

    /// <summary>The player's rank in the server's last reply, or -1 if there was none.</summary>
    public static int Rank { get => Stored.IntFromText("rt_rank", -1); set => Stored.SetIntAsText("rt_rank", value); }
    public static int Score { get => Stored.IntFromText("rt_score"); set => Stored.SetIntAsText("rt_score", value); }

    /// <summary>The score that the progress bar showed last time.</summary>
    public static int LastScore { get => Stored.IntFromText("rt_last_score"); set => Stored.SetIntAsText("rt_last_score", value); }

    /// <summary>Points that the player has won and the server hasn't confirmed.</summary>
    public static int ScoreMustSendToServer
    {
        get => Stored.Count("rt_score_must_send");
        set
        {
            Stored.SetCount("rt_score_must_send", value);
            Stored.Set("rt_data_must_send", value > 0);
        }
    }

    /// <summary>How many players a full group has.</summary>
    public static int MaxSize { get => Stored.Count("rt_max_size", min: 1); set => Stored.SetCount("rt_max_size", value, min: 1); }

    /// <summary>How many players were in the ranking when it was last loaded.</summary>
    public static int PlayerCount { get => Stored.Count("rt_record_count", MaxSize); set => Stored.SetCount("rt_record_count", value); }

    /// <summary>The player's league, starting at 1. It's kept when a race ends.</summary>
    public static int Category { get => Stored.Count("rt_league_cat", min: 1); set => Stored.SetCount("rt_league_cat", value, min: 1); }

    /// <summary>Whether the server has confirmed the player's last points and sent the final rank after the end of the race.</summary>
    public static bool IsUpdatedDataAfterFinishTime
    {
        get => Stored.Bool("rt_is_user_data_updated_after_finish_time");
        set => Stored.Set("rt_is_user_data_updated_after_finish_time", value);
    }

    /// <summary>The configuration of the current race, saved when it started. Later changes on the server don't affect it.</summary>
    public static RocketTournamentConfig? RunningConfig
    {
        get => Stored.CachedJson<RocketTournamentConfig>("rt_running_config");
        set => Stored.SetJson("rt_running_config", value);
    }

    static TimeSpan MaxTimeToEnd =>
        ContestTimes.MaxTimeToEnd(RunningConfig?.GeneratorInfo?.StartTime ?? 0, RunningConfig?.GeneratorInfo?.EndTimeLocal ?? 0);

    public static void ClearAllPrefs()
    {
        IsActive = false;
        Stored.Delete("rt_name", "rt_is_joined", "rt_start", "rt_finish", "rt_server_finish_time", "rt_must_claim", "rt_score_must_send",
            "rt_data_must_send", "rt_last_score", "rt_score", "rt_rank", GiftsKey, "rt_max_size", "rt_record_count",
            "rt_is_user_data_updated_after_finish_time", LastAutomaticOpeningKey, "rt_running_config");
    }
}
