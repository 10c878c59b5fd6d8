using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>The season's steps count up from 0, and each but the first costs medals: else its bar could not be filled.</summary>
sealed class SeasonStep : IBuildStep
{
    const string File = "data/SeasonPass/Wemble/SeasonPassConfig.json";

    public void Build(Workshop shop)
    {
        if (!shop.Has(File) || Steps(shop.Read(File)) is not { } steps) return;
        for (int number = 0; number < steps.Count; number++)
        {
            if ((int?)steps[number]?["Step"] != number) shop.Mistake(File, 1, $"the steps have a gap: the next one must say \"Step\": {number}");
            else if (number > 0 && (int?)steps[number]!["PointCount"] is not > 0) shop.Mistake(File, 1, $"step {number} costs nothing: give it a \"PointCount\" above 0");
        }
    }

    /// <summary>What is no JSON has been reported already.</summary>
    static JsonArray? Steps(string text)
    {
        try { return JsonNode.Parse(text, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true })?["SeasonPassStepInfos"] as JsonArray; }
        catch (JsonException) { return null; }
    }
}
