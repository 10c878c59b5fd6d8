using System.Text.Json.Serialization;
using Nakama;

namespace Wemble.Online;

public static partial class NakamaApi
{
    /// <summary>
    /// Objects that the game server stores for the player. A read returns null only if the server has no such object. If the request fails,
    /// the read throws, because otherwise the caller might replace an object that exists.
    /// </summary>
    public static class Storage
    {
        const int OwnerOnly = 1;

        public sealed record LeagueInfo(
            [property: JsonPropertyName("current_league")] int currentLeague,
            [property: JsonPropertyName("next_league")] int nextLeague);

        /// <summary>Stores a snapshot of the player's progress. Only the developers' options use it, not the cloud save.</summary>
        /// <returns>Null if the server refused.</returns>
        public static async Task<IApiStorageObjectAcks?> SaveGame<TSnapshot>(IClient client, ISession session, TSnapshot saveGameData)
        {
            try { return await Write(client, session, collection: "save", key: "save_game", StoredJson.WriteWithNulls(saveGameData)); }
            catch (ApiResponseException e)
            {
                Run.Current.Note($"Writing Save Game Data To Nakama Server Failed: {Describe(e)}");
                return null;
            }
        }

        public static Task<TSnapshot?> LoadGame<TSnapshot>(IClient client, ISession session, string userId) where TSnapshot : class =>
            Read<TSnapshot>(client, session, collection: "save", key: "save_game", userId);

        public static Task<IApiStorageObjectAcks> UpdateLeagueData(IClient client, ISession session, int currentLeague, int nextLeague) =>
            Write(client, session, collection: "league", key: "league_info", StoredJson.Write(new LeagueInfo(currentLeague, nextLeague)));

        public static Task<LeagueInfo?> ReadLeagueData(IClient client, ISession session) =>
            Read<LeagueInfo>(client, session, collection: "league", key: "league_info", session.UserId);

        static async Task<IApiStorageObjectAcks> Write(IClient client, ISession session, string collection, string key, string value)
        {
            var stored = new WriteStorageObject
            {
                Collection = collection,
                Key = key,
                Value = value,
                PermissionRead = OwnerOnly,
                PermissionWrite = OwnerOnly,
            };
            var acks = await client.WriteStorageObjectsAsync(session, [stored]);
            Run.Current.Note($"Successfully stored objects: {collection}/{key}");
            return acks;
        }

        static async Task<T?> Read<T>(IClient client, ISession session, string collection, string key, string owner) where T : class
        {
            var id = new StorageObjectId { Collection = collection, Key = key, UserId = owner };
            var reply = await client.ReadStorageObjectsAsync(session, [id]);
            var found = reply.Objects.FirstOrDefault(stored => stored.Key == key && !string.IsNullOrWhiteSpace(stored.Value));
            return found == null ? null : StoredJson.Read<T>(found.Value);
        }
    }
}
