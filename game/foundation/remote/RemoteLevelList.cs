using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// Settings that the server sends for single levels: a JSON list of objects such as <c>{ "l": 12, "m": 25 }</c>, where "l" is the number of
/// the level. If a level occurs twice, the first object counts.
/// </summary>
/// <param name="SettingMember">The member that contains the setting, "m" in the example.</param>
/// <param name="ParseError">The error message that is reported if the JSON can't be read.</param>
/// <param name="EmptyError">The error message that is reported if the server has sent an empty text. Null if that is allowed.</param>
public readonly record struct RemoteLevelList(string Key, string SettingMember, string ParseError, string? EmptyError = null)
{
    public RemoteEntry Entry => new(Key, ParseError, EmptyError);

    /// <summary>
    /// Returns the setting of a level, or null if there is none or it can't be read. For a number, <c>T</c> must be <c>int?</c>: with
    /// <c>int</c>, a missing setting would be 0 instead of null.
    /// </summary>
    public T? Get<T>(int level)
    {
        if (Find(level) is not { } value) return default;
        try { return StoredJson.Read<T>(value.ToJsonString()); }
        catch (JsonException)
        {
            Entry.ReportUnreadable();
            return default;
        }
    }

    /// <summary>Returns the setting of a level as JSON. Null if there is none.</summary>
    JsonNode? Find(int level)
    {
        foreach (var item in Entry.Read<JsonArray>() ?? [])
        {
            if (item is not JsonObject settings || settings["l"] is not JsonValue levelNumber) continue;
            if (levelNumber.TryGetValue(out int itemLevel) && itemLevel == level) return settings[SettingMember];
        }
        return null;
    }
}
