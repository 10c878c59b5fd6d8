using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>The town in the cloud save: for each element's stored key, its components by their tags, each as JSON. SAVE: the fields.</summary>
public sealed class MetaItemDataMarshal : IDataMarshal<MetaItemDataMarshal>, IJsonOnDeserialized
{
    public Dictionary<string, string?> MetaData = [];

    /// <summary>What the older items and decorating have stored, by key: their looks were paid for too.</summary>
    public Dictionary<string, int> OlderItems = [];

    readonly SerializationService serializer = new();
    readonly Dictionary<string, string> converted = [];

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static List<DatabaseConfig> Rows => Run.Current.Get<Assets>().Load<DatabaseRepository>("data/map/map_feature_repository_database")!.databaseConfig;

    static IEnumerable<(string Tag, Type Type)> Kinds =>
        typeof(IDatabaseComponent).GetCustomAttributes(inherit: false).OfType<JsonDerivedTypeAttribute>().Select(kind => ((string)kind.TypeDiscriminator!, kind.DerivedType));

    static bool IsOfAnOlderItem(string key) => key.StartsWith("MapItem_", StringComparison.Ordinal) || key.StartsWith("Event_Map_Item_", StringComparison.Ordinal);

    public string GetKey() => nameof(MetaItemDataMarshal);

    public Task<MetaItemDataMarshal> BackupData()
    {
        var tags = Kinds.ToDictionary(kind => kind.Type, kind => kind.Tag);
        foreach (var row in Rows)
        {
            var stored = Prefs.Text(row.prefKey) is { Length: > 0 } text ? serializer.Deserialize<Dictionary<Type, IDatabaseComponent>>(row.Family, text) : null;
            MetaData.Add(row.prefKey, stored == null ? "" : StoredJson.Write(stored.ToDictionary(pair => tags[pair.Key], pair => StoredJson.Write<object>(pair.Value))));
        }
        foreach (string key in Prefs.Names.Where(IsOfAnOlderItem).Order(StringComparer.Ordinal)) OlderItems[key] = Prefs.Int(key);
        return Task.FromResult(this);
    }

    /// <summary>While the payload is read, before anything is written. Only keys of this game's own elements are taken.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var row in Rows) converted[row.prefKey] = MetaData.GetValueOrDefault(row.prefKey) is { Length: > 0 } text ? ToStored(row, text) : "";
    }

    string ToStored(DatabaseConfig row, string text)
    {
        var byTag = StoredJson.Read<Dictionary<string, string>>(text) ?? [];
        var components = Kinds.Where(kind => byTag.ContainsKey(kind.Tag)).ToDictionary(kind => kind.Type, kind => (IDatabaseComponent)StoredJson.Read(byTag[kind.Tag], kind.Type)!);
        return serializer.Serialize(row.Family, components) ?? throw new InvalidOperationException($"The state of '{row.mapElementConfig}' can't be stored.");
    }

    public Task RestoreData(MetaItemDataMarshal data)
    {
        foreach (var (key, text) in data.converted) Prefs.Set(key, text);
        foreach (string key in Prefs.Names.Where(IsOfAnOlderItem).ToList()) Prefs.Delete(key);
        foreach (var (key, value) in data.OlderItems.Where(item => IsOfAnOlderItem(item.Key))) Prefs.Set(key, value);
        ScenarioPrefs.MetaV2NormalUser = true;  // it has come as elements: nothing is to be converted
        return Task.CompletedTask;
    }
}
