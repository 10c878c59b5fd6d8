using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>
/// Plays one level, with given taps or by a bot, and writes the board as a line of JSON after each tap. With <c>--runs N</c> a bot plays N
/// games, and only their summary is written.
/// </summary>
static class LevelCommand
{
    const int MaxTapsWithoutMove = 100;

    public static int Run(Options options) => Run(options, Console.Out, Console.Error);

    /// <param name="boards">Receives the boards, and nothing else.</param>
    /// <param name="notes">Receives the game's log and the errors.</param>
    internal static int Run(Options options, TextWriter boards, TextWriter notes)
    {
        try
        {
            string? level = options.Words.FirstOrDefault();
            if (level == null) throw new FormatException("Which level? stage level N, or a file: stage level my-level.json");
            if (options.Has("runs")) return LevelRuns.Play(level, options);
            PlayOne(level, options, boards, notes);
            return 0;
        }
        catch (Exception e) when (Program.ReasonOf(e) is { } why)
        {
            notes.WriteLine(why);
            return 2;  // the exit code for a wrong request
        }
    }

    static void PlayOne(string level, Options options, TextWriter boards, TextWriter notes)
    {
        string? picture = options.Has("picture") ? options.Text("picture", "") : null;
        if (picture == "") throw new FormatException("Where to? Write --picture FILE.png");

        // A lesson refuses all taps that it doesn't ask for, such as those of --taps. So it only runs with --lesson, or for a bot, which
        // follows it.
        bool hasLesson = options.Has("lesson") || options.Has("bot");
        using var save = options.CopyOfSave();
        using var game = new LevelGame(level, options.Int("seed", 1), save?.ToString(), draws: picture != null, hasLesson)
        {
            PlaysOwnLevelIfFileIsBroken = true,  // if the level is a file that can't be played, the game's own level opens instead
        };
        game.Run.Logged += notes.WriteLine;
        game.SetUp(options);
        game.Open();
        if (options.Has("streak")) game.Run.Play(seconds: 1);  // the streak's special items fall onto the board
        if (options.Has("moves")) game.Level.MoveCount = options.Int("moves", 0);
        Play(game, options, () => boards.WriteLine(BoardJson.Of(game.Grid)));
        if (options.Has("lesson")) game.Run.Play(seconds: 1);  // the lesson appears, so that the picture shows it
        if (picture != null) OutFile.Save(picture, game.Run.TakePicture());
    }

    /// <summary>Uses the given tools, then plays the given taps, then lets the bot go on.</summary>
    static void Play(LevelGame game, Options options, Action writeBoard)
    {
        int maxTaps = options.Int("max-taps", int.MaxValue);
        var bot = options.Has("bot") ? NewBot(options, game.Run) : null;
        bool MayTap() => game.IsPlaying && game.Taps < maxTaps;

        writeBoard();
        foreach (string tool in options.List("tool"))
        {
            if (!game.IsPlaying) break;
            if (tool.Split('@') is not [var name, var place]) throw new FormatException($"'{tool}' is no tool: write trowel@3,4");
            game.UseTool(name, game.CellAt(place));
            writeBoard();
        }
        foreach (string tap in options.List("taps"))
        {
            if (!MayTap()) break;
            game.Tap(game.CellAt(tap));
            writeBoard();
        }
        if (bot == null) return;

        int tapsBeforeBot = game.Taps;
        int movesBeforeBot = game.Level.MovesSpent;
        while (MayTap() && !IsBotStuck() && game.Tap(bot)) writeBoard();

        // The bot could press the same button of a lesson for ever. Such taps cost no move, so the level would never end.
        bool IsBotStuck()
        {
            int taps = game.Taps - tapsBeforeBot;
            int moves = game.Level.MovesSpent - movesBeforeBot;
            return taps - moves >= MaxTapsWithoutMove;
        }
    }

    /// <summary>
    /// Makes the bot that <c>--bot NAME</c> asks for. Bots have random numbers of their own, so they don't change the level's.
    /// </summary>
    public static IBotMind NewBot(Options options, Run run) => options.Text("bot", "") switch
    {
        "simple" => new SimpleMind(run.Get<BotChance>()),
        "hints" => new HintMind(run.Get<BotChance>()),
        "random" => new RandomMind(run.Get<BotChance>()),
        "casual" => PlannerMind.Casual(run.Get<BotChance>()),
        "" or "planner" => new PlannerMind(run.Get<BotChance>()),
        var name => throw new FormatException($"There is no bot '{name}': there are planner, casual, simple, hints and random"),
    };
}
