using System.Text.Json;
using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks and packs levels that are written as JSON, in the form that the game reads: levels/N.json, or levels/COHORT/N.json for a group of
/// players.
/// </summary>
static class LevelFile
{
    /// <summary>Checks all level files and packs those without mistakes.</summary>
    /// <param name="firstFreeNumber">
    /// The first number after the levels in levels.txt. Files for all players must not have lower numbers. Files for a group of players can
    /// have any number.
    /// </param>
    public static void PackAll(BuildContext context, int firstFreeNumber)
    {
        foreach (string file in context.Files("levels", "*.json"))
        {
            string json = context.Read(file);
            var faults = FaultsOfFile(file, json, firstFreeNumber);
            foreach (var (line, message) in faults) context.AddMistake(file, line, message);
            if (faults.Count > 0) continue;
            // Reading and writing it removes the spaces.
            context.Write($"data/{file}", JsonSerializer.SerializeToUtf8Bytes(JsonSerializer.Deserialize<JsonElement>(json)));
        }
    }

    static List<(int Line, string Message)> FaultsOfFile(string file, string json, int firstFreeNumber)
    {
        bool isNumber = int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) && number > 0;
        if (!isNumber) return [(1, "a level file is named by its number: write 121.json")];
        bool isForEverybody = Path.GetDirectoryName(file) == "levels";
        if (isForEverybody && number < firstFreeNumber) return [(1, $"levels.txt has level {number} already: take another number")];
        return Faults(json, number);
    }

    /// <summary>
    /// Lets the game itself check whether it can play the level. Besides, the level must fit the screen and the panel of targets.
    /// </summary>
    /// <param name="number">The number of the level, according to its file name.</param>
    public static List<(int Line, string Message)> Faults(string json, int number)
    {
        var (level, fault) = Read(json);
        if (level == null) return [fault!.Value];
        List<string> messages =
        [
            .. SupplyChecks.Of(level).Select(mistake => mistake.Message),
            .. LessonChecks.Of(level).Select(mistake => $"lesson step {mistake.Step + 1}: {mistake.Message}"),
        ];
        if (level.levelNumber != number) messages.Add($"it bears another number: write \"ln\": {number}");
        if (level.GridColCount > LevelChecks.MaxColumns || level.GridRowCount > LevelChecks.MaxRows)
        {
            string size = $"{level.GridColCount}x{level.GridRowCount}", maxSize = $"{LevelChecks.MaxColumns}x{LevelChecks.MaxRows}";
            messages.Add($"a board of {size} doesn't fit the screen: {maxSize} at most");
        }
        if (level.levelTargetModel!.TargetItems.Count > LevelChecks.MaxTargets) messages.Add($"name 1 to {LevelChecks.MaxTargets} targets");
        return messages.ConvertAll(message => (1, message));  // the checked level no longer knows the lines of its file
    }

    /// <returns>The level, or the reason why the game can't play it.</returns>
    public static (LevelModel? Level, (int Line, string Message)? Fault) Read(string json)
    {
        try
        {
            var level = LevelJson.ReadStrict(json);
            LevelModelConvertor.ConvertPlayable(level);  // throws an exception if the game can't play the level
            return (level, null);
        }
        catch (JsonException e)
        {
            int line = (int)(e.LineNumber ?? 0) + 1;  // the exception counts lines from 0
            string reason = e.Message.Split(" LineNumber:")[0];
            return (null, (line, $"this is no level: {reason}"));
        }
        catch (BrokenLevelException e)
        {
            return (null, (1, e.Message));
        }
    }
}
