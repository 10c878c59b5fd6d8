using System.Text.Json.Serialization;
using Nakama;

namespace Wemble.Online;

public static partial class NakamaApi
{
    /// <summary>A read gives null only where the server has no such object: one that fails is an error, or the caller would write over it.</summary>
    public static class Storage
    {
        const int OwnerOnly = 1;

        public sealed record LeagueInfo([property: JsonPropertyName("current_league")] int currentLeague, [property: JsonPropertyName("next_league")] int nextLeague);

        /// <returns>Null: the server refused.</returns>
        public static async Task<IApiStorageObjectAcks?> SaveGame<TSnapshot>(IClient client, ISession session, TSnapshot saveGameData)
        {
            try { return await Write(client, session, "save", "save_game", StoredJson.WriteWithNulls(saveGameData)); }
            catch (ApiResponseException e)
            {
                Run.Current.Note($"Writing Save Game Data To Nakama Server Failed: {Describe(e)}");
                return null;
            }
        }

        public static Task<TSnapshot?> LoadGame<TSnapshot>(IClient client, ISession session, string userId) where TSnapshot : class =>
            Read<TSnapshot>(client, session, "save", "save_game", userId);

        public static Task<IApiStorageObjectAcks> UpdateLeagueData(IClient client, ISession session, int currentLeague, int nextLeague) =>
            Write(client, session, "league", "league_info", StoredJson.Write(new LeagueInfo(currentLeague, nextLeague)));

        public static Task<LeagueInfo?> ReadLeagueData(IClient client, ISession session) => Read<LeagueInfo>(client, session, "league", "league_info", session.UserId);

        static async Task<IApiStorageObjectAcks> Write(IClient client, ISession session, string collection, string key, string value)
        {
            var acks = await client.WriteStorageObjectsAsync(session,
                [new WriteStorageObject { Collection = collection, Key = key, Value = value, PermissionRead = OwnerOnly, PermissionWrite = OwnerOnly }]);
            Run.Current.Note($"Successfully stored objects: {collection}/{key}");
            return acks;
        }

        static async Task<T?> Read<T>(IClient client, ISession session, string collection, string key, string owner) where T : class
        {
            var read = await client.ReadStorageObjectsAsync(session, [new StorageObjectId { Collection = collection, Key = key, UserId = owner }]);
            return read.Objects.FirstOrDefault(it => it.Key == key && !string.IsNullOrWhiteSpace(it.Value)) is { } found ? StoredJson.Read<T>(found.Value) : null;
        }
    }
}
