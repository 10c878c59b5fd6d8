using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// Numbers the start, the steps and the end of a level's lesson. The game reports under these numbers how far players get.
/// </summary>
static class LessonNumbers
{
    /// <summary>
    /// The numbers of the lesson's start in the first six levels. The steps on the map between these levels have the numbers between them,
    /// and content/data/TrackingEvents.json lists all of them.
    /// </summary>
    static readonly int[] firstLevels = [10007, 10014, 10018, 10025, 10030, 10033];

    /// <summary>
    /// Adds the numbers to the JSON of a level. The game's <c>LevelModel</c> and <c>CoreTutorialStep</c> explain the short names.
    /// </summary>
    public static void AddTo(JsonObject level, int levelNumber, JsonArray steps)
    {
        int id = levelNumber <= firstLevels.Length ? firstLevels[levelNumber - 1] : 100_000 + 10 * levelNumber;
        level["essi"] = $"{id}";
        level["essn"] = "LessonStart";
        for (int i = 0; i < steps.Count; i++)
        {
            id++;
            steps[i]!["si"] = $"{id}";
            steps[i]!["sn"] = $"Step{i + 1}";
        }
        id++;
        level["ecsi"] = $"{id}";
        level["ecsn"] = "LessonEnd";
    }
}
