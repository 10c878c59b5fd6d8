using Wemble.ContentBuilder;
using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Converts a level from the foreign format and saves it among the content sources. Refuses levels that the game couldn't play.
/// </summary>
static class ImportLevelCommand
{
    public static int Run(Options options)
    {
        const string Usage = "Write: stage import-level FILE --number N [--cohort I] [--description TEXT]";
        if (options.Words is not [var foreignFile]) return Program.Fail(Usage);
        int number = options.Int("number", 0);
        if (number <= 0) return Program.Fail(Usage);
        var sources = Sources.Of(options);
        int cohort = options.Int("cohort", 0);
        string description = options.Text("description", "");
        if (options.Has("description") && description == "") return Program.Fail("--description wants a text.");

        using var editLock = sources.LockForEditing();
        string folder = sources.LevelFolder(cohort);
        string file = Path.Combine(folder, $"{number}.json");

        // The game's own levels are cohort 0. The first ones are in the table levels.txt, the others have files.
        bool isOwnLevel = cohort == 0;
        int levelsInTable = isOwnLevel ? new LineFile(sources.PathOf("levels", "levels.txt")).TopLevelLines.Count : 0;
        if (File.Exists(file) || number <= levelsInTable) return Program.Fail($"That set has a level {number} already.");

        string levelJson = Convert(foreignFile, number);

        // The level is written last. If only the description could be written, the same command can be given again.
        if (description != "") Sources.Write(Path.ChangeExtension(file, "txt"), description + "\n");
        Sources.Write(file, levelJson + "\n");
        Console.WriteLine(file);

        // Players only come to one of the game's own levels if they can win the one before it.
        bool isPreviousInTable = number - 1 <= levelsInTable;
        bool hasPrevious = isPreviousInTable || File.Exists(Path.Combine(folder, $"{number - 1}.json"));
        if (isOwnLevel && !hasPrevious)
            Console.Error.WriteLine($"Warning: there is no level {number - 1}, and so no player comes to {number}.");
        return 0;
    }

    /// <returns>The level as JSON, in the game's own format.</returns>
    static string Convert(string foreignFile, int number)
    {
        try
        {
            var warnings = new SortedSet<string>(StringComparer.Ordinal);
            var level = new LevelImporter(warning => warnings.Add(warning)).Import(File.ReadAllText(foreignFile), number);
            foreach (string warning in warnings) Console.Error.WriteLine(warning);

            // New tiles fall in from the top row.
            foreach (var cell in level.GridRows.Take(1).SelectMany(row => row.Cells)) cell.IsSpawner = true;

            string json = LevelJson.Write(level);
            var faults = LevelFile.Faults(json, number);
            if (faults.Count > 0) throw new FormatException(string.Join("; ", faults.Select(fault => fault.Message)));
            return json;
        }
        catch (FormatException e) { throw new FormatException($"{foreignFile}: {e.Message}"); }
    }
}
