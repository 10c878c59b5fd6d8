using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.Splash;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>Refuses configurations of player groups with sections that the game doesn't know: it would pass over them without a word.</summary>
sealed class GroupStep : IBuildStep
{
    const string Folder = "data/AbTest/", Replaceable = Folder + "AbTestRepo.json", Drawn = "data/Cohort/Config.json";

    public void Build(BuildContext context)
    {
        string[] known = KnownKeys(context.Data(Replaceable));
        foreach (string file in context.Files(Folder, "*.json").Where(file => DataForms.Of(file) == typeof(Foundation.AbTestModel)))
            context.Check(file, group => Faults(group["CohortConfig"], known).Concat(MarketFaults(group["MarketData"])));
        context.Check(Drawn, groups => Entries(groups["CurrentOfflineCohort"]).SelectMany(group => Faults(Parsed($"{group["json"]}"), known).Select(fault => $"group '{group["name"]}': {fault}")));
    }

    /// <param name="repository">The list of all configurations that can be replaced as a whole.</param>
    public static string[] KnownKeys(JsonNode? repository) => [.. CohortHelper.Keys, .. Entries(repository?["abTestableConfigs"]).Select(key => $"{key}")];

    public static IEnumerable<string> Faults(JsonNode? config, string[] known) => config is not JsonObject sections ? ["its configuration is no JSON object: 'stage group' writes one"]
        : sections.Select(section => section.Key).Except(known).Select(key => $"no section is called '{key}'{Spelling.Suggest(key, known)}");

    /// <param name="data">What a server tells the group's games instead of data/Server/StartUp.json, each section with its switch.</param>
    public static IEnumerable<string> MarketFaults(JsonNode? data)
    {
        foreach (var (name, section) in data as JsonObject ?? [])
            if (typeof(ServerForms.StartUp).GetProperty(name) is not { } known)
                yield return $"no section is called '{name}'{Spelling.Suggest(name, typeof(ServerForms.StartUp).GetProperties().Select(property => property.Name))}";
            else if (DataForms.FaultIn(section?["Value"]?.ToJsonString() ?? "null", known.PropertyType) is var (_, words)) yield return $"{name}: {words}";
    }

    static JsonNode? Parsed(string json)
    {
        try { return JsonNode.Parse(json); }
        catch (JsonException) { return null; }
    }
}
