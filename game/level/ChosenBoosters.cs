using Wemble.AdsAnalytics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>The specials that the player took along: laid on the board once it is shown, and taken from the stock as they lie there.</summary>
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
        if (kinds.Count > 0) level.Grid.Placement.AddInitBooster(kinds, Spend);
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

    /// <summary>Endless ones cost nothing, but they are reported too.</summary>
    static void Spend(ItemType kind)
    {
        var stock = MainContainer.MetaInventory;
        switch (kind)
        {
            case ItemType.Rocket when !stock.RocketInfinitActive: stock.Rocket--; break;
            case ItemType.Bomb when !stock.BombInfinitActive: stock.Bomb--; break;
            case ItemType.DiscoBall when !stock.PinwheelInfinitActive: stock.Disco--; break;
        }
        string name = kind switch { ItemType.Rocket => Currencies.Rocket, ItemType.Bomb => Currencies.Bomb, _ => Currencies.Pinwheel };
        AnalyticsSourceSink.Sink(name, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
    }
}
