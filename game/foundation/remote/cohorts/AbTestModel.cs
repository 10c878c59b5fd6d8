using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// The configuration of a cohort, as an author writes it. Each section can be switched off: then the server doesn't send it.
/// </summary>
public sealed class AbTestModel
{
    public sealed record Section(bool IsOn, JsonNode? Value);

    /// <summary>The name of the cohort. The folder with its own levels has the same name.</summary>
    public string Name = "";

    /// <summary>The sections by key, for example "shop_items", "levels", "items" or "level_move_infos".</summary>
    public Dictionary<string, Section> CohortConfig = [];

    /// <summary>The sections "update_info" and "market_info".</summary>
    public Dictionary<string, Section> MarketData = [];

    /// <summary>Returns the <c>data</c> object that the server sends to a player of this cohort.</summary>
    public string GenerateJson()
    {
        var data = new JsonObject
        {
            ["cohort"] = Name,
            ["config"] = ActiveSections(MarketData),
            ["cohortConfig"] = ActiveSections(CohortConfig),
        };
        return data.ToJsonString();
    }

    static JsonObject ActiveSections(Dictionary<string, Section> sections)
    {
        var activeSections = sections.Where(section => section.Value.IsOn);
        return new(activeSections.Select(section => KeyValuePair.Create(section.Key, section.Value.Value?.DeepClone())));
    }
}
