using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Measures how often the planner bot wins a level with each of its lists of refills (the tiles that fall into the board). Besides the
/// designed list, a level can have harder and easier ones, which the game uses for some players.
/// </summary>
static class DifficultyTrial
{
    public const string Head = "Level|Kind|Harder|Designed|Easier|Easiest|Shuffles, harder|Shuffles, designed\n-|-|-|-|-|-|-|-";

    /// <summary>
    /// Plays a level with its harder, designed and easier refills. The row shows how often the bot wins with each of them, and whether the
    /// harder ones cause more shuffles than the designed ones.
    /// </summary>
    /// <param name="runs">How many games to play with each list of refills.</param>
    /// <param name="firstSeed">The seed of the first of these games. The next game has the next seed, and so on.</param>
    public static string Row(LevelPlan plan, int runs, int firstSeed)
    {
        var harder = PlayWith(level => level.SpawnModelHard);
        var designed = PlayWith(_ => null);  // without another list, the level has its designed refills
        var easier = PlayWith(level => level.SpawnModelEasyRound1);
        var easiest = PlayWith(level => level.SpawnModelEasyRound2);
        return $"{plan.Number}|{LevelAim.Of(plan).Name}|{Wins(harder)}|{Wins(designed)}|{Wins(easier)}|{Wins(easiest)}"
            + $"|{Shuffles(harder)}|{Shuffles(designed)}";

        List<GameResult> PlayWith(Func<LevelRuntimeModel, SpwanDataModel?> refillList) =>
            [.. Enumerable.Range(firstSeed, runs).Select(seed => Play(plan.Number, seed, refillList))];
    }

    /// <returns>In percent.</returns>
    static string Wins(List<GameResult> games) => $"{100.0 * games.Count(game => game.IsWon) / games.Count:0.0}";

    /// <returns>The average of a game.</returns>
    static string Shuffles(List<GameResult> games) => $"{games.Average(game => game.Shuffles):0.000}";

    /// <param name="refillList">Chooses one of the level's lists. Null stands for the designed refills.</param>
    static GameResult Play(int level, int seed, Func<LevelRuntimeModel, SpwanDataModel?> refillList) =>
        GameResult.Play($"{level}", seed, run => new PlannerMind(run.Get<BotChance>()), prepare: game => game.UseRefills(refillList));
}
