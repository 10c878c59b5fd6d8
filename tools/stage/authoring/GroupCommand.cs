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
    static readonly JsonSerializerOptions reading = new(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Quotation marks inside a text stay readable.</summary>
    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static int Run(Options options)
    {
        var sources = Sources.Of(options);
        string name = options.Words.FirstOrDefault() ?? throw new FormatException("Which group? stage group NAME, as its file in data/AbTest is called");
        var group = Read<AbTestModel>(sources.PathOf("data", "AbTest", Path.GetFileName(name) + ".json"));
        var answer = JsonNode.Parse(group.GenerateJson())!;
        var known = GroupStep.KnownKeys(JsonSerializer.SerializeToNode(Read<AbTestableRepository>(sources.PathOf("data", "AbTest", "AbTestRepo.json")), reading));
        if (string.Join("; ", GroupStep.Faults(answer["cohortConfig"], known)) is { Length: > 0 } faults) throw new FormatException($"{name}: {faults}");
        Console.WriteLine(!options.Has("chance") ? answer.ToJsonString(plain) : new JsonObject
        {
            ["name"] = group.Name, ["chance"] = options.Int("chance", 0), ["json"] = answer["cohortConfig"]!.ToJsonString(plain),
        }.ToJsonString(plain));
        return 0;
    }

    static T Read<T>(string file)
    {
        try { return JsonSerializer.Deserialize<T>(File.ReadAllText(file), reading)!; }
        catch (Exception e) when (e is JsonException or IOException) { throw new FormatException($"{file}: {e.Message}"); }
    }
}
