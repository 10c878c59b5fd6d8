using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>Lets every bot play one level from the same seeds.</summary>
/// <param name="level">Its number or its file.</param>
sealed class LevelTrial(LevelPlan plan, string level, int runs, int seed)
{
    /// <summary>The other bots only have to tell a few percent from most.</summary>
    public const int MostRunsOfOthers = 200;

    // Enough for anyone: how many moves a game needs shows only when they don't run out.
    const int Plenty = 90;

    public LevelRow Play()
    {
        bool isGentle = plan.Number <= LevelAim.LastGentleLevel;
        int few = Math.Min(runs, MostRunsOfOthers);
        List<GameResult> planned = [.. Seeds(runs).Select(s => GameResult.Play(level, s, Planner, promise: plan.Promise))];
        int[] needed = [.. planned.Select((game, i) => game.IsWon ? game.Taps : GameResult.Play(level, seed + i, Planner, Plenty).Taps).Order()];
        return new(plan, planned[0].Budget, Percentile(needed, LevelAim.Of(plan).Wins.Middle), LevelSummary.Of(level, planned),
            Spread: Math.Round((double)Percentile(needed, 85) / Percentile(needed, 50), 2),
            Kept: Percent(planned.Select(game => game.PromisedTaps >= plan.Promise.Times)),
            Casual: Wins(few, run => PlannerMind.Casual(run.Get<BotChance>())),
            Hints: Wins(isGentle ? runs : few, run => new HintMind(run.Get<BotChance>())),
            Random: Wins(few, run => new RandomMind(run.Get<BotChance>())));
    }

    static IBotMind Planner(Run run) => new PlannerMind(run.Get<BotChance>());

    IEnumerable<int> Seeds(int count) => Enumerable.Range(seed, count);

    double Wins(int count, Func<Run, IBotMind> mind) =>
        Percent(Seeds(count).Select(s => GameResult.Play(level, s, mind).IsWon));

    static double Percent(IEnumerable<bool> games) => games.Average(holds => holds ? 100.0 : 0);

    static int Percentile(int[] sorted, double percent) => sorted[(int)(sorted.Length * percent / 100)];
}
