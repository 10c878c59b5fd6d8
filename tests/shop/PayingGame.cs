using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Online;

namespace Wemble.Tests.Shop;

/// <summary>A game with one real gateway, a save and a server that outlive it, and a player who pays whenever he is asked.</summary>
sealed class PayingGame : IDisposable
{
    public const int Coins = 1000;

    readonly PaymentMethods method;
    readonly string folder = Directory.CreateTempSubdirectory("wemble-paying-").FullName;
    OnlineGame game = null!;
    string? visited;

    public PayingGame(PaymentMethods method)
    {
        this.method = method;
        Start();
        CoinsAtFirst = MainContainer.MetaInventory.CurrentCoin;
    }

    public World World { get; } = World.Simulated(TimeProvider.System);
    public Run Run => game.Run;
    public bool UsesTheBrowser { get; set; } = true;
    public List<object> Outcomes { get; } = [];

    int CoinsAtFirst { get; }
    public int Granted => (MainContainer.MetaInventory.CurrentCoin + MainContainer.OwedRewards.Left(RewardType.Coin) - CoinsAtFirst) / Coins;
    public List<Payment> Payments => Books.Of(World, books => books.All()).FindAll(payment => payment.State is PaymentState.Paid or PaymentState.Consumed);
    public IReadOnlyList<Order> Open => Run.Get<OrderJournal>().Open;

    void Start()
    {
        game = new(started =>
        {
            MainContainer.PurchaseHandler!.Dispose();
            MainContainer.PurchaseHandler = new([method switch
            {
                PaymentMethods.Myket => PaymentBuilders.Myket(),
                PaymentMethods.Hilla => PaymentBuilders.Hillapay(),
                PaymentMethods.ZarinPal => PaymentBuilders.ZarinPal(),
                _ => PaymentBuilders.CafeBazaarBilling(),
            }]);
            started.Run.Get<StoreSwitches>().PaysWithoutSheet = true;
        }, World, folder);
        World.HandLinkToGame = link => Run.Post(() => Run.Get<Device>().TakeLink(link));
    }

    public void Buy() => MainContainer.PurchaseHandler!.Purchase(Catalogue.InForce().Singles[0].ToPurchase(), Outcomes.Add, error => Outcomes.Add(error));

    public void PlayUntil(Func<bool> isSo) => game.Until("the payment has come that far", () =>
    {
        if (UsesTheBrowser && Run.Get<Device>().Opened is { } page && page != visited) Browser.Answer(World, visited = page, pays: true);
        return isSo();
    });

    public void Rest() => PlayUntil(() => !MainContainer.PurchaseHandler!.IsBusy);

    public void KillAndStart()
    {
        Run.Get<Prefs>().CutOff();
        game.Dispose();
        Start();
    }

    public void AssertAllIsSquare()
    {
        Rest();
        Assert.Equal(Payments.Count, Granted);
        Assert.Equal(Payments.Count, PurchaseDataManager.GetPurchaseList().Count(record => record.MarketSku != null));
        Assert.All(Payments, payment => Assert.Equal(PaymentState.Consumed, payment.State));
        Assert.DoesNotContain(Open, order => order.Receipt != null || Payments.Exists(payment => order.Token != "" && payment.Reference == order.Token));
    }

    public void Dispose()
    {
        game.Dispose();
        World.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
