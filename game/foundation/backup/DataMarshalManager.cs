using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// Writes the player's progress into one text, and restores it from there. The text is a JSON object with one part for each registered
/// feature.
/// </summary>
public sealed class DataMarshalManager(MarshallingType textFormat)
{
    /// <param name="Key">The name of the part in the JSON object.</param>
    /// <param name="HasWholeGarden">See <see cref="Register"/>.</param>
    /// <param name="PrepareRestore">
    /// Reads the part's JSON without changing the game. The returned function then restores the data.
    /// </param>
    sealed record Part(string Key, bool HasWholeGarden, Func<Task<string>> Backup, Func<JsonNode, Func<Task>> PrepareRestore);

    readonly OrderedDictionary<Type, Part> parts = [];

    /// <param name="hasWholeGarden">
    /// True for the one part that contains all the player's progress. The other parts are still written for older versions of the game, and
    /// are only read from backups that such a version has written.
    /// </param>
    public void Register<T>(T marshal, bool hasWholeGarden = false) where T : IDataMarshal<T>, new()
    {
        parts.Add(typeof(T), new(marshal.GetKey(), hasWholeGarden, Backup, PrepareRestore));

        // A marshal is filled with the data that it writes, so each backup needs a new one.
        static async Task<string> Backup() => StoredJson.WriteWithNulls(await new T().BackupData());

        static Func<Task> PrepareRestore(JsonNode json)
        {
            var data = StoredJson.Read<T>(json.ToJsonString())!;
            return () => new T().RestoreData(data);
        }
    }

    public void UnRegister<T>() where T : IDataMarshal<T> => parts.Remove(typeof(T));

    /// <summary>Writes all parts, one after the other. If one of them throws an exception, there is no backup.</summary>
    public async Task<string> BackupGameData()
    {
        var payload = new JsonObject();
        foreach (var part in parts.Values.ToArray()) payload[part.Key] = JsonNode.Parse(await part.Backup());
        return textFormat.Serializer(payload);
    }

    /// <summary>
    /// Restores the player's progress (the "garden"). All parts are read before the first one is restored, so a damaged backup changes
    /// nothing. The data of a missing part stays as it is.
    /// </summary>
    /// <param name="isOfThisGarden">
    /// Whether the backup is a later state of the garden on this computer. If an older version of the game has written it, values that it
    /// lacks then stay as they are.
    /// </param>
    public async Task RestoreGameData(string text, bool isOfThisGarden = false)
    {
        var payload = textFormat.Deserializer(text);
        var restores = new List<Func<Task>>();
        var completePart = parts.Values.FirstOrDefault(part => part.HasWholeGarden);
        if (completePart != null)
        {
            // Older versions of the game don't write this part. If their backup is of another garden, an empty part is restored instead:
            // that deletes the values of this garden.
            bool isInBackup = payload.ContainsKey(completePart.Key);
            var json = payload[completePart.Key] ?? new JsonObject();
            if (isInBackup || !isOfThisGarden) restores.Add(completePart.PrepareRestore(json));
            if (isInBackup) payload = [];  // the other parts aren't needed
        }
        foreach (var part in parts.Values.Where(part => !part.HasWholeGarden))
        {
            var json = payload[part.Key];
            if (json != null) restores.Add(part.PrepareRestore(json));
        }
        foreach (var restore in restores) await restore();
    }
}
