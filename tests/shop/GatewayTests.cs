using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Online;
using static Wemble.Shop.PaymentMethods;

namespace Wemble.Tests.Shop;

public sealed class GatewayTests
{
    static double Rial(string sku) => Amounts.Product(sku).price * 10;

    sealed class Slow : IInitializer
    {
        public TaskCompletionSource<InitializationResult> Ready { get; } = new();
        public Task<InitializationResult> InitializeInternal() => Ready.Task;
        public bool IsInitialized() => Ready.Task.IsCompleted;
    }

    [Fact]
    public void PreferredGatewayReplacesTheOtherOneWhenItIsReady()
    {
        using var game = new OnlineGame();
        var slow = new Slow();
        using var handler = new PurchaseHandler([PaymentBuilders.Hillapay() with { PaymentInitializer = slow, Priority = 1 },
            PaymentBuilders.Myket() with { Priority = 2, QueryAfterInitialization = ["coins_3"] }]);
        game.Run.Play(.1);
        Assert.Equal((Myket, Rial("coins_3"), "IRR"),
            (handler.ActiveMethod, handler.GetProductInfo("coins_3")!.Price, handler.GetProductInfo("coins_3")!.IsoCurrencyCode));
        slow.Ready.SetResult(new(true));
        game.Run.Play(.1);
        Assert.Equal((Hilla, null), (handler.ActiveMethod, handler.GetProductInfo("coins_3")));
    }

    [Fact]
    public void HealthOfAGatewayDecreasesWithFailuresButNotWithCancels()
    {
        using var game = new OnlineGame();
        var health = new HealthBasedSwitchBehavior(3);
        PaymentProcessError[] errors =
            [PaymentProcessError.PurchaseFailed, PaymentProcessError.UserCancelled, PaymentProcessError.PurchaseFailed,
            PaymentProcessError.ConsumeFailed, PaymentProcessError.PurchaseFailed, PaymentProcessError.PurchaseFailed];
        Assert.Equal([false, false, false, false, true, false], errors.Select(health.DetermineNextSwitchResult));
    }

    [Theory]
    [InlineData("""{"activePaymentMethods":[0,4]}""", ZarinPal, 1)]
    [InlineData("""{"activePaymentMethods":["ZarinPal","Hilla",9]}""", ZarinPal, 1)]
    [InlineData("""{"activePaymentMethods":[5]}""", null, 1)]
    [InlineData("""{"activePaymentMethods":7""", Myket, 0)]
    public void ListFromTheServerDecidesWhichGatewaysAreUsed(string list, PaymentMethods? active, int errors)
    {
        using var game = new OnlineGame();
        IAPDeterminerConfigPrefs.Config = list;
        using var handler = new IAPDeterminerController().GetActivePurchaseHandler();
        Assert.Equal((active, errors),
            (handler.ActiveMethod, game.Run.Log.Count(line => line.Contains("IAPHandler", StringComparison.Ordinal))));
        PurchaseError? heard = null;
        handler.Purchase(new("coins_1", 1), null, error => heard = error);
        Assert.Equal(active == null, heard == PurchaseError.DontSupportPurchasing);
    }

    [Theory]
    [InlineData("۵۰,۰۰۰ تومان", StorePrice.Toman, 500_000d)]
    [InlineData("۱۲,۰۰۰ ریال", StorePrice.Rial, 12_000d)]
    [InlineData("صفر تومان", StorePrice.Toman, 0d)]
    [InlineData("رایگان", StorePrice.Toman, null)]
    public void PersianPricesOfStoresCanBeRead(string text, string unit, double? rial) =>
        Assert.Equal(rial, StorePrice.Read([new("a", "", text)], unit).ProductInfos!.SingleOrDefault()?.Price);

    [Theory]
    [InlineData(Myket)]
    [InlineData(Hilla)]
    [InlineData(CafeBazaarBilling)]
    public void OnlyAPaidMatchingUnconsumedReceiptIsVerified(PaymentMethods method)
    {
        using var game = new PayingGame(method);
        game.Run.Get<StoreSwitches>()[StoreStep.Consume] = StoreTrouble.Refuses;
        game.Buy();
        game.PlayUntilShopIsIdle();
        var paid = Assert.Single(game.Payments);
        Assert.Equal(Rial("coins_1"), paid.Rial);
        var verifier = game.NewGateway().Verifier!;
        PaymentStatus Verdict(string sku, string receipt)
        {
            var status = verifier.Verify(method == Hilla ? $$"""{"OrderId":{{paid.Reference}},"TransitionToken":"{{receipt}}","ProductId":"{{sku}}"}""" : StoredJson.Write(new ReceiptModel(sku, receipt)));
            game.PlayUntil(() => status.IsCompleted);
            return status.GetAwaiter().GetResult();
        }
        Assert.Equal(PaymentStatus.Paid, Verdict("coins_1", paid.Receipt));
        Assert.All([Verdict("coins_2", paid.Receipt), Verdict("coins_1", "forged")],
            verdict => Assert.True(verdict is PaymentStatus.Invalid or PaymentStatus.Unknown));
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        verifier = game.NewGateway().Verifier!;
        Assert.NotEqual(PaymentStatus.Paid, Verdict("coins_1", paid.Receipt));
    }

    [Fact]
    public void QueryToCafeBazaarHasACommaAfterEachProduct()
    {
        using var game = new PayingGame(CafeBazaarBilling);
        var handler = MainContainer.PurchaseHandler!;
        Assert.Equal("a,b,", CafeBazaarBillingGateway.JoinIds(["a", "b"]));
        handler.Query(["coins_1", "coins_2"]);
        game.Run.Play(.1);
        Assert.Equal((Rial("coins_1"), Rial("coins_2")),
            (handler.GetProductInfo("coins_1")!.Price, handler.GetProductInfo("coins_2")!.Price));
    }

    [Fact]
    public void OnlyTheFirstPurchaseIsReportedAsTheFirstEvenIfItIsSettledLate()
    {
        using var game = new PayingGame(Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.Equal(["Firstpurchase", "Purchase"],
            game.Run.Get<EventJournal>().Events.Where(report => report.Name == "Business")
                .Select(report => $"{report["item_type"]}".Split('_')[^1]));
    }

    [Fact]
    public void OlderMarketCreditsAnOpenPurchaseOnce()
    {
        using var game = new PayingGame(Myket);
        var market = new ZarinpalMarket(game.Run);
        string? bought = null;
        market.OnPurchaseSuccess += paid => bought = paid.Sku;
        market.Purchase(new("coins_1", ModelV2: Catalogue.LoadCurrent().Singles[0]));
        game.PlayUntil(() => bought == "coins_1");
        var twice = Task.WhenAll(market.Consume(new("", ManualConsume: true)), market.Consume(new("", ManualConsume: true)));
        game.PlayUntil(() => twice.IsCompleted);
        Assert.Equal((1, 0), (game.GrantedCount, MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
    }
}
