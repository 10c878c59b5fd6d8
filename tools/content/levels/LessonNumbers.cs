using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Numbers the steps of a level's lesson, so that the game can report how far players get.</summary>
static class LessonNumbers
{
    // The names of the JSON members: see the game's LevelModel and CoreTutorialStep.
    const string StartNumber = "essi", StartName = "essn", StepNumber = "si", StepName = "sn", EndNumber = "ecsi", EndName = "ecsn";

    /// <summary>
    /// The number at which the lesson starts, for each of the first six levels. content/data/TrackingEvents.json contains the numbers of
    /// their steps.
    /// </summary>
    static readonly int[] startsOfFirstLevels = [10007, 10014, 10018, 10025, 10030, 10033];

    /// <summary>Gives the start, each step and the end of the lesson a number and a name, which the game reports.</summary>
    /// <param name="level">The JSON of the level.</param>
    public static void AddTo(JsonObject level, int levelNumber, JsonArray steps)
    {
        int number = FirstNumberOf(levelNumber);
        level[StartNumber] = $"{number}";
        level[StartName] = "LessonStart";
        for (int i = 0; i < steps.Count; i++)
        {
            number++;
            steps[i]![StepNumber] = $"{number}";
            steps[i]![StepName] = $"Step{i + 1}";
        }
        number++;
        level[EndNumber] = $"{number}";
        level[EndName] = "LessonEnd";
    }

    static int FirstNumberOf(int levelNumber)
    {
        if (levelNumber <= startsOfFirstLevels.Length) return startsOfFirstLevels[levelNumber - 1];
        return 100_000 + 10 * levelNumber;  // ten numbers for each level
    }
}
