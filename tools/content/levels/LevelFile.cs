using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>A level that comes whole, in the game's own form: levels/N.json, or levels/COHORT/N.json for a group of players.</summary>
static class LevelFile
{
    const int PlainColours = 6;

    /// <param name="lastOfTable">The table has the numbers up to it.</param>
    public static void PackAll(Workshop shop, int lastOfTable)
    {
        foreach (string file in shop.Files("levels", "*.json"))
        {
            string json = shop.Read(file);
            bool isNumber = int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) && number > 0;
            List<string> faults = !isNumber ? ["a level file is named by its number: write 121.json"]
                : Path.GetDirectoryName(file) == "levels" && number <= lastOfTable ? [$"levels.txt has level {number} already: take another number"]
                : Faults(json, number);
            foreach (string fault in faults) shop.Mistake(file, 1, fault);
            if (faults.Count == 0) shop.Write($"data/{file}", JsonSerializer.SerializeToUtf8Bytes(JsonSerializer.Deserialize<JsonElement>(json)));
        }
    }

    public static List<string> Faults(string json, int number)
    {
        try { return [.. Faults(JsonSerializer.Deserialize<JsonElement>(json), number)]; }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException) { return [$"this is no level: {e.Message}"]; }
    }

    static IEnumerable<string> Faults(JsonElement level, int number)
    {
        int width = Number(level, "gcc", LevelChecks.MostColumns), height = Number(level, "grc", LevelChecks.MostRows);
        var (rows, targets) = (List(level, "gr").ConvertAll(row => List(row, "c")), List(level, "tm", "ti"));
        if (Number(level, "ln") != number) yield return $"it bears another number: write \"ln\": {number}";
        if (Number(level, "mv") <= 0) yield return "the level has no moves: write \"mv\": 20";
        if (width is < 1 or > LevelChecks.MostColumns || height is < 1 or > LevelChecks.MostRows)
            yield return $"a board of {width}x{height} doesn't fit the screen: {LevelChecks.MostColumns}x{LevelChecks.MostRows} at most";
        if (rows.Count < height || rows.Exists(row => row.Count < width)) yield return $"\"gr\" needs {height} rows of {width} cells";
        if (targets.Count is 0 or > LevelChecks.MostTargets || targets.Exists(target => Number(target, "c") <= 0))
            yield return $"name 1 to {LevelChecks.MostTargets} targets, each with a count of 1 or more";
        if (!List(level, "sm", "sm").Exists(spawn => Number(spawn, "t") < PlainColours && Number(spawn, "p") > 0)) yield return "the spawn list has no plain colour";
        if (!rows.SelectMany(row => row).Any(cell => cell.TryGetProperty("is", out var spawns) && spawns.GetBoolean()))
            yield return "nothing ever falls in: write \"is\": true in the top cells";
    }

    static int Number(JsonElement owner, string key, int otherwise = 0) => owner.TryGetProperty(key, out var value) ? value.GetInt32() : otherwise;

    static List<JsonElement> List(JsonElement owner, params ReadOnlySpan<string> path)
    {
        foreach (string key in path)
            if (!owner.TryGetProperty(key, out owner)) return [];
        return [.. owner.EnumerateArray()];
    }
}
