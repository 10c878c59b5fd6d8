using System.Numerics;
using Wemble.DevTools;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>One screen in one language, with each of its tabs. It says what it finds in lines that begin with a mark.</summary>
/// <param name="request">An act or a dialog's path, with its options.</param>
/// <param name="folder">Empty: no pictures.</param>
sealed class ScreenSitting(string request, string folder)
{
    public const string Shown = "shown ", Read = "read ", Saved = "saved ", Fault = "fault ";
    const double SettleSeconds = 2.5, ResizeSeconds = .1, GlideSeconds = .3;

    /// <summary>The last is the one for pictures.</summary>
    static readonly Vector2[] shapes = [new(1920, 1080), new(2560, 1080), new(1024, 768), new(1280, 720)];

    readonly Options options = new([.. request.Split(' '), "--size", "1280x720"]);

    string Name => string.Join('-', request.Split(' ').Where(word => word != "--lang").Select(word => Path.GetFileName(word).TrimStart('-')));

    public void Hold()
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) Complain(Name, line.Split('\n')[0]);
        };
        try
        {
            Open(run);
            Proofread(run, Name);
            foreach (var (index, tab) in TabsOf(MainContainer.PopupManager?.Top).Index())
                if (new Hand(run).TryTap(tab)) Proofread(run, $"{Name}-tab{index + 1}");
            foreach (string loss in EnterTrial.Losses(run)) Complain(Name, loss);
        }
        catch (Exception e) { Complain(Name, $"{e.GetType().Name}: {e.Message} {e.StackTrace?.Split('\n')[0].Trim()}"); }
    }

    void Open(Run run)
    {
        ActCommand.Prepare(run, options);
        if (Acts.Play(options.Words[0], run, options) is { } act)
        {
            if (act.OpensDialog && !run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive())) Complain(Name, "no dialog opens");
            return;
        }
        Acts.OpenMap(run);
        SampleDialogs.Show(run, Path.GetFileName(options.Words[0]));
    }

    /// <summary>Those that are closed, by their names.</summary>
    static string[] TabsOf(BasePopup? dialog) => dialog?.Object.FindBelow<TabRow>() is not { } row ? []
        : [.. row.Object.FindAllBelow<TapArea>().Where((_, index) => index != row.OpenIndex).Select(tab => tab.Object.Name)];

    void Proofread(Run run, string name)
    {
        run.Play(SettleSeconds);
        Console.WriteLine(Read + name);
        if (MainContainer.PopupManager?.Top is { } dialog) Console.WriteLine(Shown + dialog.GetType().Name);
        var faults = new List<(string Words, Vector2 Shape)>();
        foreach (var shape in shapes)
        {
            run.Get<Screen>().Resize(shape);
            run.Play(ResizeSeconds);
            faults.AddRange(new LayoutChecker(run).FaultsOf(MainContainer.PopupManager?.Top?.Object ?? run.Root).Select(fault => (fault, shape)));
        }
        foreach (var fault in faults.DistinctBy(fault => fault.Words)) Complain(name, $"{fault.Words} at {fault.Shape.X}x{fault.Shape.Y}");
        if (folder.Length == 0) return;
        // The map's icons glide to their places after a change of shape.
        run.Play(GlideSeconds);
        string file = Path.Combine(folder, name + ".png");
        File.WriteAllBytes(file, run.TakePicture());
        Console.WriteLine(Saved + file);
    }

    static void Complain(string screen, string words) => Console.WriteLine($"{Fault}{screen}: {words}");
}
