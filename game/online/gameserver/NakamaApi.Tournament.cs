using Nakama;

namespace Wemble.Online;

public static partial class NakamaApi
{
    public static class Tournament
    {
        /// <summary>Those that began within the last day.</summary>
        public static Task<IApiTournamentList> TournamentList(IClient client, ISession session, int catStart, int catEnd, int limit, string? cursor) =>
            TournamentList(client, session, catStart, catEnd, (int)Run.Current.Clock.Utc.AddHours(-24).ToUnixTimeSeconds(), null, limit, cursor);

        public static Task<IApiTournamentList> TournamentList(IClient client, ISession session, int catStart, int catEnd, int startTime, int? endTime, int limit, string? cursor) =>
            client.ListTournamentsAsync(session, catStart, catEnd, startTime, endTime, limit, cursor);

        public static Task TournamentJoin(IClient client, ISession session, string tournamentId) => client.JoinTournamentAsync(session, tournamentId);

        /// <summary>The top records, and the player's own.</summary>
        public static Task<IApiTournamentRecordList> TournamentListRecords(IClient client, ISession session, string tournamentId, string? nextCursor, int limit) =>
            client.ListTournamentRecordsAsync(session, tournamentId, [session.UserId], null, limit, nextCursor);

        public static Task<IApiTournamentRecordList> TournamentListAroundOwner(IClient client, ISession session, string tournamentId) =>
            client.ListTournamentRecordsAroundOwnerAsync(session, tournamentId, session.UserId, expiry: 100, limit: 1);

        /// <summary>Adds to the score; 0 only asks for rank and score.</summary>
        /// <returns>Null: the server refused.</returns>
        public static async Task<IApiLeaderboardRecord?> TournamentIncreaseScore(IClient client, ISession session, string tournamentId, long score, string? username, string? avatar)
        {
            try { return await client.WriteTournamentRecordAsync(session, tournamentId, score, 0, StoredJson.WriteWithNulls(new { un = username, av = avatar })); }
            catch (ApiResponseException)
            {
                Run.Current.Note($"No existing record found for user {username} in tournament {tournamentId}");
                return null;
            }
        }
    }
}
