using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>Lets every bot play one level, all with the same seeds, to see whether it is as hard and as fun as planned.</summary>
/// <param name="runs">How many games the planner bot plays.</param>
/// <param name="firstSeed">The first game has this seed, the next one the next seed, and so on.</param>
sealed class LevelTrial(LevelPlan plan, int runs, int firstSeed)
{
    /// <summary>The other bots play fewer games, because their results needn't be so exact.</summary>
    public const int MaxRunsOfOtherBots = 200;

    // The bot never runs out of so many moves, so these games show how many it needs.
    const int PlentyOfMoves = 90;

    readonly string level = $"{plan.Number}";

    /// <summary>Plays all games. Most are played by the planner, a bot that thinks ahead.</summary>
    public LevelRow Play()
    {
        var promise = plan.Promise;  // for example, that the player can collect four crates with one tap, and do that twice
        List<GameResult> games = [.. Seeds(runs).Select(seed => GameResult.Play(level, seed, NewPlanner, promise: promise))];

        // How many moves the planner needs to win each game. A lost game doesn't show that, so it is played again with plenty of moves.
        int[] movesNeeded = [.. games.Select((game, i) => game.IsWon ? game.Taps : ReplayWithPlentyOfMoves(firstSeed + i).Taps)];
        Array.Sort(movesNeeded);

        // For example, MovesToWin(60) is the number of moves with which the planner wins 60 % of the games.
        int MovesToWin(double percentOfGames) => movesNeeded[(int)(movesNeeded.Length * percentOfGames / 100)];

        double wantedWinPercent = LevelAim.Of(plan).Wins.Middle;
        double movesOfUsualGame = MovesToWin(50);
        double movesOfUnluckyGame = MovesToWin(85);
        int runsOfOtherBots = Math.Min(runs, MaxRunsOfOtherBots);

        // In the first levels, players who follow the hints should win nearly always. To check that, more games are needed.
        int runsWithHints = plan.Number <= LevelAim.LastGentleLevel ? runs : runsOfOtherBots;
        return new(
            plan,
            Moves: games[0].MovesAtStart,
            MovesForAim: MovesToWin(wantedWinPercent),
            PlannerGames: LevelSummary.Of(level, games),
            SpreadOfMoves: Math.Round(movesOfUnluckyGame / movesOfUsualGame, 2),
            PromiseKept: PercentTrue(games.Select(game => game.PromisedTaps >= promise.Times)),
            CasualWins: Wins(runsOfOtherBots, run => PlannerMind.Casual(run.Get<BotChance>())),
            HintWins: Wins(runsWithHints, run => new HintMind(run.Get<BotChance>())),
            RandomWins: Wins(runsOfOtherBots, run => new RandomMind(run.Get<BotChance>())));
    }

    static IBotMind NewPlanner(Run run) => new PlannerMind(run.Get<BotChance>());

    IEnumerable<int> Seeds(int count) => Enumerable.Range(firstSeed, count);

    /// <summary>Plays a lost game again with plenty of moves, to see how many the planner needs.</summary>
    GameResult ReplayWithPlentyOfMoves(int seed) => GameResult.Play(level, seed, NewPlanner, moves: PlentyOfMoves);

    /// <returns>How many percent of the games the bot wins.</returns>
    double Wins(int count, Func<Run, IBotMind> newBot) =>
        PercentTrue(Seeds(count).Select(seed => GameResult.Play(level, seed, newBot).IsWon));

    static double PercentTrue(IEnumerable<bool> values) => values.Average(value => value ? 100.0 : 0);
}
