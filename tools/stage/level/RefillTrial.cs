using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Besides its designed refills, a level has lists of refills that make it harder or easier for some players. For one level, this measures
/// how often the planner bot wins with each list. The result is a row of a table.
/// </summary>
static class RefillTrial
{
    public const string Head = "Level|Kind|Harder|Designed|Easier|Easiest|Shuffles, harder|Shuffles, designed\n-|-|-|-|-|-|-|-";

    /// <summary>In the order of the columns. Null stands for the designed refills.</summary>
    static readonly Func<LevelRuntimeModel, SpwanDataModel?>[] refillLists =
        [level => level.SpawnModelHard, _ => null, level => level.SpawnModelEasyRound1, level => level.SpawnModelEasyRound2];

    /// <param name="firstSeed">With each list of refills, the first game has this seed, the next one the next seed, and so on.</param>
    public static string Row(LevelPlan plan, int runs, int firstSeed)
    {
        var gamesOfLists = refillLists
            .Select(list => Enumerable.Range(firstSeed, runs).Select(seed => Play(plan.Number, seed, list)).ToList())
            .ToList();
        var wins = gamesOfLists.Select(games => $"{100.0 * games.Count(game => game.IsWon) / runs:0.0}");

        // The last two columns show the shuffles, but only for the first two lists: the harder and the designed refills.
        var shuffles = gamesOfLists.Take(2).Select(games => $"{games.Average(game => game.Shuffles):0.000}");
        return string.Join('|', [$"{plan.Number}", LevelAim.Of(plan).Name, .. wins, .. shuffles]);
    }

    static GameResult Play(int level, int seed, Func<LevelRuntimeModel, SpwanDataModel?> refillList) =>
        GameResult.Play($"{level}", seed, run => new PlannerMind(run.Get<BotChance>()), prepare: game => game.UseRefills(refillList));
}
