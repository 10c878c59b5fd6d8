using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Saves a picture of a scene, a template or a dialog, some seconds after it was opened: <c>--at 3</c>. With <c>--tap play --then .5</c>
/// that long after a tap; <see cref="Towns"/> says what the map takes.
/// </summary>
static class ShotCommand
{
    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } name) return Program.Fail("Which screen? stage shot SCREEN --at SECONDS --out FILE.png");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        options.Prepare(run);
        CoreContainer.GameLevelController.LoadedLevelNumber = options.Int("level", 1);
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0);
        if (name == "Meta") Towns.Open(run, options);
        else if (!Open(run, name)) return Program.Fail($"There is no screen '{name}'. There are: {string.Join(", ", Known(run))}");

        run.Play(options.Number("at", 1));
        if (options.Text("tap", "") is { Length: > 0 } button)
        {
            new Hand(run).Tap(button);
            run.Play(options.Number("then", 1));
        }
        string file = options.Text("out", $"out/{Path.GetFileName(name)}.png");
        OutFile.Save(file, run.TakePicture());
        Console.WriteLine(file);
        return 0;
    }

    static bool Open(Run run, string name)
    {
        if (run.Scenes.Has(name))
        {
            var load = run.Scenes.Open(name);
            return run.PlayUntil(() => load.IsDone);
        }
        if (Known(run).FirstOrDefault(known => Matches(known, name)) is not { } path) return false;
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        if (DialogOf(run, path) != null) ShowDialog(Canvas.InFrontOf(camera), path);
        else run.Get<Templates>().Make(path, run.Root);
        return true;
    }

    /// <summary>Null where the template is no dialog. Built asleep, to be looked at only.</summary>
    public static Type? DialogOf(Run run, string path)
    {
        var probe = new SceneObject("probe", run.Root) { Active = false };
        var found = run.Get<Templates>().Make(path, probe).Find<BasePopup>()?.GetType();
        probe.DestroyNow();
        return found;
    }

    static void ShowDialog(Canvas canvas, string path)
    {
        canvas.Open(new Garden());
        canvas.Object.Add<PopupManager>().ShowDialog<BasePopup>(path);
    }

    /// <summary>What lies behind dialogs.</summary>
    sealed class Garden : View
    {
        protected override Component Build() => Parts.Icon("level-noon").Cover();
    }

    static IEnumerable<string> Known(Run run) => run.Scenes.Names.Concat(run.Get<Templates>().Paths).Order();

    static bool Matches(string path, string name) =>
        path.Equals(name, StringComparison.OrdinalIgnoreCase) || path.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase);
}
