using Wemble.Inventory;

namespace Wemble.Stage;

/// <summary>
/// Presses Enter several times in the open dialog. A player who does this without reading must not spend, buy or erase anything.
/// </summary>
static class EnterTrial
{
    const int MaxPresses = 3, BoosterCount = 50;

    /// <summary>The key under which the game saves its orders. The value changes when the player buys something.</summary>
    const string OrdersKey = "order_journal";

    /// <summary>Gives the player enough of everything, so that all could be spent. Then presses Enter.</summary>
    /// <returns>What was spent, bought or erased.</returns>
    public static IEnumerable<string> FindLosses(Run run)
    {
        var inventory = MainContainer.MetaInventory;
        inventory.CurrentCoin += 100_000;
        RewardType[] boosters =
            [RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel, RewardType.Rake, RewardType.Trowel, RewardType.WaterPipe];
        foreach (var type in boosters) inventory.Credit(type, BoosterCount);
        for (int i = 0; i < MaxPresses && MainContainer.PopupManager?.Top is { } dialog; i++)
        {
            var stockBefore = StockOf(inventory);
            string? ordersBefore = run.Get<Prefs>().Encrypted.Text(OrdersKey);
            new Hand(run).Key(EditKey.Enter);
            run.Play(1);
            string where = $"Enter in {dialog.GetType().Name}";
            foreach (var (name, count) in StockOf(inventory))
            {
                if (count < stockBefore[name]) yield return $"{where} spends {name}";
            }
            if (run.Get<Prefs>().Encrypted.Text(OrdersKey) != ordersBefore) yield return $"{where} buys";

            // The game restarts when the player signs out or loads another garden. Both erase the present garden on this computer.
            if (!run.Get<Restart>().IsRequested) continue;
            yield return $"{where} erases the game";
            yield break;
        }
    }

    static Dictionary<string, int> StockOf(MetaInventory inventory) => new()
    {
        ["coins"] = inventory.CurrentCoin, ["stars"] = inventory.CurrentStar, ["hearts"] = inventory.Heart,
        ["rockets"] = inventory.Rocket, ["bombs"] = inventory.Bomb, ["discos"] = inventory.Disco,
        ["rakes"] = inventory.Rake, ["trowels"] = inventory.Trowel, ["hoses"] = inventory.WaterPipe,
        ["moves"] = inventory.Booster5ExtraMoves,
    };
}
