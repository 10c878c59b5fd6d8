using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>A group of players as its author writes it: sections of the configuration, of which only those switched on are sent.</summary>
public sealed class AbTestModel
{
    public sealed record Section(bool IsOn, JsonNode? Value);

    /// <summary>Also names the folder of the group's own levels.</summary>
    public string Name = "";

    /// <summary>By their keys: "shop_items", "levels", "items", "level_move_infos" and the like.</summary>
    public Dictionary<string, Section> CohortConfig = [];

    /// <summary>"update_info" and "market_info".</summary>
    public Dictionary<string, Section> MarketData = [];

    /// <summary>The <c>data</c> of the server's answer to a player of this group.</summary>
    public string GenerateJson() => new JsonObject { ["cohort"] = Name, ["config"] = Sent(MarketData), ["cohortConfig"] = Sent(CohortConfig) }.ToJsonString();

    static JsonObject Sent(Dictionary<string, Section> sections) =>
        new(sections.Where(section => section.Value.IsOn).Select(section => KeyValuePair.Create(section.Key, section.Value.Value?.DeepClone())));
}
