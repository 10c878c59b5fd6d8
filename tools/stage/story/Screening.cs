using System.Globalization;
using SkiaSharp;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Plays tasks of the story and saves pictures of each step: of a line of dialogue when the player has read it, of any other step while it
/// is playing. A long step gets two pictures. With <c>--every SECONDS</c> there is a picture each time that many seconds have passed.
/// </summary>
sealed class Screening(Run run, Options options)
{
    /// <summary>A task that takes longer stands still.</summary>
    public const double MaxSecondsOfATask = 400;

    /// <summary>After the map has opened, it needs this time until it is fully visible.</summary>
    public const double SecondsUntilMapIsVisible = 3;

    // A step that takes longer gets two pictures.
    const double SecondsOfALongStep = 2.2;

    readonly double secondsBetweenPictures = options.Number("every", .4);
    readonly string folder = options.Text("out", "out/story");

    /// <summary>All pictures of the present step. Only some of them are saved.</summary>
    readonly List<StepPicture> stepPictures = [];

    /// <summary>The pictures of the present task that will be saved, with their captions.</summary>
    readonly List<(SKImage Picture, string Caption)> picturesToSave = [];

    /// <param name="IsBeforeTap">Whether the player has just read a line or made a choice, and is about to tap.</param>
    sealed record StepPicture(SKImage Image, double Time, bool IsBeforeTap);

    static ScenarioPlayer ScenarioPlayer => MetaContainer.ScenarioPlayer!;

