using Wemble.ContentBuilder;
using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>Saves a level of the foreign format among the sources, if it can be played.</summary>
static class ImportLevelCommand
{
    public static int Run(Options options)
    {
        if (options.Words is not [var from] || options.Int("number", 0) is not (> 0 and var number))
            return Program.Fail("Write: stage import-level FILE --number N [--cohort I] [--description TEXT]");
        var (sources, cohort, description) = (Sources.Of(options), options.Int("cohort", 0), options.Text("description", ""));
        if (options.Has("description") && description == "") return Program.Fail("--description wants a text.");
        using var alone = sources.Edit();
        string file = Path.Combine(sources.LevelFolder(cohort), $"{number}.json");
        int lastOfTable = cohort == 0 ? new LineFile(sources.PathOf("levels", "levels.txt")).Heads.Count : 0;
        if (File.Exists(file) || number <= lastOfTable) return Program.Fail($"That set has a level {number} already.");

        string level = Convert(from, number);
        // The level comes last: where only its description is there, the command can be given again.
        if (description != "") Sources.Replace(Path.ChangeExtension(file, "txt"), description + "\n");
        Sources.Replace(file, level + "\n");
        Console.WriteLine(file);
        if (cohort == 0 && number > lastOfTable + 1 && !File.Exists(Path.Combine(sources.LevelFolder(cohort), $"{number - 1}.json")))
            Console.Error.WriteLine($"Warning: there is no level {number - 1}, and so no player comes to {number}.");
        return 0;
    }

    static string Convert(string from, int number)
    {
        try
        {
            var warnings = new SortedSet<string>(StringComparer.Ordinal);
            var level = new LevelImporter(warning => warnings.Add(warning)).Import(File.ReadAllText(from), number);
            foreach (string warning in warnings) Console.Error.WriteLine(warning);
            foreach (var top in level.GridRows.Take(1).SelectMany(row => row.Cells)) top.IsSpawner = true;
            string json = LevelJson.Write(level);
            if (LevelFile.Faults(json, number) is [_, ..] faults) throw new FormatException(string.Join("; ", faults.Select(fault => fault.Message)));
            return json;
        }
        catch (FormatException e) { throw new FormatException($"{from}: {e.Message}"); }
    }
}
