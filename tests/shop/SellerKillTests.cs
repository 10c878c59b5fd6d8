using Wemble.Events;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Stage;

namespace Wemble.Tests.Shop;

/// <summary>
/// Buys something from each seller through a real gateway. If the game is killed during the purchase, the next start must settle the order,
/// before the map opens.
/// </summary>
public class SellerKillTests
{
    static Run Run => Run.Current;
    static MiniSeasonPassContainer Mini => MainContainer.MiniSeasonPassContainer;
    static ProgressiveOfferContainer Peacock => Run.Get<ProgressiveOfferContainer>();

    /// <summary>All sellers except the claw: its prizes are random, so the tests can't count their coins.</summary>
    public static TheoryData<string> Sellers()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        return [.. Ware.Sellers.Except([LuckyClawLogic.Seller])];
    }

    /// <summary>Requests take a few frames here, so that the game can be killed before and after each step of a purchase.</summary>
    [Theory, MemberData(nameof(Sellers))]
    public void PaidGoodsArriveOnceTogetherWithTheSellersState(string seller)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/") { LateSeconds = .01 });
        var (purchase, isBought) = Ware.Of(seller)!;
        Assert.Equal((seller, purchase.PriceInToman), (purchase.Seller, Product.Of(purchase.ProductId).price));
        // PayingGame finds out from the player's coins how often the goods were given.
        purchase = purchase with { Goods = [new(RewardType.Coin, PayingGame.BoughtCoins)] };
        PiggyBankPrefs.CoinCount = 0;  // otherwise the purchase would also bring the coins that were saved in it
        game.Run.Get<Prefs>().FlushNow();
        for (int moment = 0; game.Outcomes.Count == 0 && moment < 40; moment++)
        {
            int left = moment;
            game.Buy(purchase);
            game.PlayUntil(() => left-- == 0);
            game.KillAndStart();
            Assert.Null(game.FindMistake(isRecorded: seller != DecorationEventSpecialOfferChecker.Seller));
            Assert.Equal(game.Payments.Count > 0, isBought());
        }
        Assert.IsType<Sale>(Assert.Single(game.Outcomes));
    }

    /// <summary>
    /// The player has paid in one garden and keeps another one. That garden gets the goods too, but the purchase must not be reported
    /// again.
    /// </summary>
    [Theory, MemberData(nameof(Sellers))]
    public void PurchaseFromAnotherGardenIsNotReportedAgain(string seller)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        var (purchase, isBought) = Ware.Of(seller)!;
        var reports = new List<GameEvent>();
        Run.Get<EventJournal>().Added += reports.Add;
        Run.Get<OrderJournal>()
            .ReopenPaidOrdersOf(new Dictionary<string, string> { ["paid_goods"] =
            StoredJson.Write(new[] { new { Id = "there", At = Run.Clock.Utc, Model = purchase } }) });
        MainContainer.PurchaseHandler!.ResumeOpenOrders();
        game.PlayUntilShopIsIdle();
        Assert.True(isBought());
        Assert.Empty(reports);
    }

    /// <summary>
    /// Buys the same thing twice in a row, as players can from two open payment pages, and once more when its event is long over. Each
    /// payment must bring something.
    /// </summary>
    [Theory, MemberData(nameof(Sellers)), InlineData(LuckyClawLogic.Seller)]
    public void EachPaymentGivesThePlayerSomething(string seller)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        var purchase = Ware.Of(seller)!.Purchase;
        foreach (int days in (int[])[0, 0, 50])
        {
            game.Run.Clock.Shift(TimeSpan.FromDays(days));
            Ware.StartAndEndOffers();
            var had = Holdings.Now;
            game.Buy(purchase);
            game.PlayUntilShopIsIdle();
            Assert.True(Holdings.Now.HasMoreThan(had), $"{purchase.ProductId} after {days} days");
        }
    }

    [Fact]
    public void LatePaidTryOfTheClawShowsItsBallOnTheMap()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/store/myket/consume") { Times = 1, LosesReply = true });
        int coins = MainContainer.MetaInventory.CurrentCoin;
        Run.Get<LuckyClawLogic>().Start();
        game.Buy(Run.Get<LuckyClawLogic>().CreateOrder());
        game.PlayUntilShopIsIdle();
        game.KillAndStart();
        game.PlayUntilShopIsIdle();
        int won = Assert.Single(MainContainer.PurchaseHandler!.UnseenSales).OwedGoods.AmountLeft(RewardType.Coin);
        Assert.InRange(won, 500, 3000);
        game.Run.Get<Prefs>().FlushNow();
        game.KillAndStart();
        game.PlayUntilShopIsIdle();
        Assert.Equal((coins + won, 0), (MainContainer.MetaInventory.CurrentCoin, game.OpenOrders.Count));
    }

    [Fact]
    public void PremiumTrackIsNotChargedAgainAfterFurtherSteps()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy(Ware.Of(MiniSeasonPassController.Seller)!.Purchase);
        game.PlayUntilShopIsIdle();
        Mini.Progress.PlaceOnTrack = new(5, 0, 0, 0);
        game.Buy(Mini.Controller.Order());
        game.PlayUntilShopIsIdle();
        Assert.Equal((1, true), (game.Payments.Count, Mini.IsPremiumPurchased));
    }

    [Fact]
    public void LateCardOfLastWeekDoesNotChangeThisWeeksOffer()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        var order = Ware.Of(ProgressiveOfferController.Seller)!.Purchase;
        Peacock.StoredOffer.ID = "2";
        game.Buy(order);
        game.PlayUntilShopIsIdle();
        Assert.Equal((2, false), (game.GrantedCount, Peacock.StoredOffer.IsTaken("feather")));
    }

    [Fact]
    public void SecondSubscriptionAddsItsDaysToTheFirst()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        foreach (int days in (int[])[1, 57])
        {
            game.Buy(Ware.Of(SubscriptionSeller.Seller)!.Purchase);
            game.PlayUntilShopIsIdle();
            game.Run.Clock.Shift(TimeSpan.FromDays(days));
        }
        Assert.True(SubscriptionLogic.CanGetDailyReward());
        game.Run.Clock.Shift(TimeSpan.FromDays(2));
        Assert.False(SubscriptionLogic.CanBeClaim());
    }
}
