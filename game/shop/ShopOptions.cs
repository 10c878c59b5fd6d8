using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Shop;

sealed class ShopOptions(Run run)
{
    StoreSwitches Switches => run.Get<StoreSwitches>();

    [Category("Shop")] public string Gateway => $"{MainContainer.PurchaseHandler?.ActiveMethod}";
    [Category("Shop")] public int OpenOrders => run.Get<OrderJournal>().Open.Count;
    [Category("Shop")] public StoreTrouble StorePurchase { get => Switches[StoreStep.Purchase]; set => Switches[StoreStep.Purchase] = value; }
    [Category("Shop")] public StoreTrouble StoreConsume { get => Switches[StoreStep.Consume]; set => Switches[StoreStep.Consume] = value; }
    [Category("Shop")] public StoreTrouble StoreAsk { get => Switches[StoreStep.Ask]; set => Switches[StoreStep.Ask] = value; }

    [Category("Shop")] public void TakeUpOpenOrders() => MainContainer.PurchaseHandler?.TakeUpOpenOrders();
}
