using Wemble.LocalServices;
using Wemble.Shop;
using Wemble.Stage;
using static Wemble.Shop.PaymentMethods;

namespace Wemble.Tests.Shop;

/// <summary>Players get everything that they have paid for, and get it only once, whatever goes wrong.</summary>
public sealed class OrderTests
{
    static readonly (PaymentMethods Method, string[] Paths)[] requests =
    [
        (Myket, ["store/myket/begin", "store/myket/pay", "myket/verify", "store/myket/consume"]),
        (Hilla, ["store/hillapay/begin", "store/hillapay/pay", "hillapay/verify", "store/hillapay/consume"]),
        (CafeBazaarBilling, ["store/bazaar/begin", "store/bazaar/pay", "store/key", "bazaar/coins_1", "store/bazaar/consume"]),
        (ZarinPal, ["zarinpal/consume"]),
    ];

    public static IEnumerable<object[]> LostRequests =>
        from gateway in requests from path in gateway.Paths from isDone in (bool[])[false,
            true] select new object[] { gateway.Method, path, isDone };

    public static TheoryData<PaymentMethods> Gateways => [Myket, Hilla, CafeBazaarBilling, ZarinPal];

    [Theory, MemberData(nameof(LostRequests))]
    public void LostRequestOnlyDelaysTheGoods(PaymentMethods method, string path, bool isDone)
    {
        using var game = new PayingGame(method);
        game.World.Faults.Add(new($"/payments/{path}") { Times = 1, LosesReply = isDone, IsUnreachable = !isDone });
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.IsType<PurchaseError>(Assert.Single(game.Outcomes));
        Assert.Equal(0, game.GrantedCount);
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        bool wasPaid = !path.EndsWith("begin", StringComparison.Ordinal) && (isDone || !path.EndsWith("/pay", StringComparison.Ordinal));
        Assert.Equal((wasPaid ? 1 : 0, 0), (game.GrantedCount, game.OpenOrders.Count));
    }

    /// <summary>Requests take a few frames here, so that the game can be killed before and after each step of a purchase.</summary>
    [Theory, MemberData(nameof(Gateways))]
    public void KillingTheGameAtAnyMomentLosesAndDoublesNothing(PaymentMethods method)
    {
        using var game = new PayingGame(method);
        game.World.Faults.Add(new("/payments/") { LateSeconds = .01 });
        bool hasEnded = false;
        for (int moment = 0; !hasEnded && moment < 40; moment++)
        {
            int left = moment;
            game.Buy();
            game.PlayUntil(() => left-- == 0);
            hasEnded = game.Outcomes.Count > 0;
            game.KillAndStart();
            game.LetPagesExpire();
            Assert.Null(game.FindMistake());
        }
        Assert.IsType<Sale>(Assert.Single(game.Outcomes));
    }

