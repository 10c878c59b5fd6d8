using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Ui;

namespace Wemble.Tests.Passes;

public sealed class OfferChainTests : IDisposable
{
    const int Tuesday = 3, Wednesday = 4, VanScene = 20052, PeacockScene = 20061;

    readonly PassWeek week = new();

    public void Dispose() => week.Dispose();

    ProgressiveOfferContainer Offer => week.Run.Get<ProgressiveOfferContainer>();
    static MetaInventory Stock => MainContainer.MetaInventory;

    void AwaitScene(int id) => week.Until($"scene {id} plays", () =>
    {
        if (PassWeek.Top is { } other && other.GetType().Namespace != "Wemble.Passes") MainContainer.PopupManager.RemoveDialog(other);
        return MetaContainer.ScenarioPlayer!.Playing?.Id == id;
    });

    void Take(string card)
    {
        week.Tap(card);
        week.TakeGift();
        week.Run.Play(.8);
    }

    [Fact]
    public void FourCardsInTheirOrderGiveThePeacockAndEndTheOffer()
    {
        week.Start(Wednesday, level: 63);
        Assert.Equal(EventState.NotActive, Offer.ActivationState);

        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        int coins = Stock.CurrentCoin, gifts = Offer.PersistentDataModel.ActiveCardsData.Values.Sum(card => card.RewardItems.Coins());
        week.Tap("feather");
        Take("seed");
        Assert.Empty(week.Till.Paid);
        foreach (string card in new[] { "feather", "sip", "crown" }) Take(card);
        AwaitScene(PeacockScene);
        Assert.Equal(["peacock_feather_1", "peacock_crown_1"], week.Till.Paid.Select(order => order.ProductId));
        Assert.Equal((coins + gifts, EventState.NotActive), (Stock.CurrentCoin, Offer.ActivationState));

        week.Start(Wednesday + 7, level: 64);
        Assert.Equal(EventState.NotActive, Offer.ActivationState);
    }

    /// <summary>On Tuesday evening the offer is only announced.</summary>
    [Theory]
    [InlineData(null, EventState.NotActive)]
    [InlineData(Tuesday, EventState.NotActive)]
    [InlineData(Wednesday, EventState.Active)]
    public void InEnglishNoOfferStartsButAnActiveOneContinues(int? persianDay, EventState englishState)
    {
        if (persianDay is { } day)
        {
            week.Start(day, level: 64, hour: 19);
            week.Until("the offer is there", () => Offer.ActivationState != EventState.NotActive);
            if (day == Wednesday) week.WaitFor<ProgressiveOfferActivePopup>();
        }
        week.Start(Wednesday + 1, level: 64, before: _ => TranslationUtil.SetEnglish());
        week.Run.Play(5);
        Assert.Equal(englishState, Offer.ActivationState);
    }

    void TakeAllCardsAtOnce()
    {
        foreach (string card in new[] { "seed", "feather", "sip", "crown" }) Offer.StoredOffer.Take(card, Offer.AssetModel.CardModels);
        Offer.Save();
    }

