using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Reads the configuration of each video placement. Each has its own file in content/data/Advertise, with one entry for each player
/// segment.
/// </summary>
public static class AdvertiseRepository
{
    // The server may send enum values as numbers. Our own files contain their names.
    static readonly JsonSerializerOptions serverJsonOptions = new()
    {
        IncludeFields = true, PropertyNameCaseInsensitive = true, Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>
    /// Finds the configuration of a placement for a player segment. If the server has sent one, it replaces the one in the game's files.
    /// </summary>
    /// <returns>Null if the game's files have no entry for the segment, whatever the server has sent.</returns>
    public static T? GetConfig<T>(VideoAdType type, int segmentId) where T : BaseAdvConfig
    {
        var configs = LocalizationUtil.LoadSingleConfig<List<T>>("Advertise", $"{type}");
        var localConfig = configs?.Find(config => config.id == segmentId);
        if (localConfig == null) return null;
        return GetServerConfig<T>(type, segmentId) ?? localConfig;
    }

    static T? GetServerConfig<T>(VideoAdType type, int segmentId) where T : BaseAdvConfig
    {
        var entry = ABTestRepository.Advertise($"{type}");
        if (string.IsNullOrWhiteSpace(entry.Json)) return null;
        try
        {
            var configs = ParseWithoutNullProperties(entry.Json).Deserialize<List<T?>>(serverJsonOptions);
            return configs?.Find(config => config?.id == segmentId);
        }
        catch (JsonException)
        {
            entry.ReportUnreadable();
            return null;
        }
    }

    /// <summary>Leaves out properties that are null, so that they keep their default values.</summary>
    static JsonNode? ParseWithoutNullProperties(string json) => StoredJson.Read<JsonNode>(json);
}
