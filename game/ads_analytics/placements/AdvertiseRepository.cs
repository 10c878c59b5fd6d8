using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>The placements' configurations: a file each in content/data/Advertise, with a variant for every segment.</summary>
public static class AdvertiseRepository
{
    // Kinds and days come as numbers, or by name as in our own files.
    static readonly JsonSerializerOptions forgiving = new() { IncludeFields = true, PropertyNameCaseInsensitive = true, Converters = { new JsonStringEnumConverter() } };

    /// <summary>The server's variant for this segment, else the game's own. Null where the game has none.</summary>
    public static T? GetConfig<T>(VideoAdType type, int id) where T : BaseAdvConfig =>
        LocalizationUtil.LoadSingleConfig<List<T>>("Advertise", $"{type}")?.Find(config => config.id == id) is { } own ? FromServer<T>(type, id) ?? own : null;

    static T? FromServer<T>(VideoAdType type, int id) where T : BaseAdvConfig
    {
        var entry = ABTestRepository.Advertise($"{type}");
        if (string.IsNullOrWhiteSpace(entry.Json)) return null;
        try { return StoredJson.Read<JsonNode>(entry.Json).Deserialize<List<T?>>(forgiving)?.Find(config => config?.id == id); }
        catch (JsonException)
        {
            entry.ReportUnreadable();
            return null;
        }
    }
}
