using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.ContentBuilder;

namespace Wemble.Stage;

/// <summary>
/// Writes out a group of players that data/AbTest/ describes: as the server's answer to its players, or with <c>--chance</c> as the
/// entry of data/Cohort/Config.json by which the game draws it without a server.
/// </summary>
static class GroupCommand
{
    /// <summary>Quotation marks inside a text stay readable.</summary>
    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static int Run(Options options)
    {
        var sources = Sources.Of(options);
        string[] groups = [.. sources.Groups.Select(file => Path.GetFileNameWithoutExtension(file))];
        if (options.Words is not [var name] || !groups.Contains(name))
            throw new FormatException($"Which group? Write: stage group NAME. data/AbTest describes {(groups.Length == 0 ? "none" : string.Join(", ", groups))}.");
        var group = Sources.GroupIn(sources.PathOf("data", "AbTest", name + ".json"));
        var answer = JsonNode.Parse(group.GenerateJson())!;
        var known = GroupStep.KnownKeys(JsonSerializer.SerializeToNode(Sources.ReadJson<AbTestableRepository>(sources.PathOf("data", "AbTest", "AbTestRepo.json")), Assets.Json));
        var faults = GroupStep.Faults(answer["cohortConfig"], known).Concat(GroupStep.MarketFaults(JsonSerializer.SerializeToNode(group.MarketData, Assets.Json)));
        if (string.Join("; ", faults) is { Length: > 0 } all) throw new FormatException($"{name}: {all}");
        Console.WriteLine(!options.Has("chance") ? answer.ToJsonString(plain) : new JsonObject
        {
            ["name"] = group.Name, ["chance"] = options.Int("chance", 0), ["json"] = answer["cohortConfig"]!.ToJsonString(plain),
        }.ToJsonString(plain));
        return 0;
    }
}
