using Wemble.AdsAnalytics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>The specials that the player took along: laid on the board once it is shown. They leave the stock when the attempt counts.</summary>
static class ChosenBoosters
{
    public static void Place(LevelManager level)
    {
        var chosen = CoreContainer.GameLevelController;
        List<ItemType> kinds = [];
        if (chosen.HasBoosterRocket) kinds.Add(ItemType.Rocket);
        if (chosen.HasBoosterBomb) kinds.Add(ItemType.Bomb);
        if (chosen.HasBoosterDisco) kinds.Add(ItemType.DiscoBall);
        chosen.HasBoosterRocket = chosen.HasBoosterBomb = chosen.HasBoosterDisco = false;
        Report(kinds);
        if (kinds.Count == 0) return;
        List<Action> owed = [];
        level.AttemptCounted += () => owed.ForEach(spend => spend());
        level.Grid.Placement.AddInitBooster(kinds, kind =>
        {
            var spend = CostOf(kind);
            if (level.IsTried) spend();
            else owed.Add(spend);
        });
    }

    static void Report(List<ItemType> kinds)
    {
        var record = Run.Current.Get<LevelAnalyticsPrefs>();
        record.ResetContinueLevelType();
        record.ResetBooster();
        record.ResetUsedPowerUpInOneRound();
        record.IsRocketSelectForLevel = kinds.Contains(ItemType.Rocket);
        record.IsBombSelectForLevel = kinds.Contains(ItemType.Bomb);
        record.IsPinWheelSelectForLevel = kinds.Contains(ItemType.DiscoBall);
        if (kinds.Count > 0) record.CountOfBooster++;
    }

    /// <summary>Those that are endless now cost nothing, but they are reported too.</summary>
    static Action CostOf(ItemType kind)
    {
        var stock = MainContainer.MetaInventory;
        var (name, isEndless, take) = kind switch
        {
            ItemType.Rocket => (Currencies.Rocket, stock.RocketInfinitActive, () => stock.Rocket--),
            ItemType.Bomb => (Currencies.Bomb, stock.BombInfinitActive, () => stock.Bomb--),
            _ => (Currencies.Pinwheel, stock.PinwheelInfinitActive, (Action)(() => stock.Disco--)),
        };
        return () =>
        {
            if (!isEndless) take();
            AnalyticsSourceSink.Sink(name, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        };
    }
}
