using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Gives a lesson's start, steps and end the numbers and names under which they are reported.</summary>
static class LessonNumbers
{
    // The first six levels lie on a new player's way, between steps on the map; content/data/TrackingEvents.json knows their numbers.
    static readonly int[] firstLevels = [10007, 10014, 10018, 10025, 10030, 10033];

    public static void Put(JsonObject level, int number, JsonArray steps)
    {
        int id = number <= firstLevels.Length ? firstLevels[number - 1] : 100_000 + 10 * number;
        (level["essi"], level["essn"]) = ($"{id}", "LessonStart");
        for (int i = 0; i < steps.Count; i++) (steps[i]!["si"], steps[i]!["sn"]) = ($"{++id}", $"Step{i + 1}");
        (level["ecsi"], level["ecsn"]) = ($"{++id}", "LessonEnd");
    }
}
