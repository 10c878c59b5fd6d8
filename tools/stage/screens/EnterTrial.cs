using Wemble.DevTools;
using Wemble.Inventory;

namespace Wemble.Stage;

/// <summary>Presses Enter, again and again, in whatever dialog is open: a hasty player must not lose anything by that.</summary>
static class EnterTrial
{
    const int Presses = 3, PlentyOfAll = 50;
    const string Orders = "order_journal";

    /// <returns>What was spent or erased.</returns>
    public static IEnumerable<string> Losses(Run run)
    {
        var has = MainContainer.MetaInventory;
        has.CurrentCoin += 100_000;
        foreach (var type in (RewardType[])[RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel, RewardType.Rake, RewardType.Trowel, RewardType.WaterPipe]) has.Credit(type, PlentyOfAll);
        for (int i = 0; i < Presses && MainContainer.PopupManager?.Top is { } asking; i++)
        {
            var (before, orders) = (StockOf(has), run.Get<Prefs>().Encrypted.Text(Orders));
            new Hand(run).Key(EditKey.Enter);
            run.Play(1);
            string where = $"Enter in {asking.GetType().Name}";
            foreach (var (name, left) in StockOf(has))
                if (left < before[name]) yield return $"{where} spends {name}";
            if (run.Get<Prefs>().Encrypted.Text(Orders) != orders) yield return $"{where} buys";
            if (!run.Get<Restart>().IsRequested) continue;
            yield return $"{where} erases the game";
            yield break;
        }
    }

    static Dictionary<string, int> StockOf(MetaInventory has) => new()
    {
        ["coins"] = has.CurrentCoin, ["stars"] = has.CurrentStar, ["hearts"] = has.Heart, ["rockets"] = has.Rocket, ["bombs"] = has.Bomb, ["discos"] = has.Disco,
        ["rakes"] = has.Rake, ["trowels"] = has.Trowel, ["hoses"] = has.WaterPipe, ["moves"] = has.Booster5ExtraMoves,
    };
}
