using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>The player's progress as one text for the server: a JSON object with a member for each registered feature.</summary>
public sealed class DataMarshalManager(MarshallingType type)
{
    /// <param name="Read">Takes its member; what it gives back puts the data in place.</param>
    sealed record Part(string Key, bool HoldsAll, Func<Task<string>> Backup, Func<JsonNode, Func<Task>> Read);

    readonly OrderedDictionary<Type, Part> dataMarshals = [];

    /// <param name="holdsAll">It restores all by itself. The others are for older versions of the game, and for backups that those have made.</param>
    public void Register<T>(T marshal, bool holdsAll = false) where T : IDataMarshal<T>, new() => dataMarshals.Add(typeof(T), new(marshal.GetKey(), holdsAll,
        async () => StoredJson.WriteWithNulls(await new T().BackupData()),
        member =>
        {
            var data = StoredJson.Read<T>(member.ToJsonString())!;
            return () => new T().RestoreData(data);
        }));

    public void UnRegister<T>() where T : IDataMarshal<T> => dataMarshals.Remove(typeof(T));

    /// <summary>One part after the other. If one fails there is no backup.</summary>
    public async Task<string> BackupGameData()
    {
        var payload = new JsonObject();
        foreach (var part in dataMarshals.Values.ToArray()) payload[part.Key] = JsonNode.Parse(await part.Backup());
        return type.Serializer(payload);
    }

    /// <summary>Everything is read before anything is put in place: a damaged backup changes nothing. Parts that are missing stay as they are.</summary>
    /// <param name="isOfThisGarden">What an older version of the game has left out of its backup stays, too.</param>
    public async Task RestoreGameData(string text, bool isOfThisGarden = false)
    {
        var payload = type.Deserializer(text);
        var restores = new List<Func<Task>>();
        if (dataMarshals.Values.FirstOrDefault(part => part.HoldsAll) is { } whole)
        {
            // Where it is missing it makes room for the others, as with an empty member.
            if (payload.ContainsKey(whole.Key) || !isOfThisGarden) restores.Add(whole.Read(payload[whole.Key] ?? new JsonObject()));
            if (payload.ContainsKey(whole.Key)) payload = [];
        }
        foreach (var part in dataMarshals.Values.Where(part => !part.HoldsAll))
            if (payload[part.Key] is { } member) restores.Add(part.Read(member));
        foreach (var restore in restores) await restore();
    }
}
