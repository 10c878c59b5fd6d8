using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>The challenge that is offered or joined; the rest is in <see cref="TournamentPref"/>. SAVE: the key names.</summary>
public static class ChallengePref
{
    public const string GiftsKey = "tournament_gift_consumed";
    const string OfferKey = "tournament_current_active", OfferTimeKey = "tournament_current_active_save_time";

    static readonly TimeSpan offerKeeps = TimeSpan.FromMinutes(30);

    public static bool IsActive { get => Stored.Bool("tournament_active"); set => Stored.Set("tournament_active", value); }
    public static bool IsUserAddedToTournament { get => Stored.Bool("tournament_is_joined"); set => Stored.Set("tournament_is_joined", value); }
    public static bool IsClaimMode { get => Stored.Bool("tournament_is_claim_mode"); set => Stored.Set("tournament_is_claim_mode", value); }
    public static bool IsUserBaned { get => Stored.Bool("tournament_user_banned"); set => Stored.Set("tournament_user_banned", value); }
    public static bool IsUserPayEntry { get => Stored.Bool("tournament_pay_entry"); set => Stored.Set("tournament_pay_entry", value); }

    /// <summary>A claim has left, and its prize was not paid yet.</summary>
    public static bool IsClaimSent { get => Stored.Bool("tournament_claim_sent"); set => Stored.Set("tournament_claim_sent", value); }

    /// <summary>The last challenges whose prize was taken. A server that was restored from a backup has forgotten it, and offers them again.</summary>
    public static List<string> Claimed { get => Stored.Json<List<string>>("tournament_claimed") ?? []; set => Stored.SetJson("tournament_claimed", value); }

    public static string? CurrentTournamentName { get => Stored.Text("tournament_name"); set => Stored.Set("tournament_name", value); }
    public static DateTimeOffset? StartTime { get => Stored.Past("tournament_start"); set => Stored.Set("tournament_start", value); }
    public static DateTimeOffset? FinishTime { get => Stored.Until("tournament_finish", Longest); set => Stored.Set("tournament_finish", value); }
    public static int CurrentPosition { get => Stored.Count("tournament_current_pos"); set => Stored.SetCount("tournament_current_pos", value); }

    /// <summary>Counts blocks of four levels, 1 to 5.</summary>
    public static int CurrentHardTurn { get => Stored.Count("tournament_current_hard_level"); set => Stored.SetCount("tournament_current_hard_level", value); }

    /// <summary>The gold medals that the table's bar has shown.</summary>
    public static int LastMedalCount { get => Stored.Count("tournament_leaderboard_last_medal"); set => Stored.SetCount("tournament_leaderboard_last_medal", value); }

    /// <summary>Cups that the server has not confirmed.</summary>
    public static int ScoreIncreaseInServer
    {
        get => Stored.Count("tournament_score_increase_in_server");
        set
        {
            Stored.SetCount("tournament_score_increase_in_server", value);
            Stored.Set("tournament_is_score_sended", value <= 0);
        }
    }

    /// <summary>By gift codes, and not yet confirmed by the server. Where no contest runs they wait for the next.</summary>
    public static int GivenPoints { get => Stored.Count("tournament_given_points"); set => Stored.SetCount("tournament_given_points", value); }

    /// <summary>The boards of the present draw.</summary>
    public static List<int>? Levels { get => Stored.Json<List<int>>("tournament_selected_levels"); set => Stored.SetJson("tournament_selected_levels", value); }

    /// <summary>The challenge that was joined, for its prizes.</summary>
    public static ResponseChallengeInfo? Running
    {
        get => Stored.Kept<ResponseChallengeInfo>("tournament_current_running");
        set => Stored.SetJson("tournament_current_running", value);
    }

    static TimeSpan Longest => ContestTimes.Longest(Running?.StartTime ?? 0, Running?.FinishTime ?? 0);

    /// <summary>The challenge that can be joined. One that has ended, or was heard of half an hour ago, is forgotten.</summary>
    public static ResponseChallengeInfo? Offer
    {
        get
        {
            if (Stored.Kept<ResponseChallengeInfo>(OfferKey) is not { } offer || Stored.Past(OfferTimeKey) is not { } saved) return null;
            var now = Run.Current.Clock.Utc;
            if (now.ToUnixTimeSeconds() < offer.FinishTime && now <= saved + offerKeeps) return offer;
            Stored.Delete(OfferKey, OfferTimeKey);
            return null;
        }
        set
        {
            Stored.SetJson(OfferKey, value);
            Stored.Set(OfferTimeKey, Run.Current.Clock.Utc);
        }
    }

    /// <summary>The offer, the ban, and whether the contest is on the map, stay.</summary>
    public static void ResetCurrentTournament()
    {
        Stored.Delete(GiftsKey);
        (Levels, FinishTime, Running, CurrentTournamentName) = (null, null, null, null);
        IsUserAddedToTournament = IsClaimMode = IsUserPayEntry = IsClaimSent = false;
        CurrentHardTurn = LastMedalCount = CurrentPosition = TournamentPref.CurrentGoldMedal = TournamentPref.CurrentCup = 0;
        TournamentPref.CurrentLevel = TournamentPref.LastLevelPlayed = TournamentPref.LastLevelPlayedCount = 1;
    }
}