    [Theory]
    [InlineData(401)]
    [InlineData(404)]
    public void OrderIsKeptAfterARefusedVerificationAndFinishedByBuyingAgain(int status)
    {
        using var game = new PayingGame(Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 2, Status = status });
        for (int tries = 0; tries < 3; tries++)
        {
            game.Buy();
            game.PlayUntilShopIsIdle();
        }
        Assert.True(game.Outcomes is [PurchaseError.VerificationFailed, PurchaseError.VerificationFailed, Sale]);
        Assert.Single(game.Payments);
        Assert.Null(game.FindMistake());
    }

    [Theory]
    [InlineData(Myket, StoreStep.Purchase, StoreTrouble.Hangs, 0)]
    [InlineData(Myket, StoreStep.Purchase, StoreTrouble.AnswersLate, 1)]
    [InlineData(Myket, StoreStep.Consume, StoreTrouble.AnswersLate, 1)]
    [InlineData(Hilla, StoreStep.Purchase, StoreTrouble.AnswersLate, 1)]
    [InlineData(Hilla, StoreStep.Consume, StoreTrouble.Refuses, 1)]
    [InlineData(Hilla, StoreStep.Purchase, StoreTrouble.AnswersTwice, 1)]
    [InlineData(Myket, StoreStep.Consume, StoreTrouble.AnswersTwice, 1)]
    public void PurchaseEndsOnceWhateverTheStoreDoes(PaymentMethods method, StoreStep step, StoreTrouble trouble, int granted)
    {
        using var game = new PayingGame(method);
        game.Run.Get<StoreSwitches>()[step] = trouble;
        game.Buy();
        game.Run.Play(45);
        Assert.Single(game.Outcomes);
        game.Run.Get<StoreSwitches>()[step] = StoreTrouble.None;
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(granted, game.GrantedCount);
    }

    [Fact]
    public void PurchaseFailsIfThePlayerReturnsWithoutPayingButALaterPaymentCounts()
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy();
        game.Run.Play(5);
        Assert.Matches("&sku=coins_1&.*&env=prod&token=[A-Z0-9]{10}$", game.Run.Get<Device>().LastOpenedAddress);
        Assert.DoesNotContain(game.Run.Log, line => line.Contains(game.OpenOrders[0].Token, StringComparison.Ordinal));
        game.Run.TellFocused(true);
        game.Run.Play(1.4);
        Assert.Empty(game.Outcomes);
        game.Run.Play(.2);
        Assert.Equal(PurchaseError.PurchaseFailed, Assert.Single(game.Outcomes));
        game.UsesTheBrowser = true;
        game.PlayUntil(() => game.GrantedCount == 1);
        Assert.Null(game.FindMistake());
    }

    [Theory]
    [InlineData("hostdl://wemble?hasError=true", PurchaseError.PurchaseFailed)]
    [InlineData("hostdl://wemble?", PurchaseError.ConsumeFailed)]
    [InlineData("hostdl://wemble", PurchaseError.PurchaseFailed)]
    public void LinkToTheGameAloneGivesNoGoodsAndItsOrderEndsAfterADay(string link, PurchaseError error)
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy();
        game.Run.Play(1);
        game.Run.TellFocused(true);
        game.Run.Play(.5);
        game.Run.Get<Device>().ReceiveLink(link);
        game.PlayUntilShopIsIdle();
        Assert.Equal(error, Assert.Single(game.Outcomes));
        foreach (int open in (int[])[1, 1, 0])
        {
            MainContainer.PurchaseHandler!.ResumeOpenOrders();
            game.PlayUntilShopIsIdle();
            Assert.Equal((open, 0), (game.OpenOrders.Count, game.GrantedCount));
            game.Run.Clock.Shift(TimeSpan.FromHours(12));
        }
        Assert.Equal(410, Browser.Answer(game.World, game.Run.Get<Device>().LastOpenedAddress!, pays: true).Status);
    }

    /// <param name="isOnlyForAWhile">
    /// True: the clock is a year ahead for a while, and no store can be reached then. False: the clock was a year behind when the payment
    /// page opened, and is corrected before the player pays.
    /// </param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WrongClockEndsNoOrderThatMayStillBePaid(bool isOnlyForAWhile)
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy();
        game.Run.Play(1);
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        game.Run.Clock.Shift(TimeSpan.FromDays(365));
        if (isOnlyForAWhile) game.World.Faults.Add(new("/payments/") { IsUnreachable = true });
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        if (isOnlyForAWhile) game.Run.Clock.Shift(TimeSpan.FromDays(-365));
        game.World.Faults.Clear();
        game.UsesTheBrowser = true;
        game.PlayUntil(() => true);
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>This must also work if the store can't be asked whether the first order was paid.</summary>
    [Theory, MemberData(nameof(Gateways))]
    public void PlayerCanBuyTheSameThingRightAfterCancelling(PaymentMethods method)
    {
        using var game = new PayingGame(method, canAskAboutOrders: false);
        foreach (bool cancels in (bool[])[true, true, false])
        {
            game.Cancels = cancels;
            game.Buy();
            game.PlayUntilShopIsIdle();
        }
        Assert.True(game.Outcomes is [PurchaseError.PurchaseFailed, PurchaseError.PurchaseFailed, Sale]);
        Assert.Equal((1, 1), (game.Payments.Count, game.GrantedCount));
    }

    /// <summary>The payment page and the service have both said that the first order wasn't paid.</summary>
    [Fact]
    public void UnpaidWebOrderDoesNotBlockTheNextEvenIfTheServiceIsDown()
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy();
        game.Run.Play(1);
        game.Run.TellFocused(true);
        game.Run.Get<Device>().ReceiveLink("hostdl://wemble?hasError=true");
        game.PlayUntilShopIsIdle();
        game.World.Faults.Add(new("/payments/zarinpal/consume") { IsUnreachable = true, Times = 2 });
        game.Buy();
        game.Run.Play(5);
        Assert.Equal((1, false), (game.Outcomes.Count, MainContainer.PurchaseHandler!.WasBlockedByUnknownPayment));
    }

    [Fact]
    public void LateWebPaymentPreventsASecondChargeWhileTheServiceIsDown()
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy();
        game.Run.Play(1);
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        game.World.Faults.Add(new("/payments/zarinpal/consume") { IsUnreachable = true });
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        Browser.Answer(game.World, game.Run.Get<Device>().LastOpenedAddress!, pays: true);
        game.Run.Step();
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.Equal((1, true), (game.Payments.Count, MainContainer.PurchaseHandler!.WasBlockedByUnknownPayment));
        game.World.Faults.Clear();
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>The player has paid for the first order, but the store's reply is lost.</summary>
    [Theory]
    [InlineData(Hilla)]
    [InlineData(ZarinPal)]
    public void OrderThatMayBePaidBlocksASecondPaymentForAWhile(PaymentMethods method)
    {
        using var game = new PayingGame(method, canAskAboutOrders: false);
        string step = method == Hilla ? "store/hillapay/pay" : "zarinpal/consume";
        game.World.Faults.Add(new($"/payments/{step}") { Times = 2, LosesReply = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.Equal((1, true), (game.Payments.Count, MainContainer.PurchaseHandler!.WasBlockedByUnknownPayment));
        Assert.Equal(method, MainContainer.PurchaseHandler.ActiveMethod);
        game.World.Faults.Clear();
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.IsType<Sale>(game.Outcomes[^1]);
    }

    [Theory]
    [InlineData(Myket, StoreStep.Purchase)]
    [InlineData(Hilla, StoreStep.Purchase)]
    [InlineData(CafeBazaarBilling, StoreStep.Purchase)]
    [InlineData(Myket, StoreStep.Consume)]
    [InlineData(Hilla, StoreStep.Consume)]
    [InlineData(CafeBazaarBilling, StoreStep.Consume)]
    public void AnswerThatArrivesAfterTheTimeLimitStillGivesTheGoods(PaymentMethods method, StoreStep step)
    {
        using var game = new PayingGame(method, canAskAboutOrders: false);
        game.Switches[step] = StoreTrouble.AnswersLate;
        game.Buy();
        game.Run.Play(35);
        Assert.IsType<PurchaseError>(Assert.Single(game.Outcomes));
        game.Switches[step] = StoreTrouble.None;
        game.Run.Play(10);
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>Some stores reply twice, and don't say which order they mean.</summary>
    [Theory]
    [InlineData(Myket)]
    [InlineData(Hilla)]
    [InlineData(CafeBazaarBilling)]
    public void CancelThatIsReportedTwiceDoesNotEndAnEarlierPurchase(PaymentMethods method)
    {
        using var game = new PayingGame(method, canAskAboutOrders: false);
        game.Switches[StoreStep.Purchase] = StoreTrouble.AnswersLate;
        game.Buy();
        game.Run.Play(35);
        (game.Cancels, game.Switches[StoreStep.Purchase]) = (true, StoreTrouble.AnswersTwice);
        game.Buy(Catalogue.LoadCurrent().Singles[1].ToPurchase());
        game.PlayUntilShopIsIdle();
        game.Run.Play(10);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>
    /// While the player is paying for the second order, the store fails to consume the first one. It doesn't say to which order the failure
    /// belongs.
    /// </summary>
    [Fact]
    public void FailureOfAnotherOrderLosesNoPayment()
    {
        using var game = new PayingGame(Hilla, canAskAboutOrders: false);
        game.Switches[StoreStep.Consume] = StoreTrouble.Refuses;
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Switches[StoreStep.Purchase] = StoreTrouble.AnswersLate;
        var singles = Catalogue.LoadCurrent().Singles;
        game.Buy(singles[1].ToPurchase() with { Goods = singles[0].ToPurchase().Goods });
        game.Run.Play(1);
        game.Run.TellFocused(true);
        game.Run.Play(45);
        game.Switches[StoreStep.Consume] = StoreTrouble.None;
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(2, game.GrantedCount);
    }

    [Fact]
    public void StoreThatFailedToStartIsStartedAgainForItsPaidOrders()
    {
        using var game = new PayingGame(Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy();
        game.PlayUntilShopIsIdle();
        MainContainer.PurchaseHandler!.Dispose();
        game.Switches[StoreStep.Connect] = StoreTrouble.Refuses;
        MainContainer.PurchaseHandler = new IAPDeterminerController().GetActivePurchaseHandler();
        foreach (int granted in (int[])[0, 1])
        {
            game.Run.TellFocused(true);
            game.PlayUntilShopIsIdle();
            Assert.Equal(granted, game.GrantedCount);
            game.Switches[StoreStep.Connect] = StoreTrouble.None;
        }
        Assert.Null(game.FindMistake());
    }

    [Fact]
    public void PaymentIsKeptForMonthsAndWithoutANetwork()
    {
        using var game = new PayingGame(ZarinPal);
        game.World.Faults.Add(new("/payments/zarinpal/consume") { IsUnreachable = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.Get<Device>().IsOnline = false;
        game.Run.Clock.Shift(TimeSpan.FromDays(70));
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        game.World.Faults.Clear();
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>
    /// The reply to the payment is lost. This store can only be asked by consuming the payment, and the reply to that comes late.
    /// </summary>
    [Fact]
    public void LateAnswerAboutAnOpenOrderStillGivesTheGoods()
    {
        using var game = new PayingGame(Myket, canAskAboutOrders: false);
        game.World.Faults.Add(new("/payments/store/myket/pay") { Times = 1, LosesReply = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Switches[StoreStep.Consume] = StoreTrouble.AnswersLate;
        game.Run.TellFocused(true);
        game.Run.Play(45);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>A player could replace the real store by a false one that calls every payment consumed.</summary>
    [Fact]
    public void ConsumedPaymentIsVerifiedBeforeTheGoodsAreGiven()
    {
        using var game = new PayingGame(Myket, canAskAboutOrders: false);
        game.World.Faults.Add(new("/payments/store/myket/pay") { Times = 1, LosesReply = true });
        game.World.Faults.Add(new("/payments/myket/verify") { Status = 404 });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        Assert.Equal((1, 0), (game.Payments.Count, game.GrantedCount));
        game.World.Faults.Clear();
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    [Theory, MemberData(nameof(Gateways))]
    public void StoreThatCannotBeReachedGetsOnlyFewRequests(PaymentMethods method)
    {
        using var game = new PayingGame(method);
        game.World.Faults.Add(new("/payments/") { IsUnreachable = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        int before = game.World.ReceivedRequests.Count;
        game.Run.TellFocused(true);
        game.Run.Play(60);
        Assert.InRange(game.World.ReceivedRequests.Count - before, 0, 5);
    }

    /// <summary>
    /// Before the second purchase, the game asks about the first order, which consumes its payment. The reply comes only when the second
    /// order is paid.
    /// </summary>
    [Fact]
    public void LateAnswerAboutAnOpenOrderIsNotLostDuringTheNextPurchase()
    {
        using var game = new PayingGame(Myket, canAskAboutOrders: false);
        game.World.Faults.Add(new("/payments/store/myket/pay") { Times = 1, LosesReply = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        game.Switches[StoreStep.Consume] = StoreTrouble.AnswersLate;
        game.Buy();
        game.PlayUntil(() => game.Payments.Count == 2);
        game.Switches[StoreStep.Consume] = StoreTrouble.None;
        game.PlayUntilShopIsIdle();
        game.Run.Play(45);
        Assert.Null(game.FindMistake());
        Assert.Equal(2, game.GrantedCount);
    }

    /// <summary>
    /// This store can only be asked about the first order by consuming its payment. That request is still on its way when the second order
    /// is paid.
    /// </summary>
    [Fact]
    public void RequestAboutAnOpenOrderDuringTheNextPaymentLosesNothing()
    {
        using var game = new PayingGame(Myket, canAskAboutOrders: false);
        game.World.Faults.Add(new("/payments/store/myket/begin") { Times = 1, IsUnreachable = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        game.World.Faults.Add(new("/payments/store/myket/consume") { Times = 2, LateSeconds = 5 });
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, LateSeconds = 10 });
        game.Buy();
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        game.Run.TellFocused(true);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    [Fact]
    public void PaymentThatIsReportedAfterItsOrderWasGivenUpStillGivesTheGoods()
    {
        using var game = new PayingGame(CafeBazaarBilling, canAskAboutOrders: false);
        game.Switches[StoreStep.Purchase] = StoreTrouble.AnswersLate;
        game.Buy();
        game.Run.Play(35);
        game.Switches[StoreStep.Purchase] = StoreTrouble.None;
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.Play(10);
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>A store gives the money back if a payment isn't consumed. So the player must not have got the goods by then.</summary>
    [Theory, MemberData(nameof(Gateways))]
    public void NoGoodsAreGivenBeforeTheStoreHasConsumedThePayment(PaymentMethods method)
    {
        using var game = new PayingGame(method, canAskAboutOrders: false);
        game.World.Faults.Add(new(method == ZarinPal
            ? "/payments/zarinpal/consume" : $"/payments/store/{game.StoreName}/consume") { IsUnreachable = true });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.Clock.Shift(TimeSpan.FromMinutes(11));
        game.Run.TellFocused(true);
        game.PlayUntilShopIsIdle();
        Assert.Equal((0, 1), (game.GrantedCount, game.Refund()));
    }

    /// <summary>
    /// The store reports the end of the first purchase only when the second one is running, and doesn't say which order it means.
    /// </summary>
    [Theory]
    [InlineData(Myket, true)]
    [InlineData(Myket, false)]
    [InlineData(Hilla, true)]
    [InlineData(CafeBazaarBilling, true)]
    public void LateReportAboutAnEarlierPurchaseDoesNotEndTheCurrentOne(PaymentMethods method, bool isCancelled)
    {
        using var game = new PayingGame(method);
        game.Switches[StoreStep.Purchase] = StoreTrouble.AnswersLate;
        game.Cancels = isCancelled;
        game.Buy();
        game.PlayUntil(() => game.Outcomes.Count == 1);
        (game.Cancels, game.Switches.Cancels, game.Switches[StoreStep.Purchase]) = (false, false, StoreTrouble.None);
        if (!isCancelled) game.Buy();
        game.PlayUntilShopIsIdle();
        game.World.Faults.Add(new($"/payments/store/{game.StoreName}/begin") { LateSeconds = 14 });
        game.Buy(Catalogue.LoadCurrent().Singles[isCancelled ? 1 : 0]
            .ToPurchase() with { Goods = Catalogue.LoadCurrent().Singles[0].ToPurchase().Goods });
        game.Run.Play(45);
        game.World.Faults.Clear();
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        Assert.Equal(isCancelled ? 1 : 2, game.GrantedCount);
    }

    /// <summary>The store's reply names no order, and the store can't be asked afterwards.</summary>
    [Theory]
    [InlineData("""{"is_success":true}""", 0)]
    [InlineData("""{"is_success":false}""", 1)]
    public void ProductThatMayBePaidIsNotSoldAgainAtOnce(string reply, int soldAgain)
    {
        using var game = new PayingGame(Hilla, canAskAboutOrders: false);
        var gateway = game.NewGateway();
        MainContainer.PurchaseHandler!.Dispose();
        MainContainer.PurchaseHandler = new([gateway]);
        game.Switches[StoreStep.Purchase] = StoreTrouble.Hangs;
        game.Buy();
        game.Run.Play(1);
        ((IHillapayReceiver)gateway.PaymentPurchaseHandler!).paymentResult(reply);
        game.PlayUntilShopIsIdle();
        game.Switches[StoreStep.Purchase] = StoreTrouble.None;
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.Equal((2, soldAgain), (game.Outcomes.Count, game.Payments.Count));
        Assert.Equal(soldAgain == 0, MainContainer.PurchaseHandler.WasBlockedByUnknownPayment);
    }

    [Fact]
    public void PurchaseHasNoTimeLimitWhileTheStoresWindowIsOpen()
    {
        using var game = new PayingGame(Myket);
        game.Switches[StoreStep.Purchase] = StoreTrouble.AnswersLate;
        game.Buy();
        game.Run.TellFocused(false);
        game.Run.Play(45);
        Assert.IsType<Sale>(Assert.Single(game.Outcomes));
    }

    [Fact]
    public void OnlyPaymentPagesCanStillBePaidAfterLeavingThem()
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false, Cancels = true };
        MainContainer.PurchaseHandler!.Dispose();
        using var handler = MainContainer.PurchaseHandler = new([PaymentBuilders.ZarinPal(), PaymentBuilders.Hillapay()]);
        foreach (bool isPage in (bool[])[true, false])
        {
            game.Buy();
            game.Run.Play(1);
            game.Run.TellFocused(true);
            game.PlayUntilShopIsIdle();
            Assert.Equal(isPage, handler.IsStillPayable);
        }
    }

    [Fact]
    public void PlayerIsNotChargedAgainForAPaymentThatWasSettledUnseen()
    {
        using var game = new PayingGame(Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy();
        game.PlayUntilShopIsIdle();
        game.Run.TellFocused(true);
        game.PlayUntil(() => game.GrantedCount == 1);
        game.Buy();
        game.PlayUntilShopIsIdle();
        Assert.True(game.Outcomes is [PurchaseError.VerificationFailed, Sale]);
        Assert.Single(game.Payments);
        Assert.Empty(MainContainer.PurchaseHandler!.UnseenSales);
    }

    [Fact]
    public void PaymentPageWithACheaperProductGivesNoGoods()
    {
        using var game = new PayingGame(ZarinPal) { UsesTheBrowser = false };
        game.Buy(Catalogue.LoadCurrent().Singles[^1].ToPurchase());
        game.Run.Play(1);
        string address = game.Run.Get<Device>().LastOpenedAddress!.Replace("coins_6", "coins_1", StringComparison.Ordinal);
        Browser.Answer(game.World, address, pays: true);
        game.PlayUntilShopIsIdle();
        game.KillAndStart();
        game.PlayUntilShopIsIdle();
        Assert.Equal((1, 0, 0), (game.Payments.Count, game.GrantedCount, game.OpenOrders.Count));
    }

    [Fact]
    public void NoStoreSellsBelowTheListedPrice()
    {
        using var game = new PayingGame(Hilla);
        game.Buy(Catalogue.LoadCurrent().Singles[0].ToPurchase() with { PriceInToman = 1 });
        game.PlayUntilShopIsIdle();
        Assert.Equal((0, 0), (game.Payments.Count, game.GrantedCount));
    }

    [Theory]
    [InlineData(Myket, false)]
    [InlineData(Myket, true)]
    [InlineData(Hilla, true)]
    [InlineData(ZarinPal, true)]
    public void PaidOrdersSurviveTheDeletionOfThePlayersData(PaymentMethods method, bool isSettled)
    {
        using var game = new PayingGame(method);
        if (!isSettled) game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 401 });
        MainContainer.PurchaseHandler!.Purchase(Catalogue.LoadCurrent().Singles[0].ToPurchase(), null, null);
        game.PlayUntil(() => !MainContainer.PurchaseHandler!.IsBusy);
        Assert.Equal(isSettled, MainContainer.PurchaseHandler!.UnseenSales.Count == 1);
        var saves = new Wemble.Online.SaveSystemManager();
        game.Run.Root.Make("saves", o => o.Add(saves));
        saves.BeginAnew();
        game.Run.Get<Prefs>().FlushNow();
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    [Theory]
    [InlineData("""{"Buyer":"a","Orders":[{"Mod""", "a")]
    [InlineData("{}", null)]
    public void ShopWorksWithADamagedJournal(string text, string? buyer)
    {
        using var game = new PayingGame(Myket);
        game.Run.Get<Prefs>().Encrypted.Set(OrderJournal.Key, text);
        game.Run.Get<Prefs>().FlushNow();
        game.KillAndStart();
        if (buyer != null) Assert.Equal(buyer, game.Run.Get<OrderJournal>().Buyer);
        game.Buy();
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
    }

    /// <summary>The journal has the form of old versions, without times. This version of the game can't read one of its orders.</summary>
    [Fact]
    public void UnreadableOrderIsKeptAndDoesNotAffectOthers()
    {
        using var game = new PayingGame(Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy();
        game.PlayUntilShopIsIdle();
        var order = game.OpenOrders[0];
        string model = StoredJson.Write(order.Model);
        game.Run.Get<Prefs>().Encrypted.Set(OrderJournal.Key,
            $$"""{"Buyer":"{{order.Buyer}}","Orders":[{"Model":["from","tomorrow"],"Token":"t"},{"Model":{{model}},"Gateway":1,"Token":"","Buyer":"{{order.Buyer}}","IsConsuming":false}],"Untold":[]}""");
        game.Run.Get<Prefs>().FlushNow();
        game.KillAndStart();
        Assert.Null(game.FindMistake());
        Assert.Equal(1, game.GrantedCount);
        game.KillAndStart();
        Assert.Contains("tomorrow", game.Run.Get<Prefs>().Encrypted.Text(OrderJournal.Key), StringComparison.Ordinal);
    }

    [Fact]
    public void DamagedSaveLosesNoPurchase()
    {
        using var game = new PayingGame(Myket);
        for (int i = 0; i < 2; i++)
        {
            game.Buy();
            game.PlayUntilShopIsIdle();
        }
        game.Run.Get<Prefs>().CloseWithoutSaving();
        game.DamageSave();
        game.KillAndStart();
        Assert.NotNull(game.Run.Get<Prefs>().Damage);
        Assert.Null(game.FindMistake());
        Assert.Equal(2, game.GrantedCount);
    }

    [Fact]
    public void PaymentPageEscapesScriptsAndReturnsOnlyToTheGame()
    {
        using var world = World.Simulated(TimeProvider.System);
        static string Page(string token, string link) =>
            $"http://own.invalid/payments/zarinpal/pay?deepLink={link}&description=<script>x</script>&sku=coins_1&token={token}";
        string html = System.Text.Encoding.UTF8.GetString(Browser.Open(world, Page("AAAAAAAAAA", "")).Body);
        Assert.Contains("&lt;script&gt;", html, StringComparison.Ordinal);
        Assert.DoesNotContain("<script", html, StringComparison.Ordinal);
        Assert.Equal(200, Browser.Answer(world, Page("AAAAAAAAAA", "https://elsewhere.invalid/"), pays: true).Status);
        Assert.Contains(("Location", "hostdl://wemble?"),
            Browser.Answer(world, Page("BBBBBBBBBB", "hostdl://wemble?"), pays: true, sendsTwice: true).Headers);
    }
}
