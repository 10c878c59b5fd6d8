using System.Text.Json.Nodes;
using Wemble.ContentBuilder;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Passes;
using Wemble.Ui;
using static Wemble.Foundation.RewardType;

namespace Wemble.Tests.Passes;

public sealed class MiniPassTests : IDisposable
{
    readonly PassWeek week = new();

    public void Dispose() => week.Dispose();

    static MiniSeasonPassContainer Pass => MainContainer.MiniSeasonPassContainer;
    static MetaInventory Stock => MainContainer.MetaInventory;
    static List<MiniSeasonPassStepModel> Steps => Pass.Definition.MiniSeasonPassStepModels;

    void Join(PassPlace place, bool isPremium = false)
    {
        week.Start(day: 0, level: 55);
        Assert.True(Pass.IsCurrentlyActivated);
        (Pass.Progress.PlaceOnTrack, Pass.Progress.isIntroShown, MiniSeasonPassPref.IsMetaTutorialDone) = (place, true, true);
        if (isPremium) Pass.Controller.IncreaseHeartAndSetAsPurchased();
        Pass.Save();
        week.Run.Play(1);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    void OpenStall()
    {
        week.Tap("mini pass");
        var stall = week.WaitFor<MiniSeasonPassMainPopup>();
        week.Until("the medals are in the bar", () => !stall.IsUpdatingUi);
        week.Run.Play(.2);
    }

    void FinishLessons()
    {
        for (int i = 0; i < 60 && !MiniSeasonPassPref.IsMetaTutorialDone; i++)
        {
            week.Run.Play(.5);
            if (Spotlight.Shown is { } light) week.Hand.TapAt(light.PlaceToClick);
            else week.Hand.TryTap("go on");
        }
    }

    [Fact]
    public void MiniPassStartsAtLevel55WithItsIntroAndItsLessonsOnce()
    {
        week.Start(day: 0, level: 54);
        Assert.False(Pass.IsCurrentlyActivated);

        week.Start(day: 0, level: 55);
        week.WaitFor<MiniSeasonPassIntroPopup>();
        int coins = Stock.CurrentCoin;
        week.Tap("go on");
        FinishLessons();
        Assert.Equal((true, coins + Steps[0].freeCardModel.Rewards().Coins()), (MiniSeasonPassPref.IsMetaTutorialDone, Stock.CurrentCoin));

        week.Start(day: 1, level: 55);
        Assert.Equal((true, true), (Pass.IsCurrentlyActivated, Pass.Progress.isIntroShown));
    }

    /// <summary>The language also changes when the player signs in at an English computer.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void InEnglishNoMiniPassStartsButAPaidOneContinues(bool hasBegun)
    {
        if (hasBegun) Join(default, isPremium: true);
        else week.Start(day: 0, level: 54);  // the pass is stored, and the player's level is too low
        week.Start(day: 1, level: 55, before: _ =>
        {
            TranslationUtil.SetEnglish();
            MiniSeasonPassPref.NotClaimedRewards = [new(Coin, 70)];  // from an earlier week
        });
        week.WaitFor<MiniSeasonPassClaimPopup>();
        week.Run.Play(5);
        Assert.Equal((hasBegun, hasBegun), (Pass.IsCurrentlyActivated, Pass.IsPremiumPurchased));
    }

    [Fact]
    public void IntroOfTheMiniPassFollowsTheOtherGreetings()
    {
        week.Start(day: 0, level: 54);  // shows the greetings of the teams, so that they don't come in the next start
        week.Start(day: 0, level: 55, before: _ => MetaPopupWrapper.RequestToShowPopup(PopupName.TaskManagerPopup));
        week.WaitFor<TaskInboxPopup>().CloseSelf();
        week.WaitFor<MiniSeasonPassIntroPopup>();
    }

    /// <summary>The computer was asleep, and the player's click comes in the first frame after that.</summary>
    [Fact]
    public void PassThatHasEndedBehindItsIntroDoesNotOpen()
    {
        week.Start(day: 0, level: 55);
        week.WaitFor<MiniSeasonPassIntroPopup>();
        week.Run.Clock.Shift(TimeSpan.FromDays(5));
        week.Hand.Tap("go on");
        week.Run.Play(.6);
        Assert.IsNotType<MiniSeasonPassMainPopup>(PassWeek.Top);
    }

    [Fact]
    public void DialogThatWaitsDuringTheIntroOpensAfterThePass()
    {
        week.Start(day: 0, level: 55);
        week.WaitFor<MiniSeasonPassIntroPopup>();
        MainContainer.PopupManager.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        week.Tap("go on");
        Assert.IsType<MiniSeasonPassMainPopup>(Assert.Single(week.Run.Root.FindAllBelow<BasePopup>()));
        FinishLessons();
        Assert.IsType<MiniSeasonPassMainPopup>(PassWeek.Top).CloseSelf();
        week.WaitFor<TaskInboxPopup>();
    }

    /// <summary>The map removes the pass's screen when the pass ends, even during the lessons.</summary>
    [Fact]
    public void WaitingDialogsOpenOneByOneAfterInterruptedLessons()
    {
        week.Start(day: 0, level: 55);
        week.WaitFor<MiniSeasonPassIntroPopup>();
        week.Tap("go on");
        week.Until("the lessons have begun", () => Spotlight.Shown != null);
        var popups = MainContainer.PopupManager;
        for (int i = 0; i < 2; i++) popups.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        popups.RemoveDialog(Assert.IsType<MiniSeasonPassMainPopup>(PassWeek.Top));
        week.Run.Step();
        Assert.IsType<TaskInboxPopup>(Assert.Single(week.Run.Root.FindAllBelow<BasePopup>()));
    }

    [Theory]
    [InlineData(4, 3, 4, 5, 2, 0)]
    [InlineData(12, 0, 12, 13, 0, 1)]
    [InlineData(12, 0, 40, 14, 4, 3)]
    public void CollectedMedalsAreStoredInTheBarBeforeTheAnimation(int step, int points, int collected, int stepAfter, int pointsAfter,
        int stack)
    {
        Join(new(step, points, collected, 0));
        week.Tap("mini pass");
        week.Hand.TryTap("close");
        week.Run.Play(.4);
        Assert.IsType<MiniSeasonPassMainPopup>(PassWeek.Top);
        Pass.LoadPersistentData();
        Assert.Equal(new(stepAfter, pointsAfter, 0, stack), Pass.Progress.PlaceOnTrack);
    }

    [Fact]
    public void PremiumGivesEightHeartsAndItsCardsOnce()
    {
        Join(new(1, 0, 0, 0));
        OpenStall();
        int coins = Stock.CurrentCoin;
        week.Tap("premium 1");
        Assert.IsType<MiniSeasonPassMainPopup>(PassWeek.Top);
        week.Tap("ticket");
        week.Tap("buy");
        week.WaitFor<SeasonPassRewardItemPopup>();
        week.Tap("go on");
        week.Run.Play(1);
        week.WaitFor<MiniSeasonPassMainPopup>();
        week.Run.Play(1);
        week.Tap("premium 1");
        week.TakeGift();
        week.Run.Play(.5);
        week.Tap("premium 1");
        Assert.Equal((8, coins + Steps[1].premiumCardModel.Rewards().Coins()), (Stock.GetMaxHeart(), Stock.CurrentCoin));
        Assert.IsType<MiniSeasonPassMainPopup>(PassWeek.Top);

        week.Start(day: 1, level: 55);
        Assert.Equal(8, Stock.GetMaxHeart());
        week.Start(day: 4, level: 55);
        Assert.Equal(5, Stock.GetMaxHeart());
    }

    [Fact]
    public void BothTicketsSurviveARestartAndTheirHeartsDoNotAddUp()
    {
        Join(default, isPremium: true);
        Wemble.Stage.SeasonActs.Join(week.Run);
        Wemble.Shop.Checkout.Buy(GoldenTicket.Order());
        week.WaitFor<PurchaseFeedback>();
        SeasonGifts.Claim(SeasonPassConfig.Local.SeasonPassStepInfos[0], isVip: true);
        Assert.Equal(8, Stock.GetMaxHeart());

        foreach (int day in new[] { 1, 4 })
        {
            week.Start(day, level: 55);
            Assert.Equal((8, true, day == 1), (Stock.GetMaxHeart(), SeasonPassPref.IsVIP, Pass.IsPremiumPurchased));
        }
    }

    /// <summary>The season's ticket already gives as many hearts, so no dialog about hearts confirms the purchase.</summary>
    [Fact]
    public void ATicketThatBringsNoHeartsIsConfirmedToo()
    {
        Join(default);
        Wemble.Stage.SeasonActs.Join(week.Run);
        SeasonPassLogic.ClaimVip();
        SeasonGifts.Claim(SeasonPassConfig.Local.SeasonPassStepInfos[0], isVip: true);
        OpenStall();
        week.Tap("ticket");
        week.Tap("buy");
        week.WaitFor<SeasonPassRewardItemPopup>();
        week.Tap("go on");
        week.WaitFor<MiniSeasonPassMainPopup>();
        Assert.Equal((true, 8), (Pass.IsPremiumPurchased, Stock.GetMaxHeart()));
    }

    /// <summary>The first golden gift is a card for more moves and eight hearts.</summary>
    [Fact]
    public void GiftOfHeartsIsAnnouncedAlsoIfThePlayerHasAsMany()
    {
        Join(default, isPremium: true);
        Wemble.Stage.SeasonActs.Join(week.Run);
        SeasonPassLogic.ClaimVip();
        SeasonPassMainPopup.Open();
        week.Tap("golden 0");
        for (int part = 0; part < 2; part++)
        {
            week.WaitFor<SeasonPassRewardItemPopup>();
            week.Tap("go on");
        }
        Assert.IsType<SeasonPassMainPopup>(PassWeek.Top);
    }

    [Fact]
    public void PaidHeartsDoNotWaitForThePicturesOnAnotherComputer()
    {
        Join(default, isPremium: true);
        Stock.Heart = 7;
        week.Start(day: 0, level: 55, hour: 12.1, before: world =>
        {
            Run.Current.Get<Catalogue>().ClearCache("MiniSeasonPass");
            world.Faults.Add(new("/packs") { LateSeconds = 9 });
        });
        Assert.Equal((false, 8, 7), (Pass.IsCurrentlyActivated, Stock.GetMaxHeart(), Stock.Heart));
        week.Until("the pictures are there", () => Pass.IsCurrentlyActivated);
        Assert.Equal((8, 7), (Stock.GetMaxHeart(), Stock.Heart));
    }

    /// <summary>The stored pass ends at the start of the game. Then the server says that the same pass lasts longer.</summary>
    [Fact]
    public void PaidHeartsReturnWithAPassThatTheServerExtends()
    {
        Join(default, isPremium: true);
        var (times, definition) = (Pass.PersistentDataModel.active.ActivationModel, Pass.Definition);
        week.Start(day: 4, level: 55);
        Assert.Equal((5, false), (Stock.GetMaxHeart(), Pass.IsCurrentlyActivated));
        times.EndTime = times.EndTime.AddDays(1);
        Pass.ApplyServerPass(times, definition);
        Assert.Equal((8, true), (Stock.GetMaxHeart(), Pass.IsPremiumPurchased));
    }

    /// <summary>The payment is confirmed at the start, while the clock is ahead and the pass seems to be over.</summary>
    [Fact]
    public void HeartsThatWerePaidWhileThePassSeemedOverAreGivenWithIt()
    {
        Join(new(2, 0, 0, 0));
        week.Run.Clock.Shift(TimeSpan.FromDays(9));
        Pass.Controller.IncreaseHeartAndSetAsPurchased();
        week.Start(day: 1, level: 55);
        Assert.Equal((true, 8), (Pass.IsPremiumPurchased, Stock.GetMaxHeart()));
    }

    /// <summary>The server's clock is right, so it sends the same pass again.</summary>
    [Fact]
    public void PaidPassContinuesWhileTheClockIsBehind()
    {
        Join(new(4, 0, 0, 0), isPremium: true);
        week.Run.Clock.Shift(TimeSpan.FromDays(-1));
        Pass.ApplyServerPass(Pass.PersistentDataModel.active.ActivationModel, Pass.Definition);
        Assert.Equal((true, true, 4), (Pass.IsCurrentlyActivated, Pass.IsPremiumPurchased, Pass.Progress.currentStep));
    }

    /// <summary>The computer still shows the first week. The server's clock is right, so it sends the pass of the second one.</summary>
    [Fact]
    public void NextPassStartsEmptyAlsoIfItArrivedWhileTheClockWasBehind()
    {
        Join(new(4, 0, 0, 0), isPremium: true);
        var times = Pass.PersistentDataModel.active.ActivationModel;
        var nextPass = StoredJson.Read<MiniSeasonPassDataModel>(StoredJson.Write(Pass.Definition))!;
        nextPass.ID++;
        Pass.ApplyServerPass(new()
        {
            LiveOpsStatus = times.LiveOpsStatus,
            StartTime = times.StartTime.AddDays(7),
            EndTime = times.EndTime.AddDays(7),
        }, nextPass);
        Assert.Equal((true, 4), (Pass.IsCurrentlyActivated, Pass.Progress.currentStep));
        week.Start(day: 7, level: 55);
        Assert.Equal((true, default, false), (Pass.IsCurrentlyActivated, Pass.Progress.PlaceOnTrack, Pass.IsPremiumPurchased));
    }

    /// <summary>The clock was ahead, so the pass had ended before the payment was confirmed.</summary>
    [Fact]
    public void PaymentAfterAWrongEndOpensTheTrackWhenThePassReturns()
    {
        Join(new(2, 0, 0, 0));
        var order = Pass.Controller.Order();
        week.Start(day: 5, level: 55);
        MainContainer.PurchaseHandler!.Purchase(order, null, null);
        week.Until("it is paid", () => !MainContainer.PurchaseHandler.IsBusy);
        week.Start(day: 1, level: 55);
        Assert.Equal((true, true, 2), (Pass.IsCurrentlyActivated, Pass.IsPremiumPurchased, Pass.Progress.currentStep));
        Assert.Equal(0, Pass.Controller.CountClaimableGifts());
    }

    [Theory]
    [InlineData(1, 4)]
    [InlineData(7, 0)]
    public void ProgressOfADamagedPassOnlyComesBackWithTheSamePass(int day, int step)
    {
        Join(new(4, 0, 0, 0), isPremium: true);
        Pass.Definition.MiniSeasonPassStepModels.Clear();
        Pass.Save();
        week.Start(day, level: 55);
        Assert.Equal((true, step, day == 1), (Pass.IsCurrentlyActivated, Pass.Progress.currentStep, Pass.IsPremiumPurchased));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PurchaseWhileTheClockWasAheadCountsWhenItIsCorrected(bool wasThereBefore)
    {
        if (wasThereBefore) Join(new(4, 0, 0, 0));
        week.Start(day: 364, level: 55);
        Pass.Controller.IncreaseHeartAndSetAsPurchased();
        week.Start(day: 1, level: 55);
        Assert.Equal((true, true, wasThereBefore ? 4 : 0), (Pass.IsCurrentlyActivated, Pass.IsPremiumPurchased, Pass.Progress.currentStep));
    }

    [Fact]
    public void PremiumCanBeBoughtInALevel()
    {
        Join(default);
        Wemble.Level.CoreContainer.GameLevelController.LoadedLevelNumber = 54;  // it has no lesson of its own
        Wemble.Stage.Acts.OpenLevel(week.Run);
        Assert.True(Wemble.Level.CoreContainer.GameLevelController.IsMiniSesonPassActiveAndCanGetReward);
        week.Until("the hint is shown", () => Spotlight.Shown != null);
        Spotlight.Shown!.Close();
        MiniSeasonPassPremiumPopup.Open();
        week.WaitFor<MiniSeasonPassPremiumPopup>();
        week.Tap("buy");
        week.WaitFor<SeasonPassRewardItemPopup>().CloseSelf();
        week.Run.Play(1);
        Assert.Equal((8, true, true, null), (Stock.GetMaxHeart(), Pass.IsPremiumPurchased, Pass.IsTutorialDone, PassWeek.Top));
    }

    [Fact]
    public void CloudSaveRestoresTheMiniPass()
    {
        Join(new(5, 2, 0, 0));
        MiniSeasonPassPref.NotClaimedRewards = [new(Coin, 70)];
        var backup = new MiniSeasonPassDataMarshal();
        backup.BackupData();
        Pass.Controller.ResetProgress();
        Pass.Controller.ClaimLeftovers();
        backup.RestoreData(StoredJson.Read<MiniSeasonPassDataMarshal>(StoredJson.Write(backup))!);
        Assert.Equal((new PassPlace(5, 2, 0, 0), 70), (Pass.Progress.PlaceOnTrack, MiniSeasonPassPref.NotClaimedRewards.Single().Value));
    }

    [Fact]
    public void ReachedRewardsAreGivenOnceAtTheEndAndTheNextWeekStartsEmpty()
    {
        Join(new(14, 0, 0, 2), isPremium: true);
        var ofCards = Steps.SelectMany(step => step.Cards()).SelectMany(card => card.Rewards());
        RewardItem[] all = [.. ofCards, .. Pass.Definition.BigPrizeCardModel.RewardsOf(2)];
        week.Run.Clock.Shift(TimeSpan.FromDays(4));
        week.WaitFor<MiniSeasonPassClaimPopup>();

        // The game ends with the dialog open.
        week.Start(day: 4, level: 55);
        week.WaitFor<MiniSeasonPassClaimPopup>();
        int coins = Stock.CurrentCoin;
        Assert.Contains(new RewardItem(Rocket, all.AmountOf(Rocket)), MiniSeasonPassPref.NotClaimedRewards);
        MainContainer.PopupManager.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        week.Tap("close");
        Assert.IsType<GiftUnpackerPopup>(Assert.Single(week.Run.Root.FindAllBelow<BasePopup>()));  // the other dialog still waits
        week.TakeGift();
        Assert.Equal(coins + all.Coins(), Stock.CurrentCoin);
        Assert.Empty(MiniSeasonPassPref.NotClaimedRewards);

        week.Start(day: 3, level: 55);
        Assert.Equal((14, 0), (Pass.Progress.currentStep, Pass.Controller.CountClaimableGifts()));
        week.Start(day: 7, level: 55);
        Assert.Equal((true, default, false), (Pass.IsCurrentlyActivated, Pass.Progress.PlaceOnTrack, Pass.IsPremiumPurchased));
        Assert.Empty(MiniSeasonPassPref.NotClaimedRewards);
    }

    [Fact]
    public void PassThatThePlayerNeverHadEndsSilently()
    {
        week.Start(day: 0, level: 54);
        week.Start(day: 4, level: 55);
        Assert.False(Pass.IsClaimPopupDue || PassWeek.Top is MiniSeasonPassClaimPopup);
        Assert.Empty(MiniSeasonPassPref.NotClaimedRewards);
    }

    [Fact]
    public void PaymentAfterTheEndGivesTheReachedPremiumCards()
    {
        Join(new(2, 0, 0, 0));
        RewardItem[] reached = [.. Steps.Take(3).SelectMany(step => step.Cards()).SelectMany(card => card.Rewards())];
        week.Till.LosesAnswers = true;
        Wemble.Shop.Checkout.Buy(Pass.Controller.Order());
        week.WaitFor<PurchaseFeedback>();
        week.Run.Clock.Shift(TimeSpan.FromDays(4));
        week.Run.Play(.1);
        MainContainer.PurchaseHandler!.ResumeOpenOrders();
        week.Run.Play(.5);
        Assert.Equal(
            reached.Select(item => item.Type).Distinct().Order().Select(type => new RewardItem(type, reached.AmountOf(type))),
            MiniSeasonPassPref.NotClaimedRewards.OrderBy(item => item.Type));
    }

    /// <summary>
    /// The player pays the same order twice, or the payment is confirmed when the week is over: on day 4 before the next pass begins, on
    /// day 7 after.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(4, false)]
    [InlineData(7, false)]
    public void PaymentThatItsOwnWeekCannotUseCountsForAnother(int day, bool isSecond)
    {
        Join(default, isPremium: isSecond);
        var order = Pass.Controller.Order();
        if (day > 0) week.Start(day, level: 55);
        MainContainer.PurchaseHandler!.Purchase(order, null, null);
        week.Until("it is paid", () => !MainContainer.PurchaseHandler.IsBusy);
        Assert.Equal(day != 4, Pass.IsPremiumPurchased);
        week.Start(day: 7, level: 55);
        Assert.True(Pass.IsPremiumPurchased);
        week.Start(day: 14, level: 55);
        Assert.False(Pass.IsPremiumPurchased);
    }

    [Theory]
    [InlineData("down")]
    [InlineData("500")]
    [InlineData("half")]
    [InlineData("empty")]
    [InlineData("no key")]
    public void StoredPassRunsToItsEndWithoutTheServer(string trouble)
    {
        Join(new(3, 1, 0, 0));
        week.Start(day: 3, level: 55, before: world => PassWeek.Trouble(world, trouble));
        Assert.Equal((true, 3), (Pass.IsCurrentlyActivated, Pass.Progress.currentStep));
        week.Run.Clock.Shift(TimeSpan.FromHours(12));
        week.Run.Play(.1);
        Assert.False(Pass.IsCurrentlyActivated);
    }

    [Fact]
    public void DamagedDataAndFaultyDefinitionsAreIgnored()
    {
        week.Start(day: 0, level: 55, before: _ => Run.Current.Get<Prefs>()
            .Set(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey, "{\"active\":{\"Dat"));
        Pass.ApplyServerPass(new(), new() { Key = "gap", MiniSeasonPassStepModels = [new(), new() { stepIndex = 2 }] });
        Assert.Equal((true, "tea-week"), (Pass.IsCurrentlyActivated, Pass.Definition.Key));
        Assert.Contains(week.Run.Log, line => line.Contains("step 1 is missing"));
    }

    [Fact]
    public void PackedRewardsAreAddedUpWithoutEndlessBoostersBesideNormalOnes() => Assert.Equal([new(Bomb, 3), new(InfiniteRocket, 5)],
        MiniSeasonPassPref.GetPackedReward([new(InfiniteBomb, 30), new(Bomb, 2), new(InfiniteRocket, 5), new(Bomb, 1)]));

    [Theory]
    [InlineData(1, 2, 0)]
    [InlineData(2, 2, 1)]
    [InlineData(1, 0, 1)]
    public void BuilderRefusesMissingStepsAndStepsWithoutPoints(int index, int points, int faults) =>
        Assert.Equal(faults, MiniPassAndOffersStep.MiniPassFaults(JsonNode.Parse($$"""
        { "MiniSeasonPassStepModels": [{ "stepIndex": 0 }, { "stepIndex": {{index}}, "pointsNeededToUnlock": {{points}} }], "BigPrizeCardModel": { "pointsNeededToUnlock": 9 } }
        """)!).Count());
}
