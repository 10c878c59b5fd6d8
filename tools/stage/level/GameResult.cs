using System.Diagnostics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>How one game of a bot went.</summary>
/// <param name="Taps">Those that cost a move: a lesson's buttons and its free tool don't.</param>
/// <param name="Made">Specials that it made.</param>
/// <param name="Tapped">Those of them that it tapped.</param>
/// <param name="PromisedTaps">Taps that were as the level promises.</param>
sealed record GameResult(bool IsWon, int Budget, int MovesLeft, int Taps, int Shuffles, int LongestDry, int Made, int Tapped, int PromisedTaps, double Milliseconds)
{
    // More than any level has moves; a bot that taps on without spending any is stuck.
    const int MostTaps = 300;

    /// <param name="moves">In place of the level's own; 0 keeps them.</param>
    public static GameResult Play(string level, int seed, Func<Run, IBotMind> newMind, int moves = 0, Promise? promise = null,
        Action<LevelGame>? prepare = null)
    {
        var watch = Stopwatch.StartNew();
        using var game = new LevelGame(level, seed, hasLesson: true);
        prepare?.Invoke(game);
        game.Open();
        if (moves > 0) game.Level.MoveCount = moves;
        int budget = game.Level.MoveCount, taps = 0, promised = 0;
        var mind = newMind(game.Run);
        var specials = new SpecialTally(game.Grid);
        while (game.IsPlaying && game.Taps < MostTaps)
        {
            if (game.PressForLesson()) continue;
            if (game.Choose(mind) is not { } cell) break;
            if (game.Grid.SelectedTool == null) taps++;
            specials.Count(cell);
            var tap = promised < promise?.Times ? new TapWatch(game.Grid, cell) : null;
            game.Tap(cell);
            if (tap != null && promise!.IsKeptBy(tap)) promised++;
        }
        return new(game.Level.Outcome == Level.LevelOutcome.Won, budget, game.MovesLeft, taps, game.Shuffles, game.LongestDry,
            specials.Made, specials.Tapped, promised, watch.Elapsed.TotalMilliseconds);
    }
}
