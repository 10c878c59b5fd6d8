using System.Globalization;
using SkiaSharp;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Watches tasks and keeps the pictures that tell each step: a line when it is read, an action in its course, a long one twice.</summary>
sealed class Screening(Run run, Options options)
{
    const double LongStep = 2.2, LongestTask = 400, MapComesIntoView = 3;

    readonly double every = options.Number("every", .4);
    readonly string folder = options.Text("out", "out/story");
    readonly List<Sample> samples = [];
    readonly List<(SKImage Picture, string Word)> kept = [];

    sealed record Sample(SKImage Picture, double Time, bool IsAnswer);

    static ScenarioPlayer Player => MetaContainer.ScenarioPlayer!;

    /// <summary>The map is at rest then, unless it is a day's start: that has begun.</summary>
    public static void BringTownTo(Run run, int taskId)
    {
        StoryRehearsal.StartAt(taskId);
        OpenMap(run);
        if (Player.IsBusy) return;
        run.Play(MapComesIntoView);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>Until the day's story is decided.</summary>
    public static void OpenMap(Run run)
    {
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        run.Step();
        run.PlayUntil(() => !MetaContainer.MetaStateModel.ShouldScenarioPlayTask);
    }

    public bool Watch(TaskModel task) => task.IsTwoStepTask ? Watch(task, $"{task.Id}a") && Watch(task, $"{task.Id}b") : Watch(task, $"{task.Id}");

    bool Watch(TaskModel task, string name)
    {
        var spectator = new Spectator(run) { Look = options.Int("look", 1) - 1, Name = "" };
        spectator.Answering += () => Take(isAnswer: true);
        double began = run.Clock.Time;
        if (!Player.IsRequested(task.Id)) Player.Play(task);
        run.PlayUntil(() => Player.Playing == task || !Player.IsBusy);
        while (Player.Playing == task && run.Clock.Time - began < LongestTask) WatchStep(spectator, began);
        bool hasEnded = Player.Playing != task;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {task.TaskName}: {run.Clock.Time - began:0} s at reading pace"));
        if (!hasEnded) Console.Error.WriteLine($"{name} stands still in its step {Player.StepIndex}, line {Player.CurrentStep?.Id}.");
        if (!task.IsDayFinishTask) run.Play(1);
        kept.Add((Snap(), "after"));
        Save(name);
        return hasEnded;
    }

    void WatchStep(Spectator spectator, double taskBegan)
    {
        var (step, index, began) = (Player.CurrentStep, Player.StepIndex, run.Clock.Time);
        if (index == options.Int("skip", -1)) Player.SkipAll();
        double next = began + Math.Min(every, .3);
        while (Player.CurrentStep == step && run.Clock.Time - taskBegan < LongestTask)
        {
            run.Step();
            if (Player.CurrentStep != step) break;
            spectator.Attend();
            if (run.Clock.Time < next || step is { HasMapDialog: true } && !options.Has("every")) continue;
            Take(isAnswer: false);
            next += every;
        }
        foreach (var sample in Telling(began, run.Clock.Time - began))
        {
            samples.Remove(sample);
            kept.Add((sample.Picture, string.Create(CultureInfo.InvariantCulture, $"step {index}, line {step?.Id}, at {sample.Time - taskBegan:0.0} s")));
        }
        foreach (var sample in samples) sample.Picture.Dispose();
        samples.Clear();
    }

    List<Sample> Telling(double began, double length)
    {
        if (options.Has("every") || samples.Count == 0) return [.. samples];
        if (samples.Exists(sample => sample.IsAnswer)) return samples.FindAll(sample => sample.IsAnswer);
        double[] shares = length < LongStep ? [.7] : [.35, .85];
        return [.. shares.Select(share => samples.MinBy(sample => Math.Abs(sample.Time - began - share * length))!).Distinct()];
    }

    void Take(bool isAnswer) => samples.Add(new(Snap(), run.Clock.Time, isAnswer));

    SKImage Snap()
    {
        var size = run.Get<Screen>().Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Bgra8888, SKAlphaType.Premul), Snapshot.PixelLayout);
        surface.Canvas.Clear(SKColors.Black);
        run.Get<Drawing>().Paint(surface.Canvas);
        return surface.Snapshot();
    }

    void Save(string name)
    {
        string own = Path.Combine(folder, name);
        if (Directory.Exists(own)) Array.ForEach(Directory.GetFiles(own, "*.png"), File.Delete);
        Directory.CreateDirectory(own);
        var sheet = new Filmstrip();
        int width = Filmstrip.PaperWidth / options.Int("across", 4) - 2;
        foreach (var (number, (picture, word)) in kept.Index())
        {
            using var pixels = picture.PeekPixels();
            using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
            File.WriteAllBytes(Path.Combine(own, $"{number + 1:00}.png"), png.ToArray());
            sheet.Add(picture, $"{number + 1:00}: {word}", width);
            picture.Dispose();
        }
        kept.Clear();
        Filmstrip.Save([sheet], own + ".png");
    }
}
