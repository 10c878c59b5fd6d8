using System.Text.Json.Serialization;

namespace Wemble.Stage;

/// <summary>
/// The results of many games of one level. WinShare and SpecialsTapped are shares from 0 to 1. The other numbers are medians or averages of
/// the games; see <see cref="GameResult"/>.
/// </summary>
/// <param name="SpecialsTapped">How many of the special items that the bot made it also tapped. Null if it made none.</param>
sealed record LevelSummary(
    [property: JsonPropertyName("level")] string Level,
    [property: JsonPropertyName("runs")] int Runs,
    [property: JsonPropertyName("wins")] double WinShare,
    [property: JsonPropertyName("movesLeft")] int MovesLeft,
    [property: JsonPropertyName("taps")] double Taps,
    [property: JsonPropertyName("shuffles")] double Shuffles,
    [property: JsonPropertyName("longestDry")] int MaxTapsWithoutProgress,
    [property: JsonPropertyName("specialsTapped")] double? SpecialsTapped,
    [property: JsonPropertyName("ms")] double Milliseconds)
{
    public static LevelSummary Of(string level, List<GameResult> games)
    {
        if (games.Count == 0) throw new InvalidOperationException($"No game of level {level} came to an end.");
        var won = games.Where(game => game.IsWon).ToList();
        double specialsMade = games.Sum(game => game.SpecialsMade);
        return new(
            level,
            Runs: games.Count,
            WinShare: Round((double)won.Count / games.Count),
            MovesLeft: Median(won.Select(game => game.MovesLeft)),
            Taps: Round(games.Average(game => game.Taps)),
            Shuffles: Round(games.Average(game => game.Shuffles)),
            MaxTapsWithoutProgress: Median(games.Select(game => game.MaxTapsWithoutProgress)),
            SpecialsTapped: specialsMade == 0 ? null : Round(games.Sum(game => game.SpecialsTapped) / specialsMade),
            Milliseconds: Round(Median(games.Select(game => game.Milliseconds))));
    }

    /// <returns>0 if there are no values.</returns>
    static T Median<T>(IEnumerable<T> values) where T : struct
    {
        var sorted = values.Order().ToList();
        return sorted.Count > 0 ? sorted[sorted.Count / 2] : default;
    }

    static double Round(double value) => Math.Round(value, 3);
}
