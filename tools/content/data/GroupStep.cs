using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.Foundation;
using Wemble.Splash;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks the configurations that some groups of players get in place of the usual one. The game ignores sections that it doesn't know, so
/// a misspelt section would have no effect.
/// </summary>
sealed class GroupStep : IBuildStep
{
    const string Folder = "data/AbTest/", ReplaceableConfigs = Folder + "AbTestRepo.json";

    const string OfflineGroups = "data/Cohort/Config.json";

    public void Build(BuildContext context)
    {
        // In A/B tests, some groups of players get another configuration. It can only have these sections.
        var replaceableConfigs = Entries(context.ReadJson(ReplaceableConfigs)?["abTestableConfigs"]);
        string[] knownSections = KnownSections(replaceableConfigs.Select(key => $"{key}"));

        // Checks the groups of players in A/B tests. Each group has a file.
        var groupFiles = context.Files(Folder, "*.json").Where(file => DataForms.ClassFor(file) == typeof(AbTestModel));
        foreach (string file in groupFiles)
        {
            // "CohortConfig" replaces sections of the game's configuration. "MarketData" replaces sections of data/Server/StartUp.json.
            context.Check(file, group =>
                ConfigurationFaults(group["CohortConfig"], knownSections).Concat(StartUpFaults(group["MarketData"])));
        }

        // If the server names no group for the player, the game chooses one from this file.
        context.Check(OfflineGroups, groups =>
            from entry in Entries(groups["CurrentOfflineCohort"])
            let configuration = TryParse($"{entry["json"]}")  // this file contains the configurations as strings
            from fault in ConfigurationFaults(configuration, knownSections)
            select $"group '{entry["name"]}': {fault}");
    }

    /// <returns>The names of all sections that a group's configuration can have.</returns>
    /// <param name="replaceableConfigs">The keys of the game's configurations that a group can replace as a whole.</param>
    public static string[] KnownSections(IEnumerable<string> replaceableConfigs) => [.. CohortHelper.Keys, .. replaceableConfigs];

    /// <summary>Finds unknown sections in the configuration of a group.</summary>
    public static IEnumerable<string> ConfigurationFaults(JsonNode? configuration, string[] knownSections)
    {
        if (configuration is not JsonObject sections) return ["its configuration is no JSON object: 'stage group' writes one"];
        var unknownSections = sections.Select(section => section.Key).Except(knownSections);
        return unknownSections.Select(name => $"no section is called '{name}'{Spelling.Suggest(name, knownSections)}");
    }

    /// <summary>Finds mistakes in the sections that a group of players gets instead of those in data/Server/StartUp.json.</summary>
    /// <param name="sections">Each section has a member "Value".</param>
    public static IEnumerable<string> StartUpFaults(JsonNode? sections)
    {
        foreach (var (name, section) in sections as JsonObject ?? [])
        {
            var property = typeof(ServerForms.StartUp).GetProperty(name);
            if (property == null)
            {
                var knownNames = typeof(ServerForms.StartUp).GetProperties().Select(known => known.Name);
                yield return $"no section is called '{name}'{Spelling.Suggest(name, knownNames)}";
                continue;
            }
            string json = section?["Value"]?.ToJsonString() ?? "null";  // FaultIn reports null as a mistake
            var fault = DataForms.FaultIn(json, property.PropertyType);
            if (fault != null) yield return $"{name}: {fault.Value.Message}";
        }
    }

    /// <returns>Null if the text isn't valid JSON.</returns>
    static JsonNode? TryParse(string json)
    {
        try { return JsonNode.Parse(json); }
        catch (JsonException) { return null; }
    }
}
