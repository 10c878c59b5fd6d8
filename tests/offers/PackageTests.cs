using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Offers;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Offers;

public sealed class PackageTests : IDisposable
{
    readonly OfferGame game = new();

    StartingPackage Starter => game.Run.Get<StartingPackage>();
    RegularPackage Regular => game.Run.Get<RegularPackage>();
    SpecialPackage Special => game.Run.Get<SpecialPackage>();
    static bool RegularRuns => SODatabase.CurrentActiveRegularOffer() is { } model && SODatabase.SpecialOffer(model.id).Active.IsSet;

    public void Dispose() => game.Dispose();

    void BeginRegularOffers()
    {
        SODatabase.StartingOffer("").Expire();
        OfferGame.Enter();
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(10, false)]
    public void PlayerWhoLeavesRightAfterPayingSeesTheConfirmationAtTheNextStart(double seconds, bool isTold)
    {
        Checkout.Buy(new("season_golden_ticket", 99_000));
        game.Run.Play(seconds);
        for (int starts = 0; starts < 2; starts++)
        {
            game.Restart();
            game.Run.Play(10);
            Assert.Equal(isTold && starts == 0, game.Map.Hand.Sees(LocalizationTerms.General.Purchase.Success));
        }
    }

    [Fact]
    public void StarterPackComesAtTheStartAfterItsLevelAndThenARegularOffer()
    {
        MapScene.Inventory.LastLevel = 19;
        OfferGame.Enter();
        Assert.False(SODatabase.StartingOffer("").Active.IsSet);

        game.Restart();
        var popup = game.WaitFor<StartingPackagePopup>();
        Assert.Equal([2, 4], popup.Object.FindAllBelow<Wemble.Host.RowBox>().Where(row => row.Object.Name == "things")
            .Select(row => row.Object.Children.Count));
        Assert.False(game.HasIcon("starter-pack"));
        game.Tap("close");
        Assert.True(game.HasIcon("starter-pack"));

        game.Restart(hoursLater: 49);
        game.WaitFor<RegularPackagePopup>();
        Assert.Equal((true, false), (Starter.Rest(), game.HasIcon("starter-pack")));
    }

    [Fact]
    public void RegularOfferComesIfTheServerSwitchesOffTheStarterPack()
    {
        ABTestRepository.StarterPackActivision.Set(0);
        MapScene.Inventory.LastLevel = 30;
        game.Restart();
        game.WaitFor<RegularPackagePopup>();
        Assert.False(SODatabase.StartingOffer("").Active.IsSet);
    }

