using Wemble.Board;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Tells how many items of each kind a won level gives to the contests and to the fair. The planner bot plays the levels. With these
/// numbers we choose how many items a contest asks for.
/// </summary>
static class HaulsCommand
{
    static readonly ItemType[] collectedKinds =
        [ItemType.Rocket, ItemType.Bomb, ItemType.SolidColorRed, ItemType.SolidColorYellow, ItemType.SolidColorBlue];

    public static int Run(Options options)
    {
        var countsOfLevels = new List<int[]>();
        for (int level = options.Int("from", 40); level <= options.Int("to", 120); level += options.Int("step", 1))
        {
            int[]? itemCounts = PlayAndCountItems(level, options.Int("seed", 1));
            if (itemCounts != null) countsOfLevels.Add(itemCounts);
        }
        if (countsOfLevels.Count == 0) return Program.Fail("The planner won none of these levels.");
        Console.WriteLine($"{countsOfLevels.Count} levels won");

        // Each level has one number for each kind, in the same order, and the fair's currency as the last one.
        foreach (var (i, kind) in collectedKinds.Select(kind => $"{kind}").Append("Fair's currency").Index())
        {
            int median = countsOfLevels.Select(counts => counts[i]).Order().ElementAt(countsOfLevels.Count / 2);
            double mean = countsOfLevels.Average(counts => counts[i]);
            Console.WriteLine($"{kind,-18} median {median,4}   mean {mean,6:0.0}");
        }
        return 0;
    }

    /// <returns>
    /// The number of collected items of each kind, and as the last one the fair's currency. Null if the bot didn't win the level.
    /// </returns>
    static int[]? PlayAndCountItems(int level, int seed)
    {
        using var game = new LevelGame($"{level}", seed);
        var fairCurrency = DecorationEventContainer.Current.DecorationEventConfig.decorationEventCurrencyConfig;
        fairCurrency.SwitchOn();
        var difficulty = game.Run.Get<LevelSource>().Load(level).UiDifficulty;
        fairCurrency.SetDrops(difficulty);  // how much currency a level drops depends on its difficulty
        game.Open();
        KindCollector[] collectors = [.. collectedKinds.Select(kind => new KindCollector(game.Grid, kind))];
        foreach (var collector in collectors) game.Grid.Collectors.Add(collector);
        int[]? countsAtWin = null;  // without what the fireworks after the win collect
        game.Level.Won += () =>
        {
            var itemCounts = collectors.Select(collector => collector.TotalItemCollected);
            int fairCurrencyCount = CoreContainer.ItemCurrencyCollector!.CurrencyCollectedCount;
            countsAtWin = [.. itemCounts, fairCurrencyCount];
        };
        var planner = new PlannerMind(new(seed));
        while (game.IsPlaying && game.Tap(planner)) { }  // plays the whole level
        return countsAtWin;
    }
}
