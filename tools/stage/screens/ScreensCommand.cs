using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// <c>stage screens</c>: checks the layout of every screen in both languages and in four sizes of the window. First it plays all acts, then
/// it opens each dialog that no act has shown. <c>--out FOLDER</c> also saves pictures and sheets of them. <c>stage screens WORD</c> only
/// checks the screens whose names contain this word.
/// </summary>
static class ScreensCommand
{
    const int PicturesPerSheet = 12, PicturesPerRow = 3;

    public static int Run(Options options)
    {
        if (options.Has("part")) return CheckPart(options);  // this process was started by CheckAll
        string folder = options.Has("out") ? Directory.CreateDirectory(options.Text("out", "")).FullName : "";
        bool IsWanted(string screen) => options.Words.Count == 0 || options.Words.Any(screen.Contains);

        // An act is a method that opens a screen. Play the acts and check their screens. Each line of the results begins with a mark that
        // says what the line reports.
        List<string> lines = [.. CheckAll(Acts.Samples.Where(IsWanted), folder, options)];

        // Check the dialogs that no act has shown.
        var shownDialogs = LinesMarked(lines, ScreenChecker.DialogMark).ToHashSet();
        var otherDialogs = Dialogs().Where(dialog => !shownDialogs.Contains(dialog.ClassName)).Select(dialog => dialog.Path);
        lines.AddRange(CheckAll(otherDialogs.Where(IsWanted), folder, options));

        var pictures = LinesMarked(lines, ScreenChecker.PictureMark).Order();
        foreach (var (index, files) in pictures.Chunk(PicturesPerSheet).Index())
            SaveSheet(files, Path.Combine(folder, $"sheet-{index + 1:00}.png"));

        string[] faults = [.. LinesMarked(lines, ScreenChecker.FaultMark).Distinct().Order()];
        foreach (string fault in faults) Console.WriteLine(fault);
        Console.WriteLine($"{LinesMarked(lines, ScreenChecker.ScreenMark).Count()} screens, {faults.Length} faults.");
        return faults.Length == 0 ? 0 : 1;
    }

    /// <returns>The lines that begin with this mark, without the mark.</returns>
    static IEnumerable<string> LinesMarked(List<string> lines, string mark) =>
        lines.Where(line => line.StartsWith(mark)).Select(line => line[mark.Length..]);

    /// <summary>Splits the screens among several processes, which check them at the same time.</summary>
    /// <returns>The lines that the processes print. See <see cref="ScreenChecker"/>.</returns>
    static IEnumerable<string> CheckAll(IEnumerable<string> screens, string folder, Options options)
    {
        int processes = options.Int("processes", Environment.ProcessorCount);
        string[] languages = options.Has("lang") ? [options.Language] : ["fa", "en"];
        var requests = screens.SelectMany(screen => languages.Select(language => $"{screen} --lang {language}"));
        var parts = requests.Index().GroupBy(request => request.Index % processes, request => request.Item);
        return OwnProcess.RunTogether(parts.Select(string[] (part) => ["screens", .. part, "--out", folder, "--part"]));
    }

    /// <summary>The work of one of the processes that <see cref="CheckAll"/> starts.</summary>
    static int CheckPart(Options options)
    {
        foreach (string screen in options.Words) new ScreenChecker(screen, options.Text("out", "")).Check();
        return 0;
    }

    static List<(string Path, string ClassName)> Dialogs()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        return [.. from path in run.Get<Templates>().Paths.Order()
                   let dialogClass = ShotCommand.DialogClassOf(run, path)
                   where dialogClass != null
                   select (path, dialogClass.Name)];
    }

    static void SaveSheet(string[] files, string name)
    {
        var sheet = new Filmstrip();
        const int PictureWidth = Filmstrip.PaperWidth / PicturesPerRow - Filmstrip.Gap;
        foreach (string file in files)
        {
            using var picture = SKImage.FromEncodedData(file);
            sheet.Add(picture, Path.GetFileNameWithoutExtension(file), PictureWidth);
        }
        Filmstrip.Save([sheet], name);
    }
}