    [Fact]
    public void NewOfferWaitsForOtherGreetings()
    {
        SODatabase.StartingOffer("").Expire();
        MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);
        game.Restart();
        game.WaitFor<Wemble.Gifts.DailyRewardPopup>();
        MapScene.Popups.RemoveLastDialog();
        game.WaitFor<RegularPackagePopup>();
    }

    [Theory]
    [InlineData(47, true)]
    [InlineData(49, false)]
    public void DelayedGreetingStillSellsThePackUnlessItHasEnded(double hours, bool sells)
    {
        Starter.Activate();
        MetaPopupWrapper.RequestToShowPopup(PopupName.SpecialOffer);
        game.Restart(hours);
        game.Run.Play(2);
        Assert.Equal(sells, MapScene.Popups.Top is StartingPackagePopup);
        if (!sells) return;
        game.Tap("buy");  // shows the price at once
        Assert.Empty(game.Till.Paid);
        game.Tap("buy");
        Assert.IsType<GiftUnpackerPopup>(MapScene.Popups.Top);
        var model = Starter.GetModel()!;
        Assert.Equal(((int)model.finalPrice, true, false),
            (game.Till.Paid.Single().PriceInToman, Starter.Rest(), game.HasIcon("starter-pack")));
        Assert.Equal(model.price, PurchaseDataManager.GetPurchaseList()[^1].PurchasePrice);
        Assert.Equal((model.packageValue, (int)model.finalPrice, true),
            (SODatabase.GetUserValue(), SODatabase.GetSpecialOfferUserPaidAmountUntilNow(), SODatabase.IsPlayerConverted()));
    }

    /// <summary>Starts two offers. The dialog of the special one is open, and that of the regular one waits.</summary>
    void BeginTwoOffers()
    {
        SOPopUp.Request(Special, Special.Activate()!);
        BeginRegularOffers();
        game.Run.Play(2);
    }

    [Fact]
    public void NextOfferOpensWhenTheDialogOfACancelledPurchaseHasClosed()
    {
        BeginTwoOffers();
        game.Till.Refuses = true;
        game.Tap("buy");
        Assert.IsType<PurchaseFeedback>(MapScene.Popups.Top).CloseSelf();
        Assert.IsType<SpecialPackagePopup>(Assert.Single(game.Run.Root.FindAllBelow<BasePopup>()));
        game.Run.Play(.4);
        game.Tap("close");
        Assert.IsType<RegularPackagePopup>(Assert.Single(game.Run.Root.FindAllBelow<BasePopup>()));
    }

    [Fact]
    public void NextOfferHasItsIconAfterAPurchaseThatRemovesItsDialog()
    {
        BeginTwoOffers();
        game.Tap("buy");
        Assert.IsType<GiftUnpackerPopup>(Assert.Single(game.Run.Root.FindAllBelow<BasePopup>()));
        Assert.False(game.HasIcon("regular-offer"));
        MapScene.Popups.RemoveLastDialog();
        Assert.True(game.HasIcon("regular-offer"));
    }

    [Fact]
    public void EachRegularOfferHasItsTurnBeforeOneRepeats()
    {
        BeginRegularOffers();
        var seen = new List<string>();
        for (int i = 0; i < 6; i++)
        {
            SODatabase.RegularOfferSleeping.Reset();
            seen.Add(Regular.Activate()!.Model.id);
            game.Later(hours: 25);
            Regular.Init();
        }
        Assert.All(seen.Chunk(3), round => Assert.Equal(["regular_1a", "regular_1b", "regular_1c"], round.Order()));
    }

    [Fact]
    public void AfterARegularOfferSessionsCountOnceARunUntilThePlayerIsStuck()
    {
        MapScene.Inventory.CurrentCoin = 5000;
        BeginRegularOffers();
        game.Later(hours: 25);
        for (int i = 0; i < 6; i++) OfferGame.Enter();
        Assert.Equal((1, false), (SODatabase.SessionsFromLastLevelProgress.Value, RegularRuns));
        Assert.Equal(0, SODatabase.SessionsFromLastRegularOffer.Value);  // not counted yet: the first offer came without a reason
        SODatabase.SessionsFromLastLevelProgress.Set(9);
        game.Restart();
        Assert.True(RegularRuns);
        game.Restart(hoursLater: 25);  // the offer that had a reason has ended
        Assert.Equal((1, false), (SODatabase.SessionsFromLastRegularOffer.Value, RegularRuns));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void SuccessfulPlayersGetAnOfferAboutOnceAWeek(int startsADay)
    {
        MapScene.Inventory.LastLevel = 20;
        MapScene.Inventory.CurrentCoin = 5000;
        SODatabase.StartingOffer("").Expire();
        SODatabase.CountsSessionsForRegularOffers.Set();  // an earlier offer had a reason
        var offers = new HashSet<DateTimeOffset>();
        for (int start = 0; start < 35 * startsADay; start++)
        {
            game.Restart(hoursLater: 24.0 / startsADay);
            if (RegularRuns) offers.Add(SODatabase.SpecialOffer(SODatabase.CurrentActiveRegularOffer()!.id).Start.Value);
            MapScene.Inventory.LastLevel++;
        }
        Assert.InRange(offers.Count, 4, 7);
    }

    [Theory]
    [InlineData(899, 11, 2, false)]
    [InlineData(899, 12.1, 1, false)]
    [InlineData(899, 12.1, 2, true)]
    [InlineData(900, 12.1, 2, false)]
    public void PlayersWithoutCoinsAndToolsGetAnOfferAfterAWhile(int coins, double hours, int sessions, bool comes)
    {
        BeginRegularOffers();
        (MapScene.Inventory.CurrentCoin, MapScene.Inventory.Trowel, MapScene.Inventory.Rake,
            MapScene.Inventory.WaterPipe) = (coins, 0, 0, 0);
        game.Later(hours: 25);
        OfferGame.Enter();
        OfferGame.Enter();
        game.Later(hours);
        SODatabase.SessionsAfterPocketEmpty.Set(sessions);
        OfferGame.Enter();
        Assert.Equal(comes, RegularRuns);
    }

    [Fact]
    public void LateOrderGivesItsGoodsAndDoesNotEndANewerOffer()
    {
        BeginRegularOffers();
        var old = Regular.DealOf(Regular.GetModel()!);
        game.Till.LosesAnswers = true;
        game.Buy(Regular, old);
        game.Later(hours: 25);
        Regular.Init();
        var newer = Regular.Activate()!;
        game.FinishOpenOrders();
        Assert.Equal((old.Model.gold, newer.Model.id, true),
            (MainContainer.OwedRewards.AmountLeft(RewardType.Coin), Regular.GetModel()!.id, RegularRuns));
    }

    [Fact]
    public void ActiveSpecialOfferStaysTheSameWhenThePlayerBuysSomethingElse()
    {
        int gold = Special.Activate()!.Model.gold;
        AdjustPref.FirstPurchaseCoinSended = true;
        OfferGame.Enter();
        Assert.True(game.HasIcon("special-offer"));
        game.Tap("special-offer");
        game.Tap("buy");
        Assert.Equal(("special_new", gold), (game.Till.Paid.Single().ProductId, MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
        Assert.True(SODatabase.SpecialOffer("special_new").Purchased.IsSet);
        Assert.False(game.HasIcon("special-offer"));
    }

    [Fact]
    public void OfferFromTheServerIsPreferredAndItsHoursBecomeMinutes()
    {
        int gold = Starter.GetModel()!.gold;
        SODatabase.SaveSpecialOfferModel("starter_new", """{ "id": "starter_new", "ih": 2, "bo": 3, "unknown": 1 }""");
        Assert.Equal([new RewardItem(RewardType.InfiniteHeart, 120), new(RewardType.Bomb, 3)], Starter.GetModel()!.Goods());
        SODatabase.SaveSpecialOfferModel("starter_new", """{ "ih": "many" }""");
        Assert.Equal(gold, Starter.GetModel()!.gold);
    }

    [Theory]
    [InlineData(3, 1)]
    [InlineData(0, 0)]
    public void EverySecondDecreaseLowersTheTier(int tier, int afterFour)
    {
        SODatabase.SetUserValue(tier);
        for (int i = 0; i < 4; i++) SODatabase.DecreaseUserValue();
        Assert.Equal(afterFour, SODatabase.GetUserValue());
    }

    [Theory]
    [InlineData(3725, "۰۱:۰۲:۰۵", "۰۱:۰۲:۰۵")]
    [InlineData(90_000, "۱ روز", "۲۵:۰۰:۰۰")]
    public void OnlyTheStarterPackShowsItsTimeInDays(int seconds, string starter, string regular)
    {
        var left = TimeSpan.FromSeconds(seconds);
        Assert.Equal((starter, regular),
            (PersianUtil.ToLocalizeNumbers(OfferIcons.DaysOrClock(left)), PersianUtil.ToLocalizeNumbers(OfferIcons.HoursClock(left))));
    }
}
