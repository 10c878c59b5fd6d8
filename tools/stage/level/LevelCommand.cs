using Wemble.Board;
using Wemble.DevTools;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>Plays one level by given taps or by a bot, one line a settled board; or many by a bot, and sums them up.</summary>
static class LevelCommand
{
    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } level) return Fail("Which level? stage level N, or a file: stage level my-level.json");
        if (options.Has("runs")) return LevelRuns.Play(level, options);
        using var game = new LevelGame(level, options.Int("seed", 1), options.Text("data", ""), draws: options.Has("picture"), hasLesson: options.Has("lesson"));
        game.Run.Logged += line =>
        {
            if (!line.StartsWith("Bot:", StringComparison.Ordinal)) Console.Error.WriteLine(line);
        };
        try
        {
            game.Run.Get<Screen>().Resize(options.Size);
            game.Speak(options.Language);
            game.Open();
            if (options.Has("moves")) game.Level.MoveCount = options.Int("moves", 0);
            Play(game, options);
        }
        catch (Exception e) when (e is TimeoutException or IOException or FormatException) { return Fail(e.Message); }
        if (options.Has("lesson")) game.Run.Play(seconds: 1);
        if (options.Has("picture")) File.WriteAllBytes(options.Text("picture", ""), game.Run.TakePicture());
        return 0;
    }

    static void Play(LevelGame game, Options options)
    {
        int left = options.Int("max-taps", int.MaxValue);
        Tell(game);
        foreach (string tool in Words(options, "tool"))
        {
            game.Use(tool.Split('@') is [var name, var place] ? name : throw new FormatException($"'{tool}' is no tool: write trowel@3,4"), game.CellAt(place));
            Tell(game);
        }
        foreach (string tap in Words(options, "taps"))
        {
            if (!game.IsPlaying || left-- <= 0) return;
            game.Tap(game.CellAt(tap));
            Tell(game);
        }
        if (!options.Has("bot")) return;
        var mind = Mind(options, game.Run);
        while (game.IsPlaying && left-- > 0 && game.Tap(mind)) Tell(game);
    }

    static void Tell(LevelGame game) => Console.WriteLine(BoardLine.Of(game.Grid));

    static string[] Words(Options options, string name) => options.Text(name, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>A bot's choices never touch the level's own chance.</summary>
    public static IBotMind Mind(Options options, Run run) => options.Text("bot", "") switch
    {
        "simple" => new SimpleMind(run.Show),
        "hints" => new HintMind(),
        "random" => new RandomMind(run.Show),
        _ => new PlannerMind(run.Show),
    };

    static int Fail(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
