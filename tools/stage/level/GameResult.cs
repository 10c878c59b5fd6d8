using System.Diagnostics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>How a bot's game of one level went.</summary>
/// <param name="Taps">The taps that cost a move. Those on a lesson's buttons, or with its free tool, cost none.</param>
/// <param name="MaxTapsWithoutProgress">The largest number of taps in a row that brought the bot no nearer to a target.</param>
/// <param name="SpecialsMade">How many special items the bot made.</param>
/// <param name="SpecialsTapped">How many of these the bot tapped itself.</param>
/// <param name="PromisedTaps">How many taps kept the level's <see cref="Promise"/>.</param>
sealed record GameResult(bool IsWon, int MovesAtStart, int MovesLeft, int Taps, int Shuffles, int MaxTapsWithoutProgress,
    int SpecialsMade, int SpecialsTapped, int PromisedTaps, double Milliseconds)
{
    // More than any level has moves. A bot that needs more taps is stuck: its taps cost no moves.
    const int MaxTaps = 300;

    /// <param name="moves">The number of moves at the start. 0: as many as the level has.</param>
    /// <param name="prepare">Called before the level opens.</param>
    public static GameResult Play(string level, int seed, Func<Run, IBotMind> newMind, int moves = 0, Promise? promise = null,
        Action<LevelGame>? prepare = null)
    {
        var stopwatch = Stopwatch.StartNew();
        using var game = new LevelGame(level, seed, hasLesson: true);
        prepare?.Invoke(game);
        game.Open();
        if (moves > 0) game.Level.MoveCount = moves;
        int movesAtStart = game.Level.MoveCount;
        var mind = newMind(game.Run);
        var specials = new SpecialTally(game.Grid);

        int taps = 0;
        int promisedTaps = 0;
        while (game.IsPlaying && game.Taps < MaxTaps)
        {
            if (game.PressLessonButton()) continue;
            var cell = game.ChooseCell(mind);
            if (cell == null) break;
            if (game.Grid.SelectedTool == null) taps++;  // a lesson's free tool costs no move
            specials.Count(cell);

            // Remembers the board before the tap. This isn't needed once the promise is kept.
            var tapWatch = promisedTaps < promise?.Times ? new TapWatch(game.Grid, cell) : null;
            game.Tap(cell);
            if (tapWatch != null && promise!.IsKeptBy(tapWatch)) promisedTaps++;
        }
        bool isWon = game.Level.Outcome == Level.LevelOutcome.Won;
        return new(isWon, movesAtStart, game.MovesLeft, taps, game.Shuffles, game.MaxTapsWithoutProgress, specials.MadeCount,
            specials.TappedCount, promisedTaps, stopwatch.Elapsed.TotalMilliseconds);
    }
}
