using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using static Wemble.Tournaments.ChallengePref;

namespace Wemble.Tournaments;

/// <summary>How a claim ended.</summary>
/// <param name="IsOver">False: nothing has changed, and it can be tried again.</param>
/// <param name="Complaint">For the player; null: all went well, or the contest goes on.</param>
public sealed record Settled(bool IsOver, IReadOnlyList<Present> Presents, string? Complaint = null)
{
    public static Settled Not(string complaint) => new(false, [], complaint);
}

/// <summary>Ends the player's part in a challenge: the last rank, its prize, the reset.</summary>
public static class TournamentClaim
{
    const int DeepestRank = 1000, Remembered = 10;

    public static async Task<Settled> ClaimUserReward()
    {
        if (CurrentPosition <= DeepestRank && !await ReadLastRank()) return Settled.Not(LocalizationTerms.Fixed.Tournament.ClaimFailed);

        bool isRepeat = IsClaimSent;
        IsClaimSent = true;
        if (!await Run.Current.Get<Prefs>().TryFlush())
        {
            IsClaimSent = isRepeat;
            return Settled.Not(LocalizationTerms.Save.Full.Text);
        }
        var answer = await TournamentApi.Claim(CurrentTournamentName);
        if (!IsUserAddedToTournament) return new(true, []);  // of two claims at once the other has paid
        // The table may have been read just before the end, and a last score have come in since.
        if (answer.Data is { Position: > 0 } final) CurrentPosition = final.Position;
        if (answer.IsOk) return Settle((answer.Data ?? Running?.RewardContent)?.rewardConfig);
        if (answer.Failure == "") return Settled.Not(LocalizationTerms.Fixed.Tournament.ClaimFailed);
        if (answer.Failure == TournamentApi.NotFinished)
        {
            TournamentLogic.Current.GoOn();
            return new(false, []);
        }
        // The first one arrived, and its reply did not.
        if (isRepeat && answer.Failure == TournamentApi.ClaimedBefore) return Settle(Running?.RewardContent.rewardConfig);

        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Claim Error:{answer.Failure}");
        string complaint = ComplaintOf(answer.Failure);
        return Reset([]) with { Complaint = complaint };
    }

    /// <summary>Where the server has no table or no row for the player, the stored rank stands.</summary>
    static async Task<bool> ReadLastRank()
    {
        var answer = await TournamentApi.LeaderboardData(CurrentTournamentName, DeepestRank);
        if (answer.Data is { } table) KeepRank(table);
        if (answer.IsOk || answer.Failure == TournamentApi.NotFound) return true;
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Ostrel Claim LeaderboardData Error!");
        return false;
    }

    public static void KeepRank(ResponseLeaderBoard table)
    {
        int rank = table.rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId())?.Rank ?? table.Position;
        if (rank > 0) CurrentPosition = rank;
    }

    static Settled Settle(ScoreReward? prizes)
    {
        Claimed = [.. Claimed.TakeLast(Remembered - 1), CurrentTournamentName ?? ""];
        GameAnalyticsTournament.SendTournamentEvent(CurrentTournamentName, CurrentPosition, TournamentPref.CurrentLevel);
        return Reset(Present.Owe(AnalyticsSourceSink.ItemPartTournament, prizes?.reward.Find(prize => prize.Covers(CurrentPosition))?.RewardItems));
    }

    static Settled Reset(IEnumerable<Present> prize)
    {
        var gifts = TournamentConfig.Current.Gifts().TakeReached(TournamentPref.CurrentGoldMedal);
        TournamentLogic.Current.ResetTournamentState();
        return new(true, [.. gifts, .. prize]);
    }

    static string ComplaintOf(string? key) => key switch
    {
        TournamentApi.ClaimedBefore => LocalizationTerms.Fixed.Tournament.AlreadyClaimed,
        TournamentApi.Banned => LocalizationTerms.Fixed.Tournament.AccountBlocked,
        TournamentApi.NotFound or TournamentApi.InvalidName => ContestParts.Fill(LocalizationTerms.Fixed.Tournament.NotFound, CurrentTournamentName ?? ""),
        _ => LocalizationTerms.Fixed.Tournament.ClaimFailed,
    };
}
