using System.ComponentModel;

namespace Wemble.Shop;

/// <summary>The options for purchases in the developer's panel.</summary>
[Category("Shop")]
sealed class ShopOptions(Run run)
{
    StoreSwitches Switches => run.Get<StoreSwitches>();

    [Option("The store at which the player buys.")]
    public string Gateway => $"{MainContainer.PurchaseHandler?.ActiveMethod}";

    [Option("The orders whose goods are not granted yet.")]
    public int OpenOrders => run.Get<OrderJournal>().OpenOrders.Count;

    [Option("What goes wrong when the stand-in store sells.")]
    public StoreTrouble StorePurchase { get => Switches[StoreStep.Purchase]; set => Switches[StoreStep.Purchase] = value; }

    [Option("What goes wrong when the game tells the stand-in store that the goods were granted.")]
    public StoreTrouble StoreConsume { get => Switches[StoreStep.Consume]; set => Switches[StoreStep.Consume] = value; }

    [Option("What goes wrong when the game asks the stand-in store for paid orders.")]
    public StoreTrouble StoreAsk { get => Switches[StoreStep.Ask]; set => Switches[StoreStep.Ask] = value; }

    [Option("Asks the stores about the open orders now, as at the start of the game.")]
    public void TakeUpOpenOrders() => MainContainer.PurchaseHandler?.ResumeOpenOrders();
}
