using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// Every screen in both languages, proofread in four shapes of the window: first what the acts bring about, then each dialog that
/// none of them has shown. <c>--out</c> saves them as sheets; words choose some by their names.
/// </summary>
static class ScreensCommand
{
    const int OnASheet = 12, Across = 3;

    public static int Run(Options options)
    {
        if (options.Has("part")) return ShowHere(options);
        string folder = options.Has("out") ? Directory.CreateDirectory(options.Text("out", "")).FullName : "";
        bool IsWanted(string screen) => options.Words.Count == 0 || options.Words.Any(screen.Contains);
        List<string> lines = [.. ShowAll(Acts.Samples.Where(IsWanted), folder, options)];
        var shown = Said(lines, ScreenSitting.Shown).ToHashSet();
        lines.AddRange(ShowAll(Dialogs().Where(dialog => !shown.Contains(dialog.Kind)).Select(dialog => dialog.Path).Where(IsWanted), folder, options));

        foreach (var sheet in Said(lines, ScreenSitting.Saved).Order().Chunk(OnASheet).Index()) SaveSheet(sheet.Item, Path.Combine(folder, $"sheet-{sheet.Index + 1:00}.png"));
        string[] faults = [.. Said(lines, ScreenSitting.Fault).Distinct().Order()];
        foreach (string fault in faults) Console.WriteLine(fault);
        Console.WriteLine($"{Said(lines, ScreenSitting.Read).Count()} screens, {faults.Length} faults.");
        return faults.Length == 0 ? 0 : 1;
    }

    static IEnumerable<string> Said(List<string> lines, string mark) => lines.Where(line => line.StartsWith(mark)).Select(line => line[mark.Length..]);

    static IEnumerable<string> ShowAll(IEnumerable<string> screens, string folder, Options options)
    {
        int processes = options.Int("processes", Environment.ProcessorCount);
        string[] languages = options.Has("lang") ? [options.Language] : ["fa", "en"];
        return OwnProcess.RunTogether(screens.SelectMany(screen => languages.Select(language => $"{screen} --lang {language}"))
            .Index().GroupBy(each => each.Index % processes, each => each.Item)
            .Select(string[] (some) => ["screens", .. some, "--out", folder, "--part"]));
    }

    static int ShowHere(Options options)
    {
        foreach (string screen in options.Words) new ScreenSitting(screen, options.Text("out", "")).Hold();
        return 0;
    }

    static List<(string Path, string Kind)> Dialogs()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        return [.. from path in run.Get<Templates>().Paths.Order()
                   let kind = ShotCommand.DialogOf(run, path)
                   where kind != null
                   select (path, kind.Name)];
    }

    static void SaveSheet(string[] files, string name)
    {
        var sheet = new Filmstrip();
        foreach (string file in files)
        {
            using var picture = SKImage.FromEncodedData(file);
            sheet.Add(picture, Path.GetFileNameWithoutExtension(file), Filmstrip.PaperWidth / Across - 2);
        }
        Filmstrip.Save([sheet], name);
    }
}
