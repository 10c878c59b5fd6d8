using System.Globalization;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>One level's line in the table of levels.</summary>
sealed record LevelRow(int Number, string Idea, int Aim, double Planner, double Hints, double Random, int Moves, int MovesForAim, LevelSummary Games)
{
    // Enough for anyone: how many moves a game needs shows best when they don't run out.
    const int Plenty = 90, LeadOverChance = 25, FirstThinkingLevel = 6, LastSafeLevel = 4;

    public static LevelRow Play(int number, string idea, int aim, int runs, int seed)
    {
        string level = number.ToString(CultureInfo.InvariantCulture);
        var planned = Games(run => new PlannerMind(run.Get<BotChance>()));
        var plenty = Games(run => new PlannerMind(run.Get<BotChance>()), Plenty);
        int[] needed = [.. plenty.Select(game => game.IsWon ? game.Budget - game.MovesLeft : Plenty).Order()];
        return new(number, idea, aim, Wins(planned), Wins(Games(_ => new HintMind(), hasLesson: number <= LastSafeLevel)), Wins(Games(run => new RandomMind(run.Get<BotChance>()))),
            planned[0].Budget, needed[Math.Min(runs - 1, runs * aim / 100)] + (aim > 95 ? 2 : 0), LevelSummary.Of(level, planned));

        List<GameResult> Games(Func<Host.Run, IBotMind> mind, int moves = 0, bool hasLesson = false) =>
            [.. Enumerable.Range(seed, runs).Select(s => GameResult.Play(level, s, mind, moves, hasLesson))];
    }

    static double Wins(List<GameResult> games) => 100.0 * games.Count(game => game.IsWon) / games.Count;

    IEnumerable<string> Remarks()
    {
        if (Number <= LastSafeLevel && Hints < 99) yield return "what blinks can lose it";
        if (Number >= FirstThinkingLevel && Planner - Random < LeadOverChance) yield return "thinking helps little";
        if (Math.Abs(Planner - Aim) > 7 && !(Aim > 95 && Planner >= Aim)) yield return Planner > Aim ? "too easy" : "too hard";
        if (Games.LongestDry > (Aim > 60 ? 7 : 10)) yield return "long without progress";
        if (Games.SpecialsFired < .25 && Number > LastSafeLevel) yield return "specials lie unused";
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Number}|{Idea}|{Aim}|{Planner:0}|{Hints:0}|{Random:0}|{Moves}|{MovesForAim}|{Games.MovesLeft}|{Games.LongestDry}|{Games.SpecialsFired:0.00}|{Games.Spread:0.0}|{Games.Shuffles:0.##}|{string.Join(", ", Remarks())}");
}
