using static Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tournaments;

/// <param name="Next">The number of the league that follows.</param>
public sealed record RaceResult(IReadOnlyList<Present> Presents, League League, int Next, int Rank);

/// <summary>Ends a race: the last rank, the next league, gifts and prize, the reset. Until the league is written nothing changes, so it bears repeating.</summary>
public static class RaceClaim
{
    /// <returns>Null: the server could not be asked.</returns>
    public static async Task<RaceResult?> ClaimReward()
    {
        var logic = RocketTournamentLogic.Current;
        var league = logic.League;
        // Once the server has dropped the table, the last known rank stands.
        if (!(Run.Current.Clock.Utc > ServerFinishTime) && !await ReadLastStanding()) return null;
        int next = league.After(Rank, RecordCount);
        if (!await RaceServer.WriteLeague(league.Number, next) || !IsUserJoined) return null;

        Present[] presents = [.. logic.Config.Gifts().TakeReached(Score), .. Present.Owe(AnalyticsSourceSink.ItemPartRocketTournament, league.PrizeOf(Rank)?.RewardItems)];
        ClaimedEnd = logic.Config.GeneratorInfo.EndTimeLocal;
        var result = new RaceResult(presents, league, next, Rank);
        logic.ResetTournamentState();
        return result;
    }

    static async Task<bool> ReadLastStanding()
    {
        bool isSent = await Run.Current.Get<RaceUpload>().Send(asksAnyway: true);
        var (records, failure) = await RaceServer.List(Name!);
        // Another server may have a group of the same name. It will never take the score, so waiting for that would shut the player out of all races.
        if (failure is RaceServer.Ended or RaceServer.NotFound || records?.Exists(record => record.IsOwn) == false) return true;
        if (records == null || !isSent) return false;
        RecordCount = records.Count;
        return true;
    }
}
