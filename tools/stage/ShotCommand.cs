using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// <c>stage shot SCREEN</c>: saves a picture of a scene or a dialog. <c>--at 3</c>: three seconds after it has opened.
/// <c>--tap play --then .5</c>: taps this button first, and takes the picture half a second later. The map, <c>stage shot Meta</c>, also
/// takes the options of <see cref="Towns"/>.
/// </summary>
static class ShotCommand
{
    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } name)
            return Program.Fail("Which screen? stage shot SCREEN --at SECONDS --out FILE.png");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        options.Prepare(run);
        CoreContainer.GameLevelController.LoadedLevelNumber = options.Int("level", 1);
        if (options.Has("stars")) MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0);
        if (name == "Meta") Towns.Open(run, options);
        else if (!Open(run, name)) return Program.Fail($"There is no screen '{name}'. There are: {string.Join(", ", AllScreens(run))}");

        run.Play(options.Number("at", 1));
        string button = options.Text("tap", "");
        if (button != "")
        {
            new Hand(run).Tap(button);
            run.Play(options.Number("then", 1));
        }
        string file = options.Text("out", $"out/{Path.GetFileName(name)}.png");
        OutFile.Save(file, run.TakePicture());
        Console.WriteLine(file);
        return 0;
    }

    /// <returns>False if there is no such screen.</returns>
    static bool Open(Run run, string name)
    {
        if (run.Scenes.Has(name))
        {
            var load = run.Scenes.Open(name);
            return run.PlayUntil(() => load.IsDone);
        }
        string? path = AllScreens(run).FirstOrDefault(screen => Matches(screen, name));
        if (path == null) return false;
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        if (DialogClassOf(run, path) != null) ShowDialog(Canvas.InFrontOf(camera), path);
        else run.Get<Templates>().Make(path, run.Root);
        return true;
    }

    /// <summary>
    /// Makes an object from the template to see what it is, and destroys it again. It is never active, so the dialog doesn't open.
    /// </summary>
    /// <returns>The class of the dialog, or null if the template isn't a dialog.</returns>
    public static Type? DialogClassOf(Run run, string path)
    {
        var parent = new SceneObject("probe", run.Root) { Active = false };
        var dialogClass = run.Get<Templates>().Make(path, parent).Find<BasePopup>()?.GetType();
        parent.DestroyNow();
        return dialogClass;
    }

    static void ShowDialog(Canvas canvas, string path)
    {
        canvas.Open(new Background());
        canvas.Object.Add<PopupManager>().ShowDialog<BasePopup>(path);
    }

    /// <summary>The picture behind a dialog.</summary>
    sealed class Background : View
    {
        protected override Component Build() => Parts.Icon("level-noon").Cover();
    }

    static IEnumerable<string> AllScreens(Run run) => run.Scenes.Names.Concat(run.Get<Templates>().Paths).Order();

    /// <summary>Whether the name is the whole path, or its last part.</summary>
    static bool Matches(string path, string name) =>
        path.Equals(name, StringComparison.OrdinalIgnoreCase) || path.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase);
}
