using Wemble.AdsAnalytics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>Puts the boosters on the board that the player chose before the level, and takes them from the stock.</summary>
static class ChosenBoosters
{
    public static void Place(LevelManager level)
    {
        var chosen = CoreContainer.GameLevelController;
        List<ItemType> boosters = [];
        if (chosen.HasBoosterRocket) boosters.Add(ItemType.Rocket);
        if (chosen.HasBoosterBomb) boosters.Add(ItemType.Bomb);
        if (chosen.HasBoosterDisco) boosters.Add(ItemType.DiscoBall);

        // The next level starts without them, unless the player chooses them again.
        chosen.HasBoosterRocket = false;
        chosen.HasBoosterBomb = false;
        chosen.HasBoosterDisco = false;

        RecordForReports(boosters);
        if (boosters.Count > 0) level.Grid.Placement.AddInitBooster(boosters, onPlaced: Pay);
    }

    static void RecordForReports(List<ItemType> boosters)
    {
        var record = Run.Current.Get<LevelAnalyticsPrefs>();
        record.ResetContinueLevelType();
        record.ResetBooster();
        record.ResetUsedPowerUpInOneRound();
        record.IsRocketSelectForLevel = boosters.Contains(ItemType.Rocket);
        record.IsBombSelectForLevel = boosters.Contains(ItemType.Bomb);
        record.IsPinWheelSelectForLevel = boosters.Contains(ItemType.DiscoBall);

        // The reports want the number of boosters per kind. The player takes one of each chosen kind.
        if (boosters.Count > 0) record.CountOfBooster = 1;
    }

    /// <summary>Takes one booster from the stock and reports it. Infinite boosters are only reported.</summary>
    static void Pay(ItemType booster)
    {
        var stock = MainContainer.MetaInventory;
        var (type, name, isInfinite) = booster switch
        {
            ItemType.Rocket => (RewardType.Rocket, Currencies.Rocket, stock.RocketInfinitActive),
            ItemType.Bomb => (RewardType.Bomb, Currencies.Bomb, stock.BombInfinitActive),
            _ => (RewardType.Pinwheel, Currencies.Pinwheel, stock.PinwheelInfinitActive),
        };
        AnalyticsSourceSink.Sink(name, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        if (!isInfinite) stock.Credit(type, -1);
    }
}
