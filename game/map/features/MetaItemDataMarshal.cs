using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>The map's part of the player's backup in the cloud. SAVE: the public fields are sent and must not change.</summary>
public sealed class MetaItemDataMarshal : IDataMarshal<MetaItemDataMarshal>, IJsonOnDeserialized
{
    /// <summary>
    /// The state of each element, by the key under which it is stored. The value is JSON: a text for each component, by its short name.
    /// </summary>
    public Dictionary<string, string?> MetaData = [];

    /// <summary>The stored values of the older items, by their keys. The player has paid for some of them.</summary>
    public Dictionary<string, int> OlderItems = [];

    readonly SerializationService serializer = new();

    /// <summary><see cref="MetaData"/> in the format in which this game stores it. Filled when a backup is read.</summary>
    readonly Dictionary<string, string> statesToRestore = [];

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>The elements that are stored. Read from the file, because the map may not have loaded its tables yet.</summary>
    static List<DatabaseConfig> Rows =>
        Run.Current.Get<Assets>().Load<DatabaseRepository>("data/map/map_feature_repository_database")!.databaseConfig;

    static IEnumerable<(string ShortName, Type Type)> ComponentTypes =>
        typeof(IDatabaseComponent).GetCustomAttributes(inherit: false).OfType<JsonDerivedTypeAttribute>()
            .Select(attribute => ((string)attribute.TypeDiscriminator!, attribute.DerivedType));

    static bool IsKeyOfOlderItem(string key) =>
        key.StartsWith("MapItem_", StringComparison.Ordinal) || key.StartsWith("Event_Map_Item_", StringComparison.Ordinal);

    public string GetKey() => nameof(MetaItemDataMarshal);

    public Task<MetaItemDataMarshal> BackupData()
    {
        var shortNames = ComponentTypes.ToDictionary(component => component.Type, component => component.ShortName);
        foreach (var row in Rows) MetaData.Add(row.prefKey, ToBackup(row, Prefs.Text(row.prefKey), shortNames));
        foreach (string key in Prefs.Names.Where(IsKeyOfOlderItem).Order(StringComparer.Ordinal)) OlderItems[key] = Prefs.Int(key);
        return Task.FromResult(this);
    }

    /// <summary>Converts an element's state from the format in which this game stores it to the format of the backup.</summary>
    string ToBackup(DatabaseConfig row, string storedText, Dictionary<Type, string> shortNames)
    {
        if (storedText == "") return "";
        var components = serializer.Deserialize<Dictionary<Type, IDatabaseComponent>>(row.SerializationType, storedText);
        if (components == null) return "";
        return StoredJson.Write(components.ToDictionary(pair => shortNames[pair.Key], pair => StoredJson.Write<object>(pair.Value)));
    }

    /// <summary>
    /// Converts the backup while it is read, so that an error appears before anything is restored. Only keys of the game's own elements
    /// are used.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var row in Rows)
        {
            string? backup = MetaData.GetValueOrDefault(row.prefKey);
            statesToRestore[row.prefKey] = string.IsNullOrEmpty(backup) ? "" : FromBackup(row, backup);
        }
    }

    /// <summary>Converts an element's state from the format of the backup to the format in which this game stores it.</summary>
    string FromBackup(DatabaseConfig row, string backup)
    {
        var texts = StoredJson.Read<Dictionary<string, string>>(backup) ?? [];
        var components = new Dictionary<Type, IDatabaseComponent>();
        foreach (var (shortName, type) in ComponentTypes)
        {
            if (texts.TryGetValue(shortName, out string? text)) components.Add(type, (IDatabaseComponent)StoredJson.Read(text, type)!);
        }
        return serializer.Serialize(row.SerializationType, components)
            ?? throw new InvalidOperationException($"The state of '{row.mapElementConfig}' can't be stored.");
    }

    public Task RestoreData(MetaItemDataMarshal data)
    {
        foreach (var (key, state) in data.statesToRestore) Prefs.Set(key, state);

        // Replace all stored values of the older items (BaseMapItem). Ignore other keys, which only a damaged backup contains.
        foreach (string key in Prefs.Names.Where(IsKeyOfOlderItem).ToList()) Prefs.Delete(key);
        foreach (var (key, value) in data.OlderItems.Where(item => IsKeyOfOlderItem(item.Key))) Prefs.Set(key, value);

        // The backup is already in the format of the new map, so the game must not convert anything from the old one.
        ScenarioPrefs.MetaV2NormalUser = true;
        return Task.CompletedTask;
    }
}
