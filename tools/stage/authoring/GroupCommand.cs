using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.ContentBuilder;

namespace Wemble.Stage;

/// <summary>
/// Writes a group of players from data/AbTest/ as JSON, in the form in which a server sends it to the game. With <c>--chance N</c> it is an
/// entry for data/Cohort/Config.json instead: without a server, the game puts N percent of the players into the group.
/// </summary>
static class GroupCommand
{
    /// <summary>Writes quotation marks and Persian letters as they are, so that people can read them.</summary>
    static readonly JsonSerializerOptions readableJson = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static int Run(Options options)
    {
        var sources = Sources.Of(options);
        string[] groupNames = [.. sources.GroupFiles.Select(file => Path.GetFileNameWithoutExtension(file))];
        if (options.Words is not [var name] || !groupNames.Contains(name))
        {
            string known = groupNames.Length == 0 ? "none" : string.Join(", ", groupNames);
            throw new FormatException($"Which group? Write: stage group NAME. data/AbTest describes {known}.");
        }
        var group = Sources.ReadGroup(sources.PathOf("data", "AbTest", name + ".json"));
        var serverReply = JsonNode.Parse(group.GenerateJson())!;  // what a server must reply to the players of this group
        var cohortConfig = serverReply["cohortConfig"];
        CheckGroup(name, cohortConfig, group.MarketData, sources);

        JsonNode result = serverReply;
        if (options.Has("chance"))
        {
            result = new JsonObject  // an entry for data/Cohort/Config.json
            {
                ["name"] = group.Name,
                ["chance"] = options.Int("chance", 0),
                ["json"] = cohortConfig!.ToJsonString(readableJson),
            };
        }
        Console.WriteLine(result.ToJsonString(readableJson));
        return 0;
    }

    /// <exception cref="FormatException">The group has settings that the game doesn't know or can't read.</exception>
    static void CheckGroup(string name, JsonNode? cohortConfig, Dictionary<string, AbTestModel.Section> marketData, Sources sources)
    {
        // AbTestRepo.json lists the configurations that a group can replace.
        var repository = Sources.ReadJson<AbTestableRepository>(sources.PathOf("data", "AbTest", "AbTestRepo.json"));
        var knownSections = GroupStep.KnownSections(repository.abTestableConfigs);

        // The group's CohortConfig replaces sections of the game's configuration. Its MarketData replaces sections of
        // data/Server/StartUp.json.
        var cohortConfigFaults = GroupStep.ConfigurationFaults(cohortConfig, knownSections);
        var marketDataFaults = GroupStep.StartUpFaults(JsonSerializer.SerializeToNode(marketData, Assets.Json));
        string allFaults = string.Join("; ", cohortConfigFaults.Concat(marketDataFaults));
        if (allFaults != "") throw new FormatException($"{name}: {allFaults}");
    }
}
