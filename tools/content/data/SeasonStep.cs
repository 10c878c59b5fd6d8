using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks the steps of the season pass. They must be numbered from 0 without a gap, and each but the first one must cost medals.
/// </summary>
sealed class SeasonStep : IBuildStep
{
    const string File = "data/SeasonPass/Wemble/SeasonPassConfig.json";

    public void Build(BuildContext context) => context.Check(File, Faults);

    static IEnumerable<string> Faults(JsonNode season)
    {
        foreach (var (number, step) in Entries(season["SeasonPassStepInfos"]).Index())
        {
            int? cost = (int?)step["PointCount"];
            bool mayBeFree = number == 0;  // players have this step from the start
            if ((int?)step["Step"] != number) yield return $"the steps have a gap: the next one must say \"Step\": {number}";
            else if (!mayBeFree && cost is not > 0) yield return $"step {number} costs nothing: give it a \"PointCount\" above 0";
        }
    }
}
