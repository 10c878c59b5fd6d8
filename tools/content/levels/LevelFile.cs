using System.Text.Json;
using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>A level that comes whole, in the game's own form: levels/N.json, or levels/COHORT/N.json for a group of players.</summary>
static class LevelFile
{
    /// <param name="lastOfTable">The table has the numbers up to it.</param>
    public static void PackAll(BuildContext context, int lastOfTable)
    {
        foreach (string file in context.Files("levels", "*.json"))
        {
            string json = context.Read(file);
            bool isNumber = int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) && number > 0;
            List<(int Line, string Words)> faults = !isNumber ? [(1, "a level file is named by its number: write 121.json")]
                : Path.GetDirectoryName(file) == "levels" && number <= lastOfTable ? [(1, $"levels.txt has level {number} already: take another number")]
                : Faults(json, number);
            foreach (var (line, words) in faults) context.AddMistake(file, line, words);
            if (faults.Count == 0) context.Write($"data/{file}", JsonSerializer.SerializeToUtf8Bytes(JsonSerializer.Deserialize<JsonElement>(json)));
        }
    }

    /// <summary>The game itself says whether it can play the level; only what the screen and the panel hold is said here.</summary>
    public static List<(int Line, string Words)> Faults(string json, int number)
    {
        var (level, broken) = Read(json);
        if (broken is { } why) return [why];
        List<string> faults = [.. SupplyChecks.Of(level!).Select(fault => fault.Words), .. LessonChecks.Of(level!).Select(fault => $"lesson step {fault.Step + 1}: {fault.Words}")];
        if (level!.levelNumber != number) faults.Add($"it bears another number: write \"ln\": {number}");
        if (level.GridColCount > LevelChecks.MostColumns || level.GridRowCount > LevelChecks.MostRows)
            faults.Add($"a board of {level.GridColCount}x{level.GridRowCount} doesn't fit the screen: {LevelChecks.MostColumns}x{LevelChecks.MostRows} at most");
        if (level.levelTargetModel!.TargetItems.Count > LevelChecks.MostTargets) faults.Add($"name 1 to {LevelChecks.MostTargets} targets");
        return faults.ConvertAll(words => (1, words));
    }

    /// <returns>The level, or why the game can't play it.</returns>
    public static (LevelModel? Level, (int Line, string Words)? Broken) Read(string json)
    {
        try
        {
            var level = LevelJson.ReadStrict(json);
            LevelModelConvertor.ConvertPlayable(level);
            return (level, null);
        }
        catch (JsonException e) { return (null, ((int)(e.LineNumber ?? 0) + 1, $"this is no level: {e.Message.Split(" LineNumber:")[0]}")); }
        catch (BrokenLevelException e) { return (null, (1, e.Message)); }
    }
}
