using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>Plays one level by given taps or by a bot, one line a settled board; or many by a bot, and sums them up.</summary>
static class LevelCommand
{
    // A lesson may refuse a bot's taps for ever.
    const int MostTapsInVain = 100;

    public static int Run(Options options) => Run(options, Console.Out, Console.Error);

    /// <param name="boards">Takes nothing but lines of JSON.</param>
    internal static int Run(Options options, TextWriter boards, TextWriter notes)
    {
        try
        {
            string level = options.Words.FirstOrDefault() ?? throw new FormatException("Which level? stage level N, or a file: stage level my-level.json");
            if (options.Has("runs")) return LevelRuns.Play(level, options);
            PlayOne(level, options, boards, notes);
            return 0;
        }
        catch (Exception e) when (Program.ReasonOf(e) is { } why)
        {
            notes.WriteLine(why);
            return 2;
        }
    }

    static void PlayOne(string level, Options options, TextWriter boards, TextWriter notes)
    {
        string? picture = options.Has("picture") ? options.Text("picture", "") : null;
        if (picture == "") throw new FormatException("Where to? Write --picture FILE.png");
        using var game = new LevelGame(level, options.Int("seed", 1), options.Text("data", ""), draws: picture != null, hasLesson: options.Has("lesson") || options.Has("bot")) { PlaysOwnInstead = true };
        game.Run.Logged += notes.WriteLine;
        game.SetUp(options);
        game.Open();
        if (options.Has("streak")) game.Run.Play(seconds: 1);  // its specials come down
        if (options.Has("moves")) game.Level.MoveCount = options.Int("moves", 0);
        Play(game, options, () => boards.WriteLine(BoardLine.Of(game.Grid)));
        if (options.Has("lesson")) game.Run.Play(seconds: 1);
        if (picture != null) OutFile.Save(picture, game.Run.TakePicture());
    }

    static void Play(LevelGame game, Options options, Action tell)
    {
        int most = options.Int("max-taps", int.MaxValue);
        var mind = options.Has("bot") ? Mind(options, game.Run) : null;
        bool MayTap() => game.IsPlaying && game.Taps < most;
        tell();
        foreach (string tool in options.List("tool").TakeWhile(_ => game.IsPlaying))
        {
            game.Use(tool.Split('@') is [var name, var place] ? name : throw new FormatException($"'{tool}' is no tool: write trowel@3,4"), game.CellAt(place));
            tell();
        }
        foreach (string tap in options.List("taps").TakeWhile(_ => MayTap()))
        {
            game.Tap(game.CellAt(tap));
            tell();
        }
        int givenInVain = game.Taps - game.Level.MovesSpent;
        while (mind != null && MayTap() && game.Taps - game.Level.MovesSpent < givenInVain + MostTapsInVain && game.Tap(mind)) tell();
    }

    /// <summary>A bot's choices never touch the level's own chance.</summary>
    public static IBotMind Mind(Options options, Run run) => options.Text("bot", "") switch
    {
        "simple" => new SimpleMind(run.Get<BotChance>()),
        "hints" => new HintMind(run.Get<BotChance>()),
        "random" => new RandomMind(run.Get<BotChance>()),
        "casual" => PlannerMind.Casual(run.Get<BotChance>()),
        "" or "planner" => new PlannerMind(run.Get<BotChance>()),
        var name => throw new FormatException($"There is no bot '{name}': there are planner, casual, simple, hints and random"),
    };
}
