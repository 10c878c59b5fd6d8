using System.Text.Json.Serialization;

namespace Wemble.Stage;

/// <summary>What many games of one level say about it. Shares are 0 to 1; the rest are medians or averages of a game.</summary>
/// <param name="SpecialsTapped">Of those made; null where none was.</param>
sealed record LevelSummary(
    [property: JsonPropertyName("level")] string Level,
    [property: JsonPropertyName("runs")] int Runs,
    [property: JsonPropertyName("wins")] double Wins,
    [property: JsonPropertyName("movesLeft")] int MovesLeft,
    [property: JsonPropertyName("taps")] double Taps,
    [property: JsonPropertyName("shuffles")] double Shuffles,
    [property: JsonPropertyName("longestDry")] int LongestDry,
    [property: JsonPropertyName("specialsTapped")] double? SpecialsTapped,
    [property: JsonPropertyName("ms")] double Milliseconds)
{
    public static LevelSummary Of(string level, List<GameResult> games)
    {
        if (games.Count == 0) throw new InvalidOperationException($"No game of level {level} came to an end.");
        var won = games.Where(game => game.IsWon).ToList();
        double made = games.Sum(game => game.Made);
        return new(level, games.Count, Round((double)won.Count / games.Count), Median(won.Select(game => game.MovesLeft)), Round(games.Average(game => game.Taps)),
            Round(games.Average(game => game.Shuffles)), Median(games.Select(game => game.LongestDry)),
            made == 0 ? null : Round(games.Sum(game => game.Tapped) / made),
            Round(games.Select(game => game.Milliseconds).Order().ElementAt(games.Count / 2)));
    }

    static int Median(IEnumerable<int> values) => values.Order().ToList() is { Count: > 0 } sorted ? sorted[sorted.Count / 2] : 0;
    static double Round(double value) => Math.Round(value, 3);
}
