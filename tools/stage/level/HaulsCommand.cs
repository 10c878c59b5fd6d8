using Wemble.Board;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>What a level that the planner wins brings of each kind that a contest collects: the contests' counts are tuned by it.</summary>
static class HaulsCommand
{
    static readonly ItemType[] kinds = [ItemType.Rocket, ItemType.Bomb, ItemType.SolidColorRed, ItemType.SolidColorYellow, ItemType.SolidColorBlue];

    public static int Run(Options options)
    {
        var hauls = new List<int[]>();
        for (int level = options.Int("from", 40); level <= options.Int("to", 120); level += options.Int("step", 1))
            if (Play(level, options.Int("seed", 1)) is { } haul) hauls.Add(haul);
        if (hauls.Count == 0) return Program.Fail("The planner won none of these levels.");
        Console.WriteLine($"{hauls.Count} levels won");
        foreach (var (i, kind) in kinds.Select(kind => $"{kind}").Append("Fair's currency").Index())
            Console.WriteLine($"{kind,-18} median {hauls.Select(haul => haul[i]).Order().ElementAt(hauls.Count / 2),4}   mean {hauls.Average(haul => haul[i]),6:0.0}");
        return 0;
    }

    static int[]? Play(int level, int seed)
    {
        using var game = new LevelGame($"{level}", seed);
        var drops = DecorationEventContainer.Current.DecorationEventConfig.decorationEventCurrencyConfig;
        drops.SwitchOn(drops: true);
        drops.SetDrops(game.Run.Get<LevelSource>().Load(level).UiDifficulty);
        game.Open();
        KindCollector[] counters = [.. kinds.Select(kind => new KindCollector(game.Grid, kind))];
        foreach (var counter in counters) game.Grid.Collectors.Add(counter);
        int[]? haul = null;
        game.Level.Won += () => haul = [.. counters.Select(counter => counter.TotalItemCollected), CoreContainer.ItemCurrencyCollector!.CurrencyCollectedCount];
        var planner = new PlannerMind(new(seed));
        while (game.IsPlaying && game.Tap(planner)) { }
        return haul;
    }
}