    [Fact]
    public void DialogThatWaitsOpensBeforeThePeacocksScene()
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        MainContainer.PopupManager.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        TakeAllCardsAtOnce();
        week.WaitFor<TaskInboxPopup>();
        week.Run.Play(1);
        Assert.False(MetaContainer.ScenarioPlayer!.IsBusy);
        AwaitScene(PeacockScene);
    }

    /// <summary>The game was closed before the scene. At the next start, the server has replaced the offer before its end.</summary>
    [Theory]
    [InlineData("peacock")]
    [InlineData("parrot")]
    public void PaidPeacockIsGivenAlthoughTheServerHasANewOffer(string newKey)
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        TakeAllCardsAtOnce();
        week.Start(Wednesday + 1, level: 64, before: _ => Run.Current.Set<EventFeed>(new NewOffer(newKey)));
        AwaitScene(PeacockScene);
    }

    /// <summary>Replaces the server's offer of cards by another one for the same days.</summary>
    sealed class NewOffer(string key) : EventFeed
    {
        public override async Task<EventAnswer> Ask(string eventName)
        {
            var answer = await base.Ask(eventName);
            if (eventName != ProgressiveOfferDataModel.EventName) return answer;
            answer.ActiveEntry!.ID++;
            var payload = answer.ActiveEntry.EventDefinition.LiveOpsConfigs[0].PayLoad;
            payload[eventName] = payload[eventName].Replace("\"Key\":\"peacock\"", $"\"Key\":\"{key}\"");
            return answer;
        }
    }

    [Fact]
    public void OfferThatWasCompletedWhileTheClockWasAheadDoesNotReturn()
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        Take("seed");
        week.Start(Wednesday + 7, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        TakeAllCardsAtOnce();
        Offer.Controller.GiveGardenPrizeIfDue();
        week.Start(Wednesday + 1, level: 64);
        Assert.Equal(EventState.NotActive, Offer.ActivationState);
    }

    [Theory]
    [InlineData(3, 54)]
    [InlineData(7, 64)]
    public void OfferContinuesWithoutTheServerAndTheDuePeacockComesAfterItsEnd(int daysLater, int level)
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        Take("seed");

        week.Start(Wednesday + 1, level: 64, before: world => world.Faults.Add(new("event") { Status = 500 }));
        Assert.Equal((EventState.Active, true, true),
            (Offer.ActivationState, Offer.StoredOffer.SeenStartTask, Offer.StoredOffer.CanTake("feather")));
        TakeAllCardsAtOnce();

        week.Start(Wednesday + daysLater, level);
        AwaitScene(PeacockScene);
    }

    [Theory]
    [InlineData("empty", EventState.NotActive)]
    [InlineData("no key", EventState.Active)]
    [InlineData("half", EventState.Active)]
    public void FaultyAnswerDoesNotChangeTheStoredOffer(string trouble, EventState state)
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        Take("seed");
        week.Start(Wednesday + 1, level: 64, before: world => PassWeek.Trouble(world, trouble));
        Assert.Equal((state, true), (Offer.ActivationState, Offer.StoredOffer.CanTake("feather")));
    }

    /// <summary>The payment can be confirmed before the map opens. The list of the offer's cards isn't loaded then.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LastCardThatIsPaidInTheNextWeekStillGivesThePeacock(bool isSettledBeforeTheMap)
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        foreach (string card in new[] { "seed", "feather", "sip" }) Take(card);
        week.Till.LosesAnswers = true;
        week.Tap("crown");
        week.WaitFor<PurchaseFeedback>();
        var till = week.Till;
        int gift = Offer.PersistentDataModel.ActiveCardsData["crown"].RewardItems.Coins();

        week.Start(Wednesday + 7, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        if (isSettledBeforeTheMap) week.Start(Wednesday + 7, level: 64, hour: 14, before: _ => Settle(till, gift));
        else Settle(till, gift);
        AwaitScene(PeacockScene);
    }

    /// <summary>The player has signed in before the payment was confirmed. That garden has never had the offer.</summary>
    [Fact]
    public void LastCardThatIsPaidInAnotherGardenGivesThePeacockThere()
    {
        week.Start(Wednesday, level: 64);
        week.WaitFor<ProgressiveOfferActivePopup>();
        var order = Offer.Controller.OrderOf(Offer.PersistentDataModel.ActiveCardsData["crown"]);
        week.Start(Wednesday + 3, level: 64, before: _ => Run.Current.Get<Prefs>().Delete(ProgressiveOfferPersistentDataModel.PrefKey));
        MainContainer.PurchaseHandler!.Purchase(order, null, null);
        AwaitScene(PeacockScene);
    }

    static void Settle(Till till, int gift)
    {
        int coins = Belongings.AtNextStart.Coins;
        till.ConnectToGame();
        MainContainer.PurchaseHandler!.ResumeOpenOrders();
        Run.Current.Play(1);
        Assert.Equal(coins + gift, Belongings.AtNextStart.Coins);
    }

    [Fact]
    public void OfferCanBeSeenOnTuesdayEveningAndOpenedFromMidnightOn()
    {
        week.Start(Tuesday, level: 64, hour: 19);
        MainContainer.MiniSeasonPassContainer.PersistentDataModel.active = new();
        MainContainer.MiniSeasonPassContainer.UpdateActivation();
        week.Run.Play(1);
        MainContainer.PopupManager.RemoveAllDialogs();
        week.Tap("peacock");
        week.Hand.TryTap("accept");
        week.WaitFor<ProgressiveOfferPreActivePopup>();
        week.Run.Clock.Shift(TimeSpan.FromHours(5));
        week.Run.Play(.1);
        MainContainer.PopupManager.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        week.Tap("accept");
        Assert.IsType<ProgressiveOfferActivePopup>(Assert.Single(week.Run.Root.FindAllBelow<BasePopup>()));  // the other dialog still waits
    }

    [Fact]
    public void OfferWithoutASegmentOrACardIsFaulty()
    {
        ProgressiveOfferCardAssetModel[] chain =
            [new("a", ProgressiveOfferCardType.Gift, ""), new("prize", ProgressiveOfferCardType.Special, "")];
        var data = new ProgressiveOfferDataModel { SegmentsData = [new() { SegmentID = 10, CardsData = [new() { Key = "a" }] },
            new() { SegmentID = 11 }] };
        Assert.Equal([null, "segment 11 lacks the card 'a'", "segment 12 is missing"], Enumerable.Range(10, 3)
            .Select(id => data.FindFault([id], chain)));
    }

    [Fact]
    public void ThreePacksInTheirOrderGiveTheVan()
    {
        week.Start(day: 0, level: 16, before: _ =>
        {
            StoryRehearsal.StartAt(10013);
            ProgressiveOfferServerConfig.Get().isActive = true;
            ProgressiveOfferPrefData.TutorialSeen = true;
        });
        MainContainer.PopupManager.RemoveAllDialogs();
        week.Tap("three packs");
        week.WaitFor<ProgressiveOfferPopup>();
        int coins = Stock.CurrentCoin;
        week.Tap("pack 1");
        Assert.Empty(week.Till.Paid);
        Take("pack 0");
        week.Till.Refuses = true;
        week.Tap("pack 1");
        week.WaitFor<PurchaseFeedback>().CloseSelf();
        Assert.Equal(0, ProgressiveOfferPrefData.CurrentStage);
        week.Till.Refuses = false;
        Take("pack 1");
        Take("pack 2");
        AwaitScene(VanScene);
        int gifts = ProgressiveOfferModel.Current.progressiveOfferModelConfig.configs[0].Goods()
            .Coins() + week.Till.Paid.Sum(order => order.Goods.Coins());
        Assert.Equal((3, coins + gifts, week.Till.Paid.Sum(order => order.PriceInToman)),
            (ProgressiveOfferPrefData.CurrentStage, Stock.CurrentCoin, SODatabase.GetSpecialOfferUserPaidAmountUntilNow()));
    }

    [Fact]
    public void VansSceneStartsAtTheNextStartIfTheThirdPackIsStored()
    {
        week.Start(day: 0, level: 16, before: _ => ProgressiveOfferPrefData.CurrentStage = 2);
        AwaitScene(VanScene);
        Assert.Equal(3, ProgressiveOfferPrefData.CurrentStage);
    }

    [Theory]
    [InlineData(false, 0, 0, "three_packs_1a")]
    [InlineData(true, 99, 1, "three_packs_1b")]
    [InlineData(true, 150, 2, "three_packs_1b")]
    public void BuyersAreGroupedByWhatTheyPaid(bool hasPaid, int paid, int group, string sku)
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        var model = ProgressiveOfferModel.Current;
        (model.progressiveOfferModelConfig.groupsThreshold, AdjustPref.FirstPurchaseCoinSended) = ([100, 200], hasPaid);
        SODatabase.AddSpecialOfferUserPaidAmountUntilNow(paid);
        Stored.Set("Progressive_Offer_Group", 7);  // a damaged value, so the group is decided again
        model.SetEventPowerUpsConfigs();
        Assert.Equal((group, sku), (ProgressiveOfferPrefData.UserGroup, model.progressiveOfferCardModels[1].MarketSku));
    }
}
