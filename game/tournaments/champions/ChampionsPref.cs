using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>
/// Saved data of the Champions' Contest: the contest that the player can join, and the one that they have joined. The player's levels, cups
/// and medals are in <see cref="TournamentPref"/>. SAVE: don't change the key names.
/// </summary>
public static class ChampionsPref
{
    public const string GiftsKey = "tournament_gift_consumed";
    const string JoinableKey = "tournament_current_active", JoinableTimeKey = "tournament_current_active_save_time";

    static readonly TimeSpan joinableLifetime = TimeSpan.FromMinutes(30);

    /// <summary>Whether the map shows the contest's icon.</summary>
    public static bool IsActive { get => Stored.Bool("tournament_active"); set => Stored.Set("tournament_active", value); }

    /// <summary>Whether the player has joined a contest. Stays true after its end, until they have claimed the prize.</summary>
    public static bool IsUserAddedToTournament
    {
        get => Stored.Bool("tournament_is_joined");
        set => Stored.Set("tournament_is_joined", value);
    }

    /// <summary>Whether the joined contest is over, so that the player can claim the prize.</summary>
    public static bool IsClaimMode { get => Stored.Bool("tournament_is_claim_mode"); set => Stored.Set("tournament_is_claim_mode", value); }
    public static bool IsUserBaned { get => Stored.Bool("tournament_user_banned"); set => Stored.Set("tournament_user_banned", value); }

    /// <summary>Whether the player has paid the entry fee. Saved before they join, so that they don't pay again if joining fails.</summary>
    public static bool IsUserPayEntry { get => Stored.Bool("tournament_pay_entry"); set => Stored.Set("tournament_pay_entry", value); }

    /// <summary>A claim was sent to the server, but the player hasn't received the prize yet.</summary>
    public static bool IsClaimSent { get => Stored.Bool("tournament_claim_sent"); set => Stored.Set("tournament_claim_sent", value); }

    /// <summary>
    /// The names of the last contests whose prize the player has received. A server that was restored from a backup may offer these
    /// prizes again.
    /// </summary>
    public static List<string> ClaimedContests
    {
        get => Stored.Json<List<string>>("tournament_claimed") ?? [];
        set => Stored.SetJson("tournament_claimed", value);
    }

    public static string? CurrentTournamentName { get => Stored.Text("tournament_name"); set => Stored.Set("tournament_name", value); }

    /// <summary>When the player joined the contest.</summary>
    public static DateTimeOffset? StartTime { get => Stored.PastTime("tournament_start"); set => Stored.Set("tournament_start", value); }
    public static DateTimeOffset? FinishTime
    {
        get => Stored.EndTime("tournament_finish", MaxTimeToEnd);
        set => Stored.Set("tournament_finish", value);
    }
    static TimeSpan MaxTimeToEnd => ContestTimes.MaxTimeToEnd(JoinedContest?.StartTime ?? 0, JoinedContest?.FinishTime ?? 0);

    /// <summary>The player's last known rank. 0 if it isn't known.</summary>
    public static int CurrentPosition
    {
        get => Stored.Count("tournament_current_pos");
        set => Stored.SetCount("tournament_current_pos", value);
    }

    /// <summary>Counts the levels that can be difficult, from 1 to 5, again and again. See <see cref="TournamentLevels"/>.</summary>
    public static int CurrentHardTurn
    {
        get => Stored.Count("tournament_current_hard_level");
        set => Stored.SetCount("tournament_current_hard_level", value);
    }

    /// <summary>How many gold medals the progress bar showed last time.</summary>
    public static int LastMedalCount
    {
        get => Stored.Count("tournament_leaderboard_last_medal");
        set => Stored.SetCount("tournament_leaderboard_last_medal", value);
    }

    /// <summary>Cups from won levels that the server hasn't confirmed.</summary>
    public static int ScoreIncreaseInServer
    {
        get => Stored.Count("tournament_score_increase_in_server");
        set
        {
            Stored.SetCount("tournament_score_increase_in_server", value);
            Stored.Set("tournament_is_score_sended", value <= 0);
        }
    }

    public static bool HasUnconfirmedCups => ScoreIncreaseInServer > 0;

    /// <summary>
    /// Points from gift codes that the server hasn't confirmed. If no contest is running, they are kept for the next one.
    /// </summary>
    public static int GiftCodePoints
    {
        get => Stored.Count("tournament_given_points");
        set => Stored.SetCount("tournament_given_points", value);
    }

    /// <summary>The boards that were drawn at random for the contest's levels, as level numbers of the main game.</summary>
    public static List<int>? DrawnBoards
    {
        get => Stored.Json<List<int>>("tournament_selected_levels");
        set => Stored.SetJson("tournament_selected_levels", value);
    }

    /// <summary>The contest that the player has joined, with its rules and prizes.</summary>
    public static ResponseChallengeInfo? JoinedContest
    {
        get => Stored.CachedJson<ResponseChallengeInfo>("tournament_current_running");
        set => Stored.SetJson("tournament_current_running", value);
    }

    /// <summary>The contest that the player can join. It's deleted when it has ended, or half an hour after the server sent it.</summary>
    public static ResponseChallengeInfo? JoinableContest
    {
        get
        {
            var contest = Stored.CachedJson<ResponseChallengeInfo>(JoinableKey);
            if (contest == null) return null;
            var savedAt = Stored.PastTime(JoinableTimeKey);
            if (savedAt == null) return null;
            var now = Run.Current.Clock.Utc;
            bool hasEnded = now.ToUnixTimeSeconds() >= contest.FinishTime;
            if (!hasEnded && now <= savedAt + joinableLifetime) return contest;
            Stored.Delete(JoinableKey, JoinableTimeKey);
            return null;
        }
        set
        {
            Stored.SetJson(JoinableKey, value);
            Stored.Set(JoinableTimeKey, Run.Current.Clock.Utc);
        }
    }

    /// <summary>Deletes everything that is saved about the contest that the player has joined.</summary>
    public static void ResetCurrentTournament()
    {
        Stored.Delete(GiftsKey);
        DrawnBoards = null;
        FinishTime = null;
        JoinedContest = null;
        CurrentTournamentName = null;
        IsClaimSent = false;
        IsUserPayEntry = false;
        IsClaimMode = false;
        IsUserAddedToTournament = false;
        TournamentPref.CurrentCup = 0;
        TournamentPref.CurrentGoldMedal = 0;
        CurrentPosition = 0;
        LastMedalCount = 0;
        CurrentHardTurn = 0;
        TournamentPref.LastLevelPlayedCount = 1;
        TournamentPref.LastLevelPlayed = 1;
        TournamentPref.CurrentLevel = 1;
    }
}
