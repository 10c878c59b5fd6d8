using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using static Wemble.Tournaments.ChampionsPref;

namespace Wemble.Tournaments;

/// <summary>The result of claiming a prize.</summary>
/// <param name="IsFinal">False if the player can claim the prize later.</param>
/// <param name="ErrorMessage">The error message for the player. Null if there was no error, or the contest is still running.</param>
public sealed record ClaimResult(bool IsFinal, IReadOnlyList<Present> Presents, string? ErrorMessage = null)
{
    public static ClaimResult NotFinal(string? errorMessage = null) => new(IsFinal: false, Presents: [], errorMessage);
}

/// <summary>
/// Claims the player's prize after a Champions' Contest: reads the final rank, gives the prize, and leaves the contest.
/// </summary>
public static class TournamentClaim
{
    const int MaxRankingRows = 1000, MaxStoredClaims = 10;

    public static async Task<ClaimResult> ClaimUserReward()
    {
        // The server sends only the first rows of the ranking. Players who are further down keep their saved rank.
        if (CurrentPosition <= MaxRankingRows)
        {
            bool isRead = await ReadFinalRank();
            if (!isRead) return ClaimResult.NotFinal(LocalizationTerms.Fixed.Tournament.ClaimFailed);
        }

        // Save this before sending the claim. If the reply gets lost, the next claim knows that the server may have received this one.
        bool isRepeat = IsClaimSent;
        IsClaimSent = true;
        if (!await Run.Current.Get<Prefs>().TryFlush())
        {
            IsClaimSent = isRepeat;
            return ClaimResult.NotFinal(LocalizationTerms.Save.Full.Text);
        }
        var answer = await TournamentApi.Claim(CurrentTournamentName);

        // If two claims were sent at the same time, the other one has already given the prize.
        if (!IsUserAddedToTournament) return new(IsFinal: true, Presents: []);

        if (answer.IsOk)
        {
            // Use the rank from this reply. It may have changed since the table was read.
            if (answer.Data is { Position: > 0 }) CurrentPosition = answer.Data.Position;
            var content = answer.Data ?? JoinedContest?.RewardContent;
            return PayPrize(content?.rewardConfig);
        }
        if (answer.Failure == TournamentApi.NoReply) return ClaimResult.NotFinal(LocalizationTerms.Fixed.Tournament.ClaimFailed);
        if (answer.Failure == TournamentApi.NotFinished)
        {
            TournamentLogic.Current.ResumeContest();
            return ClaimResult.NotFinal();
        }
        // The server received our first claim, but its reply got lost. Give the prize now.
        if (isRepeat && answer.Failure == TournamentApi.ClaimedBefore) return PayPrize(JoinedContest?.RewardContent.rewardConfig);

        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, $"Ostrel Claim Error:{answer.Failure}");
        string errorMessage = ErrorMessageFor(answer.Failure);
        return LeaveContest([]) with { ErrorMessage = errorMessage };
    }

    /// <summary>
    /// Reads the player's final rank from the server. Keeps the saved rank if the server has no table or no row for the player.
    /// </summary>
    /// <returns>False if the server couldn't be reached.</returns>
    static async Task<bool> ReadFinalRank()
    {
        var answer = await TournamentApi.LeaderboardData(CurrentTournamentName, MaxRankingRows);
        if (answer.Data != null) StoreRank(answer.Data);
        if (answer.IsOk || answer.Failure == TournamentApi.NotFound) return true;
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "Ostrel Claim LeaderboardData Error!");
        return false;
    }

    /// <summary>Saves the player's rank if the table contains it.</summary>
    public static void StoreRank(ResponseLeaderBoard table)
    {
        var own = table.rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId());
        int rank = own?.Rank ?? table.Position;
        if (rank > 0) CurrentPosition = rank;
    }

    /// <summary>Gives the player the prize for their rank, and leaves the contest.</summary>
    static ClaimResult PayPrize(ScoreReward? prizes)
    {
        ClaimedContests = [.. ClaimedContests.TakeLast(MaxStoredClaims - 1), CurrentTournamentName ?? ""];
        GameAnalyticsTournament.SendTournamentEvent(CurrentTournamentName, CurrentPosition, TournamentPref.CurrentLevel);
        var won = prizes?.reward.Find(prize => prize.Covers(CurrentPosition));
        return LeaveContest(Present.CreateAndSave(AnalyticsSourceSink.ItemPartTournament, won?.RewardItems));
    }

    /// <summary>Leaves the contest. The player always gets the gifts for their medals, even if there is no prize.</summary>
    static ClaimResult LeaveContest(IEnumerable<Present> prize)
    {
        var gifts = TournamentConfig.Current.Gifts().GiveReachedGifts(TournamentPref.CurrentGoldMedal);
        TournamentLogic.Current.ResetTournamentState();
        return new(IsFinal: true, [.. gifts, .. prize]);
    }

    static string ErrorMessageFor(string? errorCode) => errorCode switch
    {
        TournamentApi.ClaimedBefore => LocalizationTerms.Fixed.Tournament.AlreadyClaimed,
        TournamentApi.Banned => LocalizationTerms.Fixed.Tournament.AccountBlocked,
        TournamentApi.NotFound or TournamentApi.InvalidName =>
            ContestParts.Format(LocalizationTerms.Fixed.Tournament.NotFound, CurrentTournamentName ?? ""),
        _ => LocalizationTerms.Fixed.Tournament.ClaimFailed,
    };
}
