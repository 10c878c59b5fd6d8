using System.Numerics;
using Wemble.DevTools;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Opens one screen in one language and checks it and each of its tabs. The results are printed as lines that begin with one of the marks
/// below, so that <see cref="ScreensCommand"/> can read them from another process.
/// </summary>
/// <param name="request">The name of an act or the path of a dialog, with its options.</param>
/// <param name="folder">The folder for pictures. Empty: no pictures.</param>
sealed class ScreenChecker(string request, string folder)
{
    public const string DialogMark = "shown ", ScreenMark = "read ", PictureMark = "saved ", FaultMark = "fault ";
    const double SecondsToSettle = 2.5, SecondsAfterResize = .1, SecondsUntilIconsRest = .3;

    /// <summary>Each screen is checked in all these sizes. Pictures are taken in the last one.</summary>
    static readonly Vector2[] windowSizes = [new(1920, 1080), new(2560, 1080), new(1024, 768), new(1280, 720)];

    readonly Options options = new([.. request.Split(' '), "--size", "1280x720"]);

    /// <summary>The request in the form of a file name, for example "wheel-spin-2-fa".</summary>
    string ScreenName =>
        string.Join('-', request.Split(' ').Where(word => word != "--lang").Select(word => Path.GetFileName(word).TrimStart('-')));

    public void Check()
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) ReportFault(ScreenName, line.Split('\n')[0]);
        };
        try
        {
            Open(run);
            CheckPresentScreen(run, ScreenName);
            foreach (var (index, tab) in TabsOf(MainContainer.PopupManager?.Top).Index())
            {
                if (new Hand(run).TryTap(tab)) CheckPresentScreen(run, $"{ScreenName}-tab{index + 1}");
            }

            // The Enter key must never spend, buy or erase anything.
            foreach (string loss in EnterTrial.FindLosses(run)) ReportFault(ScreenName, loss);
        }
        catch (Exception e) { ReportFault(ScreenName, $"{e.GetType().Name}: {e.Message} {e.StackTrace?.Split('\n')[0].Trim()}"); }
    }

    void Open(Run run)
    {
        ActCommand.Prepare(run, options);
        var act = Acts.Play(options.Words[0], run, options);
        if (act != null)
        {
            bool isMissing = act.OpensDialog && !run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive());
            if (isMissing) ReportFault(ScreenName, "no dialog opens");
            return;
        }

        // No act has this name, so it is the path of a dialog.
        Acts.OpenMap(run);
        SampleDialogs.Show(run, Path.GetFileName(options.Words[0]));
    }

    /// <returns>The names of the dialog's other tabs, without the one that is open.</returns>
    static string[] TabsOf(BasePopup? dialog)
    {
        var row = dialog?.Object.FindBelow<TabRow>();
        if (row == null) return [];
        return [.. row.Object.FindAllBelow<TapArea>().Where((_, index) => index != row.OpenIndex).Select(tab => tab.Object.Name)];
    }

    /// <summary>
    /// Checks the layout of the present screen in all sizes of the window, and takes a picture. Prints the results for the process that
    /// has started this one. Each line begins with a mark that says what the line names: a screen, a dialog, a fault or a picture.
    /// </summary>
    void CheckPresentScreen(Run run, string name)
    {
        run.Play(SecondsToSettle);
        Console.WriteLine(ScreenMark + name);
        if (MainContainer.PopupManager?.Top is { } dialog) Console.WriteLine(DialogMark + dialog.GetType().Name);
        var faults = new List<(string Text, Vector2 WindowSize)>();
        foreach (var windowSize in windowSizes)
        {
            run.Get<Screen>().Resize(windowSize);
            run.Play(SecondsAfterResize);
            var checkedObject = MainContainer.PopupManager?.Top?.Object ?? run.Root;
            faults.AddRange(new LayoutChecker(run).FaultsOf(checkedObject).Select(fault => (fault, windowSize)));
        }
        foreach (var (text, windowSize) in faults.DistinctBy(fault => fault.Text))
            ReportFault(name, $"{text} at {windowSize.X}x{windowSize.Y}");
        if (folder.Length == 0) return;

        // When the window has changed its size, the map's icons move to their new places.
        run.Play(SecondsUntilIconsRest);
        string file = Path.Combine(folder, name + ".png");
        File.WriteAllBytes(file, run.TakePicture());
        Console.WriteLine(PictureMark + file);
    }

    static void ReportFault(string screen, string fault) => Console.WriteLine($"{FaultMark}{screen}: {fault}");
}
