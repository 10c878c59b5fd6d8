using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// Writes the player's progress into one text, and restores it from there. The text is a JSON object with one part for each registered
/// feature.
/// </summary>
public sealed class DataMarshalManager(MarshallingType type)
{
    /// <param name="Key">The name of the part in the JSON object.</param>
    /// <param name="HoldsAll">See <see cref="Register"/>.</param>
    /// <param name="Read">Reads the part's JSON without changing the game. The returned function then restores the data.</param>
    sealed record Part(string Key, bool HoldsAll, Func<Task<string>> Backup, Func<JsonNode, Func<Task>> Read);

    readonly OrderedDictionary<Type, Part> dataMarshals = [];

    /// <param name="holdsAll">
    /// True for the one part that contains all the player's progress. The other parts are still written for older versions of the game, and
    /// are only read from backups that such a version has written.
    /// </param>
    public void Register<T>(T marshal, bool holdsAll = false) where T : IDataMarshal<T>, new()
    {
        dataMarshals.Add(typeof(T), new(marshal.GetKey(), holdsAll, Backup, Read));

        static async Task<string> Backup() => StoredJson.WriteWithNulls(await new T().BackupData());

        static Func<Task> Read(JsonNode json)
        {
            var data = StoredJson.Read<T>(json.ToJsonString())!;
            return () => new T().RestoreData(data);
        }
    }

    public void UnRegister<T>() where T : IDataMarshal<T> => dataMarshals.Remove(typeof(T));

    /// <summary>Writes all parts, one after the other. If one of them throws an exception, there is no backup.</summary>
    public async Task<string> BackupGameData()
    {
        var payload = new JsonObject();
        foreach (var part in dataMarshals.Values.ToArray()) payload[part.Key] = JsonNode.Parse(await part.Backup());
        return type.Serializer(payload);
    }

    /// <summary>
    /// Restores the player's progress. All parts are read before the first one is restored, so a damaged backup changes nothing. The data
    /// of a missing part stays as it is.
    /// </summary>
    /// <param name="isOfThisGarden">
    /// Whether the backup is a later state of the garden on this computer. Then values stay that an older version of the game hasn't
    /// written into the backup.
    /// </param>
    public async Task RestoreGameData(string text, bool isOfThisGarden = false)
    {
        var payload = type.Deserializer(text);
        var restores = new List<Func<Task>>();
        var whole = dataMarshals.Values.FirstOrDefault(part => part.HoldsAll);
        if (whole != null)
        {
            bool isWritten = payload.ContainsKey(whole.Key);
            // An older version has written the backup of another garden: restoring an empty part first deletes the values of this garden.
            if (isWritten || !isOfThisGarden) restores.Add(whole.Read(payload[whole.Key] ?? new JsonObject()));
            if (isWritten) payload = [];  // the other parts aren't needed
        }
        foreach (var part in dataMarshals.Values.Where(part => !part.HoldsAll))
        {
            var json = payload[part.Key];
            if (json != null) restores.Add(part.Read(json));
        }
        foreach (var restore in restores) await restore();
    }
}