    /// <summary>
    /// Opens the map for a player who is about to begin this task. If it is the first task of a day, it begins by itself. Otherwise nothing
    /// moves on the map, and no dialog is open.
    /// </summary>
    public static void OpenMapBeforeTask(Run run, int taskId)
    {
        StoryRehearsal.StartAt(taskId);
        OpenMap(run);
        if (ScenarioPlayer.IsBusy) return;
        run.Play(SecondsUntilMapIsVisible);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>Opens the map and waits until the game has decided whether a task begins by itself.</summary>
    public static void OpenMap(Run run)
    {
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        run.Step();
        run.PlayUntil(() => !MetaContainer.MetaStateModel.IsStoryStarting);
    }

    /// <summary>Plays a task and saves its pictures. A task in two halves is played twice.</summary>
    /// <returns>False if the task doesn't end.</returns>
    public bool Watch(TaskModel task)
    {
        if (!task.IsTwoStepTask) return WatchOnce(task, $"{task.Id}");
        return WatchOnce(task, $"{task.Id}a") && WatchOnce(task, $"{task.Id}b");
    }

    bool WatchOnce(TaskModel task, string fileName)
    {
        // With --look 2, the player chooses the second look of each decoration. The spectator counts the looks from 0.
        var spectator = new Spectator(run) { LookIndex = options.Int("look", 1) - 1 };
        spectator.BeforeAnswer += () => AddStepPicture(isBeforeTap: true);  // the player has read a line or made a choice
        double startTime = run.Clock.Time;
        bool beginsByItself = ScenarioPlayer.IsRequested(task.Id);  // true for the first task of a day
        if (!beginsByItself) ScenarioPlayer.Play(task);

        // Waits until the task begins. A short task can already be over when PlayUntil returns.
        run.PlayUntil(() => ScenarioPlayer.Playing == task || !ScenarioPlayer.IsBusy);
        while (ScenarioPlayer.Playing == task && run.Clock.Time - startTime < MaxSecondsOfATask) WatchStep(spectator, startTime);
        bool hasEnded = ScenarioPlayer.Playing != task;
        double seconds = run.Clock.Time - startTime;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{fileName} {task.TaskName}: {seconds:0} s at reading pace"));
        if (!hasEnded)
        {
            int? line = ScenarioPlayer.CurrentStep?.Id;  // the ID of a step is the number of its line in the story's file
            Console.Error.WriteLine($"{fileName} stands still in its step {ScenarioPlayer.StepIndex}, line {line}.");
        }

        // After the last task of a day, the next day begins at once, so the last picture is taken without a pause.
        if (!task.IsDayFinishTask) run.Play(1);
        picturesToSave.Add((TakePicture(), "after"));
        SavePictures(fileName);
        return hasEnded;
    }

    /// <summary>Plays one step of a story task, and takes pictures of it.</summary>
    void WatchStep(Spectator spectator, double taskStart)
    {
        var step = ScenarioPlayer.CurrentStep;
        int stepIndex = ScenarioPlayer.StepIndex;
        double stepStart = run.Clock.Time;
        if (stepIndex == options.Int("skip", -1)) ScenarioPlayer.SkipAll();  // --skip 3: skips the task from step 3 on

        double nextPictureTime = stepStart + Math.Min(secondsBetweenPictures, .3);  // early, so that short steps get a picture too
        while (ScenarioPlayer.CurrentStep == step && run.Clock.Time - taskStart < MaxSecondsOfATask)
        {
            run.Step();  // plays one frame
            bool hasStepEnded = ScenarioPlayer.CurrentStep != step;
            if (hasStepEnded) break;
            spectator.AnswerIfReady();  // when a line of dialogue has been read, this takes a picture and taps

            bool isDialogue = step is { HasMapDialog: true };
            bool hasPicturesOnlyAtTaps = isDialogue && !options.Has("every");  // --every SECONDS: also takes pictures between the taps
            if (hasPicturesOnlyAtTaps || run.Clock.Time < nextPictureTime) continue;
            AddStepPicture(isBeforeTap: false);
            nextPictureTime += secondsBetweenPictures;
        }
        KeepBestPictures(stepStart, taskStart, stepIndex, step);
    }

    /// <summary>Called at the end of a step. Its best pictures will be saved, the others are dropped.</summary>
    void KeepBestPictures(double stepStart, double taskStart, int stepIndex, Step? step)
    {
        foreach (var picture in ChooseBestPictures(stepStart, run.Clock.Time - stepStart))
        {
            stepPictures.Remove(picture);
            double seconds = picture.Time - taskStart;
            string caption = string.Create(CultureInfo.InvariantCulture, $"step {stepIndex}, line {step?.Id}, at {seconds:0.0} s");
            picturesToSave.Add((picture.Image, caption));
        }
        foreach (var picture in stepPictures) picture.Image.Dispose();
        stepPictures.Clear();
    }

    /// <summary>Chooses the pictures that show best what happens in a step.</summary>
    List<StepPicture> ChooseBestPictures(double stepStart, double stepSeconds)
    {
        if (options.Has("every") || stepPictures.Count == 0) return [.. stepPictures];
        if (stepPictures.Exists(picture => picture.IsBeforeTap)) return stepPictures.FindAll(picture => picture.IsBeforeTap);
        double[] shares = stepSeconds < SecondsOfALongStep ? [.7] : [.35, .85];
        return [.. shares.Select(share => PictureNearest(stepStart + share * stepSeconds)).Distinct()];
    }

    StepPicture PictureNearest(double time) => stepPictures.MinBy(picture => Math.Abs(picture.Time - time))!;

    void AddStepPicture(bool isBeforeTap) => stepPictures.Add(new(TakePicture(), run.Clock.Time, isBeforeTap));

    SKImage TakePicture()
    {
        var size = run.Get<Screen>().Size;
        var info = new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info, Snapshot.PixelLayout);
        surface.Canvas.Clear(SKColors.Black);
        run.Get<Drawing>().Paint(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Saves the pictures of a task in a folder of its own, and all of them together on one sheet beside it.</summary>
    void SavePictures(string name)
    {
        string taskFolder = Path.Combine(folder, name);
        if (Directory.Exists(taskFolder)) Array.ForEach(Directory.GetFiles(taskFolder, "*.png"), File.Delete);
        Directory.CreateDirectory(taskFolder);
        var sheet = new Filmstrip();
        int width = Filmstrip.PaperWidth / options.Int("across", 4) - Filmstrip.Gap;
        foreach (var (index, (picture, caption)) in picturesToSave.Index())
        {
            string number = $"{index + 1:00}";
            using var pixels = picture.PeekPixels();
            using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1))!;  // fast, but large files
            File.WriteAllBytes(Path.Combine(taskFolder, $"{number}.png"), png.ToArray());
            sheet.Add(picture, $"{number}: {caption}", width);
            picture.Dispose();
        }
        picturesToSave.Clear();
        Filmstrip.Save([sheet], taskFolder + ".png");
    }
}
