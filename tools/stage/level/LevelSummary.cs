using System.Text.Json.Serialization;

namespace Wemble.Stage;

/// <summary>What many games of one level say about it. Shares are 0 to 1; the rest are medians or averages of a game.</summary>
sealed record LevelSummary(
    [property: JsonPropertyName("level")] string Level,
    [property: JsonPropertyName("runs")] int Runs,
    [property: JsonPropertyName("wins")] double Wins,
    [property: JsonPropertyName("movesLeft")] int MovesLeft,
    [property: JsonPropertyName("taps")] double Taps,
    [property: JsonPropertyName("shuffles")] double Shuffles,
    [property: JsonPropertyName("longestDry")] int LongestDry,
    [property: JsonPropertyName("specialsFired")] double SpecialsFired,
    [property: JsonPropertyName("spread")] double Spread,
    [property: JsonPropertyName("ms")] double Milliseconds)
{
    public static LevelSummary Of(string level, List<GameResult> games)
    {
        if (games.Count == 0) throw new InvalidOperationException($"No game of level {level} came to an end.");
        var won = games.Where(game => game.IsWon).ToList();
        int[] needed = [.. won.Select(game => game.Budget - game.MovesLeft).Order()];
        return new(level, games.Count, Round((double)won.Count / games.Count), Median(won.Select(game => game.MovesLeft)), Round(games.Average(game => game.Taps)),
            Round(games.Average(game => game.Shuffles)), Median(games.Select(game => game.LongestDry)),
            Round(games.Sum(game => game.Fired) / Math.Max(1.0, games.Sum(game => game.Made))),
            needed.Length == 0 ? 0 : Round(needed[needed.Length * 85 / 100] / (double)needed[needed.Length / 2]),
            Round(games.Select(game => game.Milliseconds).Order().ElementAt(games.Count / 2)));
    }

    static int Median(IEnumerable<int> values) => values.Order().ToList() is { Count: > 0 } sorted ? sorted[sorted.Count / 2] : 0;
    static double Round(double value) => Math.Round(value, 3);
}
