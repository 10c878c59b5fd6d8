using System.Diagnostics;
using Wemble.DevTools;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>How one game of a bot went.</summary>
sealed record GameResult(bool IsWon, int Budget, int MovesLeft, int Taps, int Shuffles, int LongestDry, int Made, int Fired, double Milliseconds)
{
    // More than any level has moves; a bot that taps on without spending any is stuck.
    const int MostTaps = 300;

    /// <param name="moves">In place of the level's own; 0 keeps them.</param>
    public static GameResult Play(string level, int seed, Func<Run, IBotMind> newMind, int moves = 0, bool hasLesson = false)
    {
        var watch = Stopwatch.StartNew();
        using var game = new LevelGame(level, seed, hasLesson: hasLesson);
        game.Open();
        if (moves > 0) game.Level.MoveCount = moves;
        int budget = game.Level.MoveCount;
        var mind = newMind(game.Run);
        while (game.IsPlaying && game.Taps < MostTaps && game.Tap(mind)) { }
        return new(game.Level.Outcome == Level.LevelOutcome.Won, budget, game.MovesLeft, game.Taps, game.Shuffles, game.LongestDry,
            game.SpecialsMade, game.SpecialsFired, watch.Elapsed.TotalMilliseconds);
    }
}
