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
        if (!File.Exists(from)) return Program.Fail($"There is no file '{from}'.");
        var (sources, cohort) = (Sources.Of(options), options.Int("cohort", 0));
        string file = Path.Combine(sources.LevelFolder(cohort), $"{number}.json");
        if (File.Exists(file) || cohort == 0 && number <= new LineFile(sources.PathOf("levels", "levels.txt")).Heads.Count)
            return Program.Fail($"That set has a level {number} already.");

        Sources.Replace(file, Convert(from, number) + "\n");
        if (options.Has("description")) Sources.Replace(Path.ChangeExtension(file, "txt"), options.Text("description", "") + "\n");
        Console.WriteLine(file);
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
            if (LevelFile.Faults(json, number) is [_, ..] faults) throw new FormatException(string.Join("; ", faults.Select(fault => fault.Words)));
            return json;
        }
        catch (FormatException e) { throw new FormatException($"{from}: {e.Message}"); }
    }
}
