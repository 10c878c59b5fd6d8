using Nakama;

namespace Wemble.Online;

public static partial class NakamaApi
{
    /// <summary>The requests about tournaments. Each tournament has a category, a number.</summary>
    public static class Tournament
    {
        /// <summary>Lists the tournaments that began within the last day.</summary>
        public static Task<IApiTournamentList> TournamentList(
            IClient client, ISession session, int firstCategory, int lastCategory, int limit, string? cursor)
        {
            int oneDayAgo = (int)Run.Current.Clock.Utc.AddHours(-24).ToUnixTimeSeconds();
            return TournamentList(client, session, firstCategory, lastCategory, startTime: oneDayAgo, endTime: null, limit, cursor);
        }

        public static Task<IApiTournamentList> TournamentList(
            IClient client, ISession session, int firstCategory, int lastCategory, int startTime, int? endTime,
            int limit, string? cursor) =>
            client.ListTournamentsAsync(session, firstCategory, lastCategory, startTime, endTime, limit, cursor);

        public static Task TournamentJoin(IClient client, ISession session, string tournamentId) =>
            client.JoinTournamentAsync(session, tournamentId);

        /// <summary>Reads the records of the best players, and the player's own.</summary>
        public static Task<IApiTournamentRecordList> TournamentListRecords(
            IClient client, ISession session, string tournamentId, string? nextCursor, int limit) =>
            client.ListTournamentRecordsAsync(session, tournamentId, [session.UserId], expiry: null, limit, nextCursor);

        public static Task<IApiTournamentRecordList> TournamentListAroundOwner(IClient client, ISession session, string tournamentId) =>
            client.ListTournamentRecordsAroundOwnerAsync(session, tournamentId, session.UserId, expiry: 100, limit: 1);

        /// <summary>Adds points to the player's score. With 0 points it only asks for the player's rank and score.</summary>
        /// <returns>Null if the server refused.</returns>
        public static async Task<IApiLeaderboardRecord?> TournamentIncreaseScore(
            IClient client, ISession session, string tournamentId, long score, string? username, string? avatar)
        {
            string metadata = StoredJson.WriteWithNulls(new { un = username, av = avatar });
            try { return await client.WriteTournamentRecordAsync(session, tournamentId, score, subScore: 0, metadata); }
            catch (ApiResponseException)
            {
                Run.Current.Note($"No existing record found for user {username} in tournament {tournamentId}");
                return null;
            }
        }
    }
}
