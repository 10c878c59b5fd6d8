using System.Globalization;
using System.Text.Json;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Measures the sound of the game while a bot plays a level (<c>stage listen 30 --seed 4</c>), or while a day of the story plays
/// (<c>stage listen story 3</c>). <c>--out FILE.wav</c> also records it.
/// </summary>
static class ListenCommand
{
    // The bot waits after each tap, so that it taps as fast as people do.
    const double SecondsBetweenTaps = .6;

    // The recording goes on for so long after the end.
    const double SecondsAfterEnd = 15;

    const double MaxSecondsToDialog = 60;  // from the end of a level to the dialog about it
    const double MaxSecondsOfAFade = 1.5;  // from one tune to the next

    public static int Run(Options options)
    {
        string? file = options.Has("out") ? options.Text("out", "") : null;
        if (file == "") throw new FormatException("Where to? Write --out FILE.wav");
        return options.Words switch
        {
            ["story", var day] when int.TryParse(day, CultureInfo.InvariantCulture, out int number) => ListenToDay(number, options, file),
            [var level] when level != "story" => ListenToLevel(level, options, file),
            _ => Program.Fail("What? stage listen LEVEL, or stage listen story DAY"),
        };
    }

    static int ListenToLevel(string level, Options options, string? file)
    {
        using var game = new LevelGame(level, options.Int("seed", 1));
        using var recorder = new Recorder(game.Run, file);
        game.SetUp(options);
        game.Open();
        var bot = LevelCommand.NewBot(options, game.Run);
        while (game.IsPlaying && game.Tap(bot)) game.Run.Play(SecondsBetweenTaps);
        game.Run.PlayUntil(() => MainContainer.PopupManager.Top != null, MaxSecondsToDialog);
        game.Run.Play(SecondsAfterEnd);
        WriteResult(recorder);
        return 0;
    }

    static int ListenToDay(int day, Options options, string? file)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        options.Prepare(run);
        var tasks = run.Get<MetaDataRepository>().FindDayModel(day)?.Tasks ?? [];
        if (tasks.Count == 0) return Program.Fail($"There is no day {day}.");
        TournamentPref.Username ??= "Sara";  // so that the story doesn't stop to ask for a name
        using var recorder = new Recorder(run, file);
        Screening.OpenMapBeforeTask(run, tasks[0].Id);
        foreach (var task in tasks)
        {
            int halves = task.IsTwoStepTask ? 2 : 1;
            for (int half = 0; half < halves; half++) Watch(task, run);
        }
        run.Play(SecondsAfterEnd);
        WriteResult(recorder);
        if (recorder.LongestOverlapSeconds <= MaxSecondsOfAFade) return 0;
        return Program.Fail($"Two tunes sounded together for {recorder.LongestOverlapSeconds:0.0} s: {recorder.OverlappingTunes}.");
    }

    /// <summary>Plays a task at the pace of a player who reads the dialogues.</summary>
    static void Watch(TaskModel task, Run run)
    {
        var player = MetaContainer.ScenarioPlayer!;
        var spectator = new Spectator(run);
        if (!player.IsRequested(task.Id)) player.Play(task);  // the first task of a day has begun by itself

        // The task waits until earlier ones have ended. If no task plays or waits any more, this one is over already.
        run.PlayUntil(() => player.Playing == task || !player.IsBusy);

        bool hasEnded = run.PlayUntil(() =>
        {
            spectator.AnswerIfReady();
            return player.Playing != task;
        }, Screening.MaxSecondsOfATask);
        if (!hasEnded) throw new TimeoutException($"Task {task.Id} stands still in its step {player.StepIndex}.");
    }

    static void WriteResult(Recorder recorder) => Console.WriteLine(JsonSerializer.Serialize(recorder.Result));
}
