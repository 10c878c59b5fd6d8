using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// Writes the player's progress into one text, and restores it from there. The text is a JSON object with one part for each registered
/// feature.
/// </summary>
public sealed class DataMarshalManager(MarshallingType textFormat)
{
    /// <param name="Key">The name of the part in the JSON object.</param>
    /// <param name="HasAllProgress">See <see cref="Register"/>.</param>
    /// <param name="PrepareRestore">
    /// Reads the part's JSON without changing the game. The returned function then restores the data.
    /// </param>
    sealed record Part(string Key, bool HasAllProgress, Func<Task<string>> Backup, Func<JsonNode, Func<Task>> PrepareRestore);

    readonly OrderedDictionary<Type, Part> parts = [];

    /// <typeparam name="T">The marshal's class. Its objects back up and restore a feature's data, and also hold this data.</typeparam>
    /// <param name="hasAllProgress">
    /// True for the part that contains all the player's progress. If a backup has this part, only this part is restored.
    /// </param>
    public void Register<T>(T marshal, bool hasAllProgress = false) where T : IDataMarshal<T>, new()
    {
        parts.Add(typeof(T), new(marshal.GetKey(), hasAllProgress, Backup, PrepareRestore));

        static async Task<string> Backup()
        {
            // BackupData stores the feature's data in the marshal itself, so each backup needs a new marshal.
            T data = await new T().BackupData();
            return StoredJson.WriteWithNulls(data);
        }

        static Func<Task> PrepareRestore(JsonNode json)
        {
            T data = StoredJson.Read<T>(json.ToJsonString())!;

            // Nothing is restored yet, because another part of the backup may be damaged.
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
    /// nothing.
    /// </summary>
    /// <param name="keepMissingValues">
    /// Backups from older versions lack some values. True: these stay as they are. False: they are deleted.
    /// </param>
    public async Task RestoreGameData(string text, bool keepMissingValues = false)
    {
        var payload = textFormat.Deserializer(text);
        var restores = new List<Func<Task>>();

        // Newer backups have one part with all progress. In backups from older versions, the progress is spread over several parts.
        var partWithAllProgress = parts.Values.FirstOrDefault(part => part.HasAllProgress);
        if (partWithAllProgress != null && payload.ContainsKey(partWithAllProgress.Key))
        {
            restores.Add(partWithAllProgress.PrepareRestore(payload[partWithAllProgress.Key] ?? new JsonObject()));
        }
        else
        {
            if (partWithAllProgress != null && !keepMissingValues)
            {
                var deleteAllValues = partWithAllProgress.PrepareRestore(new JsonObject());  // an empty object deletes all values
                restores.Add(deleteAllValues);
            }
            restores.AddRange(PrepareOtherParts(payload));
        }
        foreach (var restore in restores) await restore();
    }

    /// <summary>Reads the parts that older versions of the game have written.</summary>
    IEnumerable<Func<Task>> PrepareOtherParts(JsonObject payload)
    {
        foreach (var part in parts.Values.Where(part => !part.HasAllProgress))
        {
            var json = payload[part.Key];
            if (json != null) yield return part.PrepareRestore(json);
        }
    }
}
