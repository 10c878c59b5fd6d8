using Wemble.Events;
using Wemble.Gifts;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Stage;

namespace Wemble.Tests.Shop;

/// <summary>Every seller's own order, through a real gateway. What a kill leaves open is settled at the next start, before any map.</summary>
public class SellerKillTests
{
    static Run Run => Run.Current;
    static MiniSeasonPassContainer Mini => MainContainer.MiniSeasonPassContainer;
    static ProgressiveOfferContainer Peacock => Run.Get<ProgressiveOfferContainer>();

    /// <summary>All that are registered, but for the claw: its goods are drawn, and can't be counted by their coins.</summary>
    public static TheoryData<string> Kinds()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        return [.. run.Get<ShopSockets>().Sellers.InOrder.Select(seller => seller.Kind).Except([LuckyClawLogic.Seller])];
    }

    /// <summary>The requests take a few frames, so that there is a moment before and after every step.</summary>
    [Theory, MemberData(nameof(Kinds))]
    public void WhatIsPaidArrivesOnceWithItsSellersState(string kind)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/") { LateSeconds = .01 });
        var (purchase, isBought) = Offer(kind);
        Assert.Equal((kind, purchase.PriceInToman), (purchase.Seller, Product.Of(purchase.ProductId).price));
        // The game counts its purchases by their coins.
        purchase = purchase with { Goods = [new(RewardType.Coin, PayingGame.Coins)] };
        game.Run.Get<Prefs>().FlushNow();
        for (int moment = 0; game.Outcomes.Count == 0 && moment < 40; moment++)
        {
            int left = moment;
            game.Buy(purchase);
            game.PlayUntil(() => left-- == 0);
            game.KillAndStart();
            Assert.Null(game.Mistake(isRecorded: kind != DecorationEventSpecialOfferChecker.Seller));
            Assert.Equal(game.Payments.Count > 0, isBought());
        }
        Assert.IsType<Sale>(Assert.Single(game.Outcomes));
    }

    /// <summary>The garden that the player keeps gets it too, but no service hears of the same money twice.</summary>
    [Theory, MemberData(nameof(Kinds))]
    public void WhatWasPaidForInAnotherGardenIsNotReportedAgain(string kind)
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        var (purchase, isBought) = Offer(kind);
        var reports = new List<GameEvent>();
        Run.Get<EventJournal>().Added += reports.Add;
        Run.Get<OrderJournal>().TakeOver(new Dictionary<string, string> { ["paid_goods"] = StoredJson.Write(new[] { new { Id = "there", At = Run.Clock.Utc, Model = purchase } }) });
        MainContainer.PurchaseHandler!.TakeUpOpenOrders();
        game.Rest();
        Assert.True(isBought());
        Assert.Empty(reports);
    }

    [Fact]
    public void ATryOfTheClawThatIsSettledLateHandsItsBallToTheMap()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/store/myket/consume") { Times = 1, LosesReply = true });
        int coins = MainContainer.MetaInventory.CurrentCoin;
        Run.Get<LuckyClawLogic>().Start();
        game.Buy(Run.Get<LuckyClawLogic>().PaidTry());
        game.Rest();
        game.KillAndStart();
        game.Rest();
        int won = Assert.Single(MainContainer.PurchaseHandler!.LateSales).Debt.Left(RewardType.Coin);
        Assert.InRange(won, 500, 3000);
        game.Run.Get<Prefs>().FlushNow();
        game.KillAndStart();
        game.Rest();
        Assert.Equal((coins + won, 0), (MainContainer.MetaInventory.CurrentCoin, game.Open.Count));
    }

    [Fact]
    public void ThePremiumTrackIsNotChargedAgainAfterFurtherSteps()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        game.World.Faults.Add(new("/payments/myket/verify") { Times = 1, Status = 500 });
        game.Buy(Premium());
        game.Rest();
        Mini.Progress.Place = new(5, 0, 0, 0);
        game.Buy(Mini.Controller.Order());
        game.Rest();
        Assert.Equal((1, true), (game.Payments.Count, Mini.IsPremiumPurchased));
    }

    [Fact]
    public void ACardOfLastWeekLeavesThisWeeksChainAlone()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        var order = Feather();
        Peacock.Active.ID = "2";
        game.Buy(order);
        game.Rest();
        Assert.Equal((2, false), (game.Granted, Peacock.Active.Card("feather").IsBought));
    }

    [Fact]
    public void ASecondCardAddsItsDaysToTheFirst()
    {
        using var game = new PayingGame(PaymentMethods.Myket);
        foreach (int days in (int[])[1, 57])
        {
            game.Buy(Offer(SubscriptionSeller.Kind).Purchase);
            game.Rest();
            game.Run.Clock.Shift(TimeSpan.FromDays(days));
        }
        Assert.True(SubscriptionLogic.CanGetDailyReward());
        game.Run.Clock.Shift(TimeSpan.FromDays(2));
        Assert.False(SubscriptionLogic.CanBeClaim());
    }

    static (PurchaseModel Purchase, Func<bool> IsBought) Offer(string kind) => kind switch
    {
        ShopSeller.Kind or ShopSeller.OlderKind => (Catalogue.InForce().Singles[0].ToPurchase() with { Seller = kind }, SODatabase.IsPlayerConverted),
        "starter-pack" => Package(Run.Get<StartingPackage>(), SODatabase.StartingOffer),
        "special-offer" => Package(Run.Get<SpecialPackage>(), SODatabase.SpecialOffer),
        "regular-offer" => Package(Run.Get<RegularPackage>(), SODatabase.SpecialOffer),
        MultipleStepSpecialOfferLogic.Seller => Step(MultipleStepSpecialOfferLogic.Steps[0]),
        SubscriptionSeller.Kind => (SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!), SubscriptionLogic.CanBeClaim),
        InterstitialRemovalController.Seller => (Removal(), SODatabase.IsPlayerConverted),
        PiggyBankSeller.Kind => (PiggyBankSeller.Purchase(PiggyBankLogic.SelectPiggyStepModel()), () => PiggyBankPrefs.BuyCount > 0),
        GoldenTicket.Seller => (Ticket(), () => SeasonPassPref.IsVIP),
        MiniSeasonPassController.Seller => (Premium(), () => Mini.IsPremiumPurchased),
        ProgressiveOfferController.Seller => (Feather(), () => Peacock.Active.Card("feather").IsBought),
        ProgressiveOfferLogic.Seller => (SecondPack(), () => ProgressiveOfferPrefData.CurrentStage == 1),
        TreasureTaking.Seller => (TreasureTaking.OrderOf(EndlessTreasureLogic.Current.GetTreasures().First(card => !card.IsFree)), () => EndlessTreasurePrefs.TreasureIndex > 0),
        DecorationEventSpecialOfferChecker.Seller => (Blossoms(DecorationEventContainer.Current.Offer), () => DecorationEventContainer.Current.Prefs.IsEventSpecialOfferClaimed),
        _ => throw new ArgumentException($"Say here what '{kind}' sells."),
    };

    static (PurchaseModel, Func<bool>) Package(SpecialOffer offer, Func<string, OfferState> stateOf)
    {
        offer.Init();
        var deal = offer.Activate()!;
        return (SpecialOfferPurchaseManager.PurchaseOf(offer, deal), () => stateOf(deal.Model.id).Purchased.IsSet);
    }

    static (PurchaseModel, Func<bool>) Step(SOModel step) => (MultipleStepSpecialOfferLogic.PurchaseOf(step), () => MultipleStepSpecialOfferPref.IsPurchased(step.marketSku));

    static PurchaseModel Removal()
    {
        var removal = Run.Get<InterstitialRemovalController>();
        removal.RefreshConfig();
        return removal.Package;
    }

    static PurchaseModel Ticket()
    {
        SeasonPassLogic.StartSeason(Run.Clock.Now);
        return GoldenTicket.Order();
    }

    static PurchaseModel Premium()
    {
        Mini.Take(new() { StartTime = Run.Clock.Now, EndTime = Run.Clock.Now.AddDays(4) }, Run.Get<Assets>().Load<MiniSeasonPassDataModel>("data/LiveOps/MiniSeasonPass/Definition")!);
        return Mini.Controller.Order();
    }

    static PurchaseModel Feather()
    {
        var definition = Run.Get<Assets>().Load<ProgressiveOfferDataModel>("data/LiveOps/ProgressiveOffer/Definition")!;
        (Peacock.Active.Key, Peacock.Active.ID) = (definition.Key, "1");
        Peacock.Save();
        return Peacock.Controller.OrderOf(definition.SegmentsData[0].CardsData[1]);
    }

    static PurchaseModel SecondPack()
    {
        ProgressiveOfferModel.Current.SetEventPowerUpsConfigs();
        return ProgressiveOfferLogic.ToPurchase(ProgressiveOfferModel.Current.progressiveOfferCardModels[1]);
    }

    static PurchaseModel Blossoms(DecorationEventSpecialOfferChecker offer) => offer.OrderOf(offer.Config.rewardShopModel[0]);
}
