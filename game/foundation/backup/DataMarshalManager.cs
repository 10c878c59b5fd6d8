using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>The player's progress as one text for the server: a JSON object with a member for each registered feature.</summary>
public sealed class DataMarshalManager(MarshallingType type)
{
    /// <param name="Read">Takes its member; what it gives back puts the data in place.</param>
    sealed record Part(string Key, Func<Task<string>> Backup, Func<JsonNode, Func<Task>> Read);

    readonly OrderedDictionary<Type, Part> dataMarshals = [];

    public void Register<T>(T marshal) where T : IDataMarshal<T>, new() => dataMarshals.Add(typeof(T), new(marshal.GetKey(),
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
    public async Task RestoreGameData(string text)
    {
        var payload = type.Deserializer(text);
        var restores = new List<Func<Task>>();
        foreach (var part in dataMarshals.Values)
            if (payload[part.Key] is { } member) restores.Add(part.Read(member));
        foreach (var restore in restores) await restore();
    }
}
