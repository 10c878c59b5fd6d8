using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>The season's steps count up from 0, and each but the first costs medals: else its bar could not be filled.</summary>
sealed class SeasonStep : IBuildStep
{
    const string File = "data/SeasonPass/Wemble/SeasonPassConfig.json";

    public void Build(BuildContext context) => context.Check(File, Faults);

    static IEnumerable<string> Faults(JsonNode season)
    {
        foreach (var (number, step) in Entries(season["SeasonPassStepInfos"]).Index())
            if ((int?)step["Step"] != number) yield return $"the steps have a gap: the next one must say \"Step\": {number}";
            else if (number > 0 && (int?)step["PointCount"] is not > 0) yield return $"step {number} costs nothing: give it a \"PointCount\" above 0";
    }
}
