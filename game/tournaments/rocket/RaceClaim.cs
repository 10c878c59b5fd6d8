using static Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tournaments;

/// <param name="Next">The number of the league that follows.</param>
public sealed record RaceResult(IReadOnlyList<Present> Presents, League League, int Next, int Rank);

/// <summary>Ends a race: the last rank, the next league, gifts and prize, the reset. Until the league is written nothing changes, so it bears repeating.</summary>
public static class RaceClaim
{
    /// <returns>Null: the race goes on at the server, or it could not be asked.</returns>
    public static async Task<RaceResult?> ClaimReward()
    {
        var (logic, upload) = (RocketTournamentLogic.Current, Run.Current.Get<RaceUpload>());
        var league = logic.League;
        await upload.Send(asksAnyway: true);
        if (!IsUserJoined || !await logic.AskWhetherItIsDecided() || !await ReadLastStanding()) return null;
        int next = league.After(Rank, RecordCount);
        if (!await RaceServer.WriteLeague(league.Number, next) || !IsUserJoined) return null;

        // What has not arrived by now never will. It was won all the same: it counts for the gifts, and keeps nobody from their prize.
        Present[] presents = [.. logic.Config.Gifts().TakeReached(Score + upload.Pending), .. Present.Owe(AnalyticsSourceSink.ItemPartRocketTournament, league.PrizeOf(Rank)?.RewardItems)];
        ClaimedEnd = logic.Config.GeneratorInfo.EndTimeLocal;
        var result = new RaceResult(presents, league, next, Rank);
        logic.ResetTournamentState();
        return result;
    }

    /// <summary>Where the server has dropped the table, or never had the player in it (they joined at another one), the last known rank stands.</summary>
    static async Task<bool> ReadLastStanding()
    {
        var (records, failure) = await RaceServer.List(Name!);
        if (!IsUserJoined || (records == null && failure is not (RaceServer.Ended or RaceServer.NotFound))) return false;
        if (records?.Find(record => record.IsOwn) is { } own) (Rank, RecordCount) = (own.Rank, records.Count);
        return true;
    }
}
