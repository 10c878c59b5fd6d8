using System.Globalization;
using System.Text.Json;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary><c>stage listen 30 --seed 4</c> or <c>stage listen story 3</c>: records play through the game's own mixer and measures it.</summary>
static class ListenCommand
{
    // As fast as people tap; the bot itself is faster. Then the dialog, while the player decides.
    const double Thinks = .6, StaysAtTheEnd = 15, LongestShow = 60, LongestTask = 400, LongestFade = 1.5;

    public static int Run(Options options)
    {
        string? file = options.Has("out") ? options.Text("out", "") : null;
        if (file == "") throw new FormatException("Where to? Write --out FILE.wav");
        return options.Words switch
        {
            ["story", var day] when int.TryParse(day, CultureInfo.InvariantCulture, out int number) => Day(number, options, file),
            [var level] when level != "story" => Level(level, options, file),
            _ => Program.Fail("What? stage listen LEVEL, or stage listen story DAY"),
        };
    }

    static int Level(string level, Options options, string? file)
    {
        using var game = new LevelGame(level, options.Int("seed", 1));
        using var recorder = new Recorder(game.Run, file);
        game.SetUp(options);
        game.Open();
        var mind = LevelCommand.Mind(options, game.Run);
        while (game.IsPlaying && game.Tap(mind)) game.Run.Play(Thinks);
        game.Run.PlayUntil(() => MainContainer.PopupManager.Top != null, LongestShow);
        game.Run.Play(StaysAtTheEnd);
        return Tell(recorder);
    }

    static int Day(int number, Options options, string? file)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        options.Prepare(run);
        if (run.Get<MetaDataRepository>().FindDayModel(number)?.Tasks is not [var first, ..] tasks) return Program.Fail($"There is no day {number}.");
        TournamentPref.Username ??= "Sara";
        using var recorder = new Recorder(run, file);
        Screening.BringTownTo(run, first.Id);
        foreach (var task in tasks)
            for (int half = 0; half < (task.IsTwoStepTask ? 2 : 1); half++) Watch(task, run);
        run.Play(StaysAtTheEnd);
        if (recorder.SecondsTogether <= LongestFade) return Tell(recorder);
        Tell(recorder);
        return Program.Fail($"Two tunes sounded together for {recorder.SecondsTogether:0.0} s: {recorder.Together}.");
    }

    static void Watch(TaskModel task, Run run)
    {
        var player = MetaContainer.ScenarioPlayer!;
        var spectator = new Spectator(run) { Name = "" };
        if (!player.IsRequested(task.Id)) player.Play(task);
        run.PlayUntil(() => player.Playing == task || !player.IsBusy);
        if (!run.PlayUntil(() =>
        {
            spectator.Attend();
            return player.Playing != task;
        }, LongestTask)) throw new TimeoutException($"Task {task.Id} stands still in its step {player.StepIndex}.");
    }

    static int Tell(Recorder recorder)
    {
        Console.WriteLine(JsonSerializer.Serialize(recorder.Result));
        return 0;
    }
}
