using System.ComponentModel;

namespace Wemble.Shop;

[Category("Shop")]
sealed class ShopOptions(Run run)
{
    StoreSwitches Switches => run.Get<StoreSwitches>();

    [Option("Who takes the player's money.")]
    public string Gateway => $"{MainContainer.PurchaseHandler?.ActiveMethod}";

    [Option("Orders that are not settled yet.")]
    public int OpenOrders => run.Get<OrderJournal>().OpenOrders.Count;

    [Option("What goes wrong when the stand-in store sells.")]
    public StoreTrouble StorePurchase { get => Switches[StoreStep.Purchase]; set => Switches[StoreStep.Purchase] = value; }

    [Option("What goes wrong when it is told that the goods are given.")]
    public StoreTrouble StoreConsume { get => Switches[StoreStep.Consume]; set => Switches[StoreStep.Consume] = value; }

    [Option("What goes wrong when it is asked for paid orders.")]
    public StoreTrouble StoreAsk { get => Switches[StoreStep.Ask]; set => Switches[StoreStep.Ask] = value; }

    [Option("Asks after the open orders now, as a start does.")]
    public void TakeUpOpenOrders() => MainContainer.PurchaseHandler?.ResumeOpenOrders();
}
