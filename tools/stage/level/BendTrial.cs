using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>How the planner fares with each of the lists that bend a level to its player, on the same seeds: a row of a table.</summary>
static class BendTrial
{
    public const string Head = "Level|Kind|Harder|Designed|Easier|Easiest|Shuffles, harder|Shuffles, designed\n-|-|-|-|-|-|-|-";

    static readonly Func<LevelRuntimeModel, SpwanDataModel?>[] lists =
        [level => level.SpawnModelHard, _ => null, level => level.SpawnModelEasyRound1, level => level.SpawnModelEasyRound2];

    public static string Row(LevelPlan plan, int runs, int seed)
    {
        var games = lists.Select(list => Enumerable.Range(seed, runs).Select(each => Play(plan.Number, each, list)).ToList()).ToList();
        var wins = games.Select(played => $"{100.0 * played.Count(game => game.IsWon) / runs:0.0}");
        var shuffles = games.Take(2).Select(played => $"{played.Average(game => game.Shuffles):0.000}");
        return string.Join('|', [$"{plan.Number}", LevelAim.Of(plan).Name, .. wins, .. shuffles]);
    }

    static GameResult Play(int level, int seed, Func<LevelRuntimeModel, SpwanDataModel?> list) =>
        GameResult.Play($"{level}", seed, run => new PlannerMind(run.Get<BotChance>()), prepare: game => game.Refill(list));
}
