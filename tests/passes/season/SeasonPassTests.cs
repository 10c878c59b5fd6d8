using Wemble.Level;
using Wemble.Meta;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Level;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Passes;

public sealed class SeasonPassTests
{
    const int SecondDay = 10011;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static BasePopup? Top => MapScene.Popups.Top;

    static MapScene InSeason(PassPlace place = default, bool ticket = false, bool lessons = false, Action? before = null) => new(() =>
    {
        StoryRehearsal.StartAt(SecondDay);
        SeasonPassConfig.Local.IsActive = true;
        SeasonActs.Join(Run.Current, lessons);
        (Pass.PlaceOnTrack, Pass.IsPremiumPurchased, Pass.IsScrolledOnetime) = (place, ticket, true);
        before?.Invoke();
    });

    static void OpenPass(MapScene map)
    {
        map.Hand.Tap("season pass");
        map.Run.Play(.5);
        map.Until("the medals are in the bar", () => Top is SeasonPassMainPopup { IsUpdatingUi: false });
    }

    /// <summary>Closes gifts and tutorials and skips scenes until the condition is true.</summary>
    static void GoOnUntil(MapScene map, string what, Func<bool> isSo)
    {
        for (int taps = 0; taps < 300 && !isSo(); taps++)
        {
            if (MetaContainer.ScenarioPlayer!.CanSkip) MetaContainer.ScenarioPlayer.SkipAll();
            else map.Hand.TryTap("go on");
            map.Run.Play(.25);
        }
        Assert.True(isSo(), $"Never happened: {what}");
    }

    static void Take(MapScene map, string cell)
    {
        map.Hand.Tap(cell);
        Assert.IsNotType<SeasonPassMainPopup>(Top);
        GoOnUntil(map, "the pass is back", () => Top is SeasonPassMainPopup);
        map.Run.Play(.5);
        Assert.Single(map.Run.Root.FindAllBelow<SeasonPassMainPopup>());
    }

    [Theory]
    [InlineData(27, SecondDay, false)]
    [InlineData(28, 10004, false)]
    [InlineData(28, SecondDay, true)]
    public void SeasonStartsWithItsSceneAfterItsLevelAndStoryTask(int level, int task, bool begins)
    {
        using var map = new MapScene(() =>
        {
            StoryRehearsal.StartAt(task);
            (MapScene.Inventory.LastLevel, SeasonPassConfig.Local.IsActive) = (level, true);
        });
        Assert.Equal((begins, false), (SeasonPassPref.IsActive, Pass.IsCurrentlyActivated));
        if (!begins) return;
        GoOnUntil(map, "the introduction", () => Top is SeasonpassIntroPopup);
        Assert.Equal((true, TimeSpan.FromDays(28)), (Pass.IsCurrentlyActivated, SeasonPassPref.FinishTime - SeasonPassPref.StartTime));
    }

    [Fact]
    public void DialogThatWaitsDuringTheIntroductionOpensAfterThePass()
    {
        using var map = InSeason();
        MapScene.Popups.ShowDialog<SeasonpassIntroPopup>(SeasonpassIntroPopup.Path);
        MapScene.Popups.RequestDialog<TaskInboxPopup>(TaskInboxPopup.Path);
        map.Run.Play(1);
        map.Hand.Tap("go on");
        map.Run.Play(1);
        Assert.IsType<SeasonPassMainPopup>(Assert.Single(map.Run.Root.FindAllBelow<BasePopup>()));
    }

    [Fact]
    public void LossHalvesTheMedalsAndAWinStoresThemAtOnce()
    {
        using var played = new PlayedLevel(number: 0);
        SeasonActs.Join(played.Run);
        played.Start(5, withLesson: false);
        Assert.Equal((2, 1), (Pass.PointsInCurrentState, Pass.PointsAfterOneTimeLose));
        played.Lose();
        played.Until(() => !played.Hand.TryTap("close")
            && played.Dialog is LevelStartPanelManager || LevelPlayedPref.GetLastLevelPlayedCount("Normal") == 2);
        played.Start(5, withLesson: false);
        played.WinUntilDialog();
        Assert.Equal((1, 1), (SeasonPassPref.CollectedPoint, LevelPlayedPref.GetLastLevelPlayedCount("Tournament")));
    }

    [Fact]
    public void MedalsFlyToTheIconAndAreStoredBeforeThePassShowsThem()
    {
        using var map = InSeason(new(9, 3, 25, 0), before: () => Pass.PointClaimedFromLevel = 3);
        map.Until("three medals fly", () => map.Run.Root.FindAllBelow<Sprite>()
            .Count(sprite => sprite.Object.Name == "flying pass-medal") == 3);
        map.Until("the pass opens", () => Top is SeasonPassMainPopup);
        Assert.Equal((new(12, 1, 0, 0), 0), (Pass.PlaceOnTrack, Pass.PointClaimedFromLevel));
        map.Run.Play(1);
        map.Hand.Key(EditKey.Back);
        map.Until("the transfer ends", () => Top is SeasonPassMainPopup { IsUpdatingUi: false });
        Assert.True(map.Hand.Sees("۱/۹"));
    }

    [Fact]
    public void AutomaticScrollStopsWhenThePlayerTurnsTheWheel()
    {
        using var map = InSeason(new(20, 0, 0, 0), before: () => Pass.IsScrolledOnetime = false);
        OpenPass(map);
        var window = Top!.Object.FindBelow<ScrollBox>()!;
        map.Until("it is under way", () => window.ScrollPosition > 300);
        map.Hand.Wheel(new(960, 700), 1);
        map.Run.Play(10);
        Assert.InRange(window.ScrollPosition, 100, 500);
    }

    [Fact]
    public void EscapeClosesAnOpenBubbleBeforeTheScreen()
    {
        using var map = InSeason(new(31, 0, 0, 0));
        OpenPass(map);
        bool IsBubbleOpen() => map.Run.Root.FindBelow<ClosesBeforeDialog>() != null;
        map.Hand.Tap("mega chest");
        map.Run.Play(.5);
        Assert.True(IsBubbleOpen());
        foreach (bool isLast in (bool[])[false, true])
        {
            map.Hand.Key(EditKey.Back);
            map.Run.Play(.5);
            Assert.Equal((false, isLast), (IsBubbleOpen(), Top == null));
        }
    }

    [Fact]
    public void MegaPrizeIsGivenOnceForEachTimeItWasReached()
    {
        using var map = InSeason(new(31, 0, 0, 3), ticket: true);
        var stock = MapScene.Inventory;
        var (coins, rockets) = (stock.CurrentCoin, stock.Rocket);
        OpenPass(map);
        Take(map, "claim mega prize");
        map.Hand.TryTap("claim mega prize");
        Assert.IsType<SeasonPassMainPopup>(Top);
        var prize = Pass.SeasonPassConfig.MegaPrize!.VIPReward.Goods;
        Assert.Equal(
            (coins + 3 * prize.Coins(), rockets + 3 * prize.AmountOf(RewardType.Rocket), 0),
            (stock.CurrentCoin, stock.Rocket, Pass.PlaceOnTrack.WaitingPrizes));
    }

    [Fact]
    public void FirstGoldenGiftGivesHeartsForTheSeasonAndACardEveryTwoDays()
    {
        using var map = InSeason(ticket: true);
        OpenPass(map);
        Take(map, "golden 0");
        Assert.Equal((8, 1), (MapScene.Inventory.GetMaxHeart(), MapScene.Inventory.Booster5ExtraMoves));
        foreach (var (hours, cards) in new[] { (0, 1), (47, 1), (1, 2), (1, 2) })
        {
            map.Run.Clock.Shift(TimeSpan.FromHours(hours));
            SeasonPassLogic.CheckSeasonPassState();
            Assert.Equal(cards, MapScene.Inventory.Booster5ExtraMoves);
        }
        map.Run.Clock.Shift(TimeSpan.FromDays(27));
        map.Open();
        Assert.Equal(5, MapScene.Inventory.GetMaxHeart());
    }

    [Fact]
    public void InputForThePassDoesNotReachTheMapWhileNewHeartsFly()
    {
        using var map = InSeason(ticket: true);
        OpenPass(map);
        var closeButton = map.Hand.PlaceOf("close");  // the map's settings button stands at the same place
        map.Hand.Tap("golden 0");
        GoOnUntil(map, "the pass makes room for the hearts", () => Top == null);
        map.Run.Play(1);
        map.Hand.TapAt(closeButton);
        map.Hand.Key(EditKey.Back);
        Assert.Null(Top);
        map.Until("the pass is back", () => Top is SeasonPassMainPopup);
        map.Run.Play(.5);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(1);
        map.Hand.Tap("icon-settings");
    }

    [Fact]
    public void GuestIsPlacedInASceneAndThePassOpensAgain()
    {
        using var map = InSeason(new(5, 0, 0, 0), ticket: true);
        OpenPass(map);
        Take(map, "golden 5");
        Assert.True(Wemble.Map.MapServices.Current.Visibility.IsVisible("RobotGolAfarin"));
        Assert.Empty(MainContainer.OwedRewards.OwedCosmetics);
    }

    [Fact]
    public void EachSeasonHasOnlyNewPrizesAndGoodsWhenThereAreNoneLeft()
    {
        using var map = InSeason();
        var (given, dresses) = (new HashSet<string>(), new HashSet<string>());
        for (int season = 1; season <= 6; season++)
        {
            SeasonPassLogic.Clear();
            SeasonPassLogic.StartSeason(map.Run.Clock.Now);
            var steps = Pass.SeasonPassConfig.SeasonPassStepInfos;
            var guests = steps.Select(step => step.VIPReward).Where(reward => reward.HasTaskItem).ToList();
            Assert.Equal((season < 5 ? 3 : 0, season < 5), (guests.Count, steps[10].FreeReward.ProfilePicture));
            Assert.All(guests, guest => Assert.True(given.Add(guest.TaskItemPath)));
            foreach (var claim in guests.SelectMany(guest => guest.GetTaskItemModel().AllSteps).SelectMany(step => step.ClaimInfos))
                Wemble.Map.MapServices.Current.Claim.SetClaim(claim.MapElementConfig, claim.VariationElementConfig, true);
            if (season < 5) Assert.True(given.Add(steps[10].FreeReward.ProfilePictureKey));
            Assert.Equal(season < 5, dresses.Add(Pass.Look.NameTerm));
            Assert.Equal(StoredJson.Write(Pass.Look), StoredJson.Write(new SeasonPassContainer(map.Run).Look));
            SeasonPassPref.SetProfilePicSnowSeason(steps[10].FreeReward.ProfilePictureKey);
        }
        Assert.Equal(Seasons.Current.GuestWorth, Pass.SeasonPassConfig.SeasonPassStepInfos[5].VIPReward.Goods);
    }

    [Fact]
    public void PrizeThatIsNotOwnedCanBePreviewedInTheGarden()
    {
        using var map = InSeason(new(4, 0, 0, 0));
        bool IsThere() => Wemble.Map.MapServices.Current.Visibility.IsVisible("RobotGolAfarin");
        OpenPass(map);
        map.Hand.Tap("golden 5");
        map.Run.Play(.4);
        map.Hand.Tap("preview");
        map.Until("the preview has played", () => MetaContainer.PreviewFeatureModel!.HasPlayed);
        MetaContainer.PreviewFeatureModel!.EndPreview();
        map.Run.Play(1);
        Assert.False(IsThere());
        Take(map, "free 4");
    }

    [Fact]
    public void RefusedPaymentReturnsToTheTicketsDialogAndAPaidTicketOpensTheGoldenGifts()
    {
        using var map = InSeason(new(1, 0, 0, 0));
        var till = Till.Open();
        OpenPass(map);
        map.Hand.Tap("ticket");
        foreach (bool refuses in new[] { true, false })
        {
            till.Refuses = refuses;
            map.Run.Play(.5);
            map.Hand.Tap("buy");
            map.Until("the answer", () => Top is PurchaseFeedback);
            map.Run.Play(.5);
            Assert.Equal((refuses, !refuses), (map.Hand.Sees(LocalizationTerms.Fixed.SeasonPass.TicketFailed), SeasonPassPref.IsVIP));
            map.Hand.Key(EditKey.Enter);
        }
        map.Run.Play(.6);
        int coins = MapScene.Inventory.CurrentCoin;
        Take(map, "golden 1");
        Assert.Equal((coins + Pass.SeasonPassConfig.SeasonPassStepInfos[1].VIPReward.Goods.Coins(), 1),
            (MapScene.Inventory.CurrentCoin, till.Paid.Count));
    }

    [Fact]
    public void PlayersWhoMayHavePaidForTheTicketAreToldSo()
    {
        using var map = InSeason(new(1, 0, 0, 0));
        var till = Till.Open();
        till.CannotTell = true;
        OpenPass(map);
        map.Hand.Tap("ticket");
        foreach (string message in new[] { LocalizationTerms.Fixed.SeasonPass.TicketFailed, LocalizationTerms.Shop.Waiting.InDoubt })
        {
            map.Run.Play(1);
            map.Hand.Tap("buy");
            map.Run.Play(1.5);
            Assert.True(map.Hand.Sees(message));
            map.Hand.Key(EditKey.Enter);
        }
        Assert.Single(till.Paid);
    }

    [Theory]
    [InlineData("unconfirmed")]
    [InlineData("unconsumed")]
    [InlineData("lost")]
    public void PaidTicketWithoutDeliveryShowsAMessageAndArrivesOnceLater(string trouble)
    {
        using var map = InSeason(new(1, 0, 0, 0));
        var till = Till.Open();
        (till.CannotVerify, till.CannotConsume, till.LosesAnswers) = (trouble == "unconfirmed", trouble == "unconsumed", trouble == "lost");
        OpenPass(map);
        map.Hand.Tap("ticket");
        map.Run.Play(.5);
        map.Hand.Tap("buy");
        map.Run.Play(1.5);
        Assert.True(map.Hand.Sees(till.CannotVerify ? LocalizationTerms.Fixed.SeasonPass.TicketUnconfirmed
            : till.CannotConsume
            ? LocalizationTerms.Fixed.SeasonPass.TicketFailedForNow : LocalizationTerms.Fixed.SeasonPass.TicketFailed));
        map.Hand.Key(EditKey.Enter);
        map.Run.Play(1);
        Assert.IsType<SeasonPassVipPopup>(Top).CloseSelf();
        map.Run.Play(1);
        Assert.False(SeasonPassPref.IsVIP);

        (till.CannotVerify, till.CannotConsume) = (false, false);
        for (int answers = 0; answers < 2; answers++)
        {
            MainContainer.PurchaseHandler!.ResumeOpenOrders();
            map.Run.Play(.5);
        }
        Assert.Equal((true, 0, 1), (SeasonPassPref.IsVIP, Pass.Tickets.SpareCount, till.Paid.Count));
        Assert.Equal(4, Top!.Object.FindAllBelow<Button>().Count(button => button.Object.Name == "claim"));
    }

    [Fact]
    public void NoTicketIsSoldAfterTheEndOfTheSeason()
    {
        using var map = InSeason();
        var till = Till.Open();
        OpenPass(map);
        map.Hand.Tap("ticket");
        map.Run.Play(.5);
        map.Run.Clock.Shift(TimeSpan.FromDays(28));
        map.Hand.Tap("buy");
        map.Run.Play(1);
        Assert.IsType<SeasonPassMainPopup>(Top);
        Assert.Equal((0, false), (till.Paid.Count, map.Hand.TryTap("ticket")));
    }

    [Fact]
    public void InterruptedStartSceneIsPlayedAgainOnce()
    {
        using var map = new MapScene(() =>
        {
            StoryRehearsal.StartAt(SecondDay);
            (MapScene.Inventory.LastLevel, SeasonPassConfig.Local.IsActive) = (28, true);
        });
        map.Until("the scene is under way", () => MetaContainer.ScenarioPlayer is { Playing.Id: 20000, StepIndex: > 0 });
        var played = new List<int>();
        map.Run.Get<MapSockets>().Entered.Add(FeaturesType.None, () => MetaContainer.ScenarioPlayer!.Begun += task => played.Add(task.Id));
        map.Open();
        GoOnUntil(map, "the introduction", () => Top is SeasonpassIntroPopup);
        map.Open();
        Assert.Equal([20000], played);
    }

    [Theory]
    [InlineData(HeartPopup.Path, "unlock")]
    [InlineData(ShopBundlePopup.Path, "golden ticket")]
    public void TheTicketIsAlsoSoldBesideTheHeartsAndInTheShop(string dialog, string button)
    {
        using var map = InSeason();
        Till.Open();
        var seller = MapScene.Popups.ShowDialog<BasePopup>(dialog);
        BuyTicket(map.Run, button);
        Assert.Equal((seller, true, false), (Top, SeasonPassPref.IsVIP, map.Hand.TryTap(button)));
    }

    [Fact]
    public void WhoHasReadAboutTheTicketGoesOnToThePass()
    {
        using var map = InSeason();
        SeasonPassVipPopup.Open();
        foreach (string tap in new[] { "five moves", "go on", "close" })
        {
            map.Run.Play(1);
            map.Hand.Tap(tap);
        }
        map.Run.Play(1);
        Assert.IsType<SeasonPassMainPopup>(Top);
    }

    static void BuyTicket(Run run, string button)
    {
        foreach (string tap in new[] { button, "buy", "go on" })
        {
            run.Play(1.5);
            new Hand(run).Tap(tap);
        }
        run.Play(1);
    }

    [Fact]
    public void LessonsInALevelComeOnceAndTheTicketCanBeBoughtAfterALoss()
    {
        using var played = new PlayedLevel(number: 0);
        Till.Open();
        SeasonActs.Join(played.Run, withLessons: true);
        played.Inventory.Booster5ExtraMoves = 1;
        void Read(string words)
        {
            played.Until(() => played.Hand.Sees(words));
            played.Run.Play(1.6);
            played.Hand.Tap("go on");
            played.Run.Play(.2);
        }
        played.Start(5, withLesson: false);
        Read(LocalizationTerms.Core.Pass.Lesson.Medals);
        played.Lose();
        Read(LocalizationTerms.Core.Pass.Lesson.FiveMoves);
        played.Hand.Tap("close");
        BuyTicket(played.Run, "unlock");
        Assert.IsType<LosePopup>(played.Dialog);
        Assert.Equal((true, true, true), (SeasonPassPref.IsVIP, Pass.IsTutorialDone, SeasonPassPref.FiveExtraMoveTutorialShown));
    }

    [Fact]
    public void MedalsAreExplainedInTheNextLevelIfTheLevelHasItsOwnLesson()
    {
        using var played = new PlayedLevel(number: 0);
        SeasonActs.Join(played.Run, withLessons: true);
        foreach (var (level, hasLesson) in new[] { (29, true), (30, false) })
        {
            played.Start(level);
            played.Run.Play(2);
            Assert.Equal((hasLesson, !hasLesson), (played.Level.tutorialShownInLevel, Spotlight.Shown != null));
            if (hasLesson) played.Until(() => played.Hand.Sees(LevelName.Of(level)));  // the name doesn't wait for the explanation
        }
    }

    [Fact]
    public void SeasonThatEndsWhileThePlayerIsAwayGivesItsPortraitAndGuests()
    {
        using var map = InSeason(new(20, 0, 0, 0), ticket: true, before: () => MapScene.Inventory.LastLevel = 30);
        var played = new List<int>();
        int coins = MapScene.Inventory.CurrentCoin;
        map.Run.Clock.Shift(TimeSpan.FromDays(29));
        map.Run.Get<MapSockets>().Entered.Add(FeaturesType.None, () => MetaContainer.ScenarioPlayer!.Begun += task => played.Add(task.Id));
        map.Open();
        GoOnUntil(map, "the notice", () => Top is SeasonPassNoticePopup);
        Assert.Equal([20010, 20011], played);
        Assert.Equal((true, coins), (SeasonPassPref.GetProfilePicSnowSeason("avatar_season_nowruz"), MapScene.Inventory.CurrentCoin));
        GoOnUntil(map, "the greetings are free", () => !MetaContainer.MetaStateModel.PopupWrapperLockers.Any);
        map.Open();
        GoOnUntil(map, "the next season", () => Top is SeasonpassIntroPopup);
        Assert.Equal((default, false, 3), (Pass.PlaceOnTrack, SeasonPassPref.IsVIP, played.Count));
    }

    [Theory]
    [InlineData(365)]
    [InlineData(-365)]
    public void WrongClockDoesNotEndTheSeason(int days)
    {
        using var map = InSeason(new(7, 2, 0, 0), ticket: true, before: () => MapScene.Inventory.LastLevel = 30);
        SeasonPassPref.SetVipRewardClaimed(5, true);
        var end = SeasonPassPref.FinishTime;
        foreach (int shift in (int[])[days, 0, -days, 3])
        {
            map.Run.Clock.Shift(TimeSpan.FromDays(shift));
            SeasonPassLogic.CheckSeasonPassState();
        }
        Assert.Equal((new(7, 2, 0, 0), end, true, 0),
            (Pass.PlaceOnTrack, SeasonPassPref.FinishTime, SeasonPassPref.IsVIP, Pass.Tickets.SpareCount));
        Assert.True(SeasonPassPref.IsVipRewardClaimed(5) && !SeasonPassPref.IsVipRewardClaimed(6));
    }

    /// <param name="bought">After which change of the clock the ticket is bought. 0: before the first one.</param>
    [Theory]
    [InlineData(0, -50, 35, 15)]
    [InlineData(1, 40, -90, 50)]
    public void TicketIsKeptAfterTwoWrongDates(int bought, params int[] shifts)
    {
        using var map = InSeason(ticket: bought == 0, before: () => MapScene.Inventory.LastLevel = 30);
        for (int i = 0; i < shifts.Length; i++)
        {
            map.Run.Clock.Shift(TimeSpan.FromDays(shifts[i]));
            while (SeasonPassLogic.CheckSeasonPassState()) { }
            SeasonPassLogic.Activate();
            if (i + 1 == bought) SeasonPassLogic.ClaimVip();
        }
        Assert.True(SeasonPassPref.IsVIP);
    }

    [Fact]
    public void SeasonIsNotLongerBecauseOfOneThatAWrongClockHasStarted()
    {
        using var map = InSeason(before: () => MapScene.Inventory.LastLevel = 30);
        foreach (int days in (int[])[40, -20, 12, 10])
        {
            map.Run.Clock.Shift(TimeSpan.FromDays(days));
            while (SeasonPassLogic.CheckSeasonPassState()) { }
        }
        Assert.Equal(18, Math.Round(Pass.TimeLeft.TotalDays));
    }

    /// <summary>An old version didn't delete the marks of taken gifts when a season ended.</summary>
    [Fact]
    public void ClaimsOfThePreviousSeasonAreReset()
    {
        using var map = InSeason(new(7, 0, 0, 0), ticket: true, before: () =>
        {
            Pass.SeasonPassConfig.SeasonPassId = "Vadizov Izodiz";
            foreach (int step in (int[])[5, 9]) SeasonPassPref.SetVipRewardClaimed(step, true);
        });
        OpenPass(map);
        Assert.Equal((false, false), (SeasonPassPref.IsVipRewardClaimed(5), SeasonPassPref.IsVipRewardClaimed(9)));
    }

    [Fact]
    public void DamagedTicketDoesNotAffectTheOthers()
    {
        using var map = InSeason(ticket: true, before: () => Stored.Set("season_pass_tickets", """[null,{},{"Passes":["2026-01-01T00:00:00Z"],"Gifts":[3],"UsedSince":"2026-01-01T00:00:00Z"}]"""));
        Assert.True(Pass.Tickets.IsGiftTaken(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero), 3));
    }

    /// <summary>
    /// A wrong clock begins a second season. The ticket opens both, but each golden gift can be taken in one of them only.
    /// </summary>
    [Fact]
    public void TicketThatWasPaidWhileTheClockWasAheadOpensTheRightSeasonToo()
    {
        using var map = InSeason(new(7, 0, 0, 0), before: () => MapScene.Inventory.LastLevel = 30);
        var steps = SeasonPassConfig.Local.SeasonPassStepInfos;
        foreach (var (days, step) in new[] { (40, 0), (-39, 1), (39, 2) })
        {
            map.Run.Clock.Shift(TimeSpan.FromDays(days));
            while (SeasonPassLogic.CheckSeasonPassState()) { }
            SeasonPassLogic.Activate();
            if (step == 0) SeasonPassLogic.ClaimVip();
            SeasonGifts.DeleteWrongClaims(one => one > 0);  // as the pass does when it opens on its first step
            Pass.PlaceOnTrack = new(7, 0, 0, 0);
            Assert.Equal(Enumerable.Range(step, 8 - step), steps.Take(8).Select(one => one.Step)
                .Where(one => SeasonGifts.CanClaim(one, isVip: true)));
            SeasonGifts.Claim(steps[step], isVip: true);
        }
    }

    [Fact]
    public void ShortenedSeasonIsOver()
    {
        using var map = InSeason(new(7, 2, 0, 0), before: () => MapScene.Inventory.LastLevel = 30);
        SeasonPassLogic.CutShort();
        map.Run.Clock.Shift(TimeSpan.FromSeconds(1));
        Assert.Equal((true, false, 0),
            (SeasonPassLogic.CheckSeasonPassState(), SeasonPassLogic.CheckSeasonPassState(), SeasonPassPref.CurrentStep));
    }

    [Fact]
    public void SeasonGivesItsOwnPrizesAlsoIfTheServerHasTheNextOne()
    {
        var sent = ABTestRepository.AbTestableConfig(SeasonPassConfig.Key);
        using var map = new MapScene(() =>
        {
            StoryRehearsal.StartAt(SecondDay);
            sent.Save(StoredJson.Write(SeasonPassConfig.Local).Replace("nowruz", "yalda").Replace("Looks/Nowruz", "Looks/Yalda"));
            SeasonActs.Join(Run.Current);
            Pass.PlaceOnTrack = new(20, 0, 0, 0);
        });
        map.Run.Clock.Shift(TimeSpan.FromDays(29));
        sent.Remove();
        map.Open();
        Assert.Equal((true, false), (SeasonPassPref.GetProfilePicSnowSeason("avatar_season_yalda"),
            SeasonPassPref.GetProfilePicSnowSeason("avatar_season_nowruz")));
    }

    [Fact]
    public void ShorterSeasonFromTheServerDoesNotShortenTheActiveOne()
    {
        using var map = InSeason();
        var end = SeasonPassPref.FinishTime;
        ABTestRepository.AbTestableConfig(SeasonPassConfig.Key)
            .Save(StoredJson.Write(SeasonPassConfig.Local).Replace("\"durationInDays\":28", "\"durationInDays\":7"));
        Assert.Equal((7, end), (Pass.UpdateConfig().DurationInDays, SeasonPassPref.FinishTime));
    }

    [Fact]
    public void TicketOfTheLastSeasonDoesNotOpenALongerOne()
    {
        using var map = InSeason(ticket: true, before: () => MapScene.Inventory.LastLevel = 30);
        ABTestRepository.AbTestableConfig(SeasonPassConfig.Key)
            .Save(StoredJson.Write(SeasonPassConfig.Local).Replace("\"durationInDays\":28", "\"durationInDays\":35"));
        map.Run.Clock.Shift(TimeSpan.FromDays(29));
        while (SeasonPassLogic.CheckSeasonPassState()) { }
        Assert.Equal((35, false), (Pass.Period.Length.Days, SeasonPassPref.IsVIP));
    }

    [Fact]
    public void ClockSetBackChangesNothingAndALateTicketOpensTheNextSeason()
    {
        using var map = InSeason(new(7, 2, 0, 0), before: () => MapScene.Inventory.LastLevel = 30);
        var end = SeasonPassPref.FinishTime;
        map.Run.Clock.Shift(TimeSpan.FromDays(-30));
        Assert.False(SeasonPassLogic.CheckSeasonPassState());
        Assert.Equal((new(7, 2, 0, 0), 28), (Pass.PlaceOnTrack, Pass.TimeLeft.Days));
        map.Run.Clock.Shift(TimeSpan.FromDays(30));
        Assert.Equal(end, SeasonPassPref.FinishTime);
        map.Run.Clock.Shift(TimeSpan.FromDays(30));
        SeasonPassLogic.ClaimVip();
        Assert.Equal((true, false), (SeasonPassLogic.CheckSeasonPassState(), SeasonPassLogic.CheckSeasonPassState()));
        Assert.Equal((true, 0, 0), (SeasonPassPref.IsVIP, Pass.Tickets.SpareCount, SeasonPassPref.CurrentStep));
    }

    [Fact]
    public void LessonsContinueWhereTheyWereLeftAndThenAllowTheGreetings()
    {
        using var map = InSeason(lessons: true);
        int coins = MapScene.Inventory.CurrentCoin;
        OpenPass(map);
        GoOnUntil(map, "the tour", () => map.Hand.Sees(LocalizationTerms.Meta.Pass.Lesson.Special));
        map.Until("it shows the cat", () => map.Hand.Sees(LocalizationTerms.Meta.Pass.Prize.Cat));
        map.Until("the first gift", () => map.Hand.Sees(LocalizationTerms.Meta.Pass.Lesson.FirstGift));
        map.Open();
        OpenPass(map);
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Pass.Lesson.FirstGift));
        GoOnUntil(map, "its end", SeasonPassPref.GetShownMainTutorial);
        map.Hand.Tap("close");
        map.Run.Play(.5);
        Assert.Equal((coins + Pass.SeasonPassConfig.SeasonPassStepInfos[0].FreeReward.Goods.Coins(), false),
            (MapScene.Inventory.CurrentCoin, MetaContainer.MetaStateModel.PopupWrapperLockers.Any));
    }

    [Fact]
    public void ReminderMovesToTheNextHourOfTheDayIfThereIsOne()
    {
        using var map = InSeason();
        void CheckAt(double hour)
        {
            var now = map.Run.Clock.Now;
            map.Run.Clock.Shift(TimeUtil.StartOfDay(now).AddHours(hour) - now);
            SeasonPassLogic.CheckSeasonPassState();
        }
        SeasonPassMainTutorialPref.SetDone(SeasonPassMainTutorialPref.Welcome);
        CheckAt(15 * 24 + 19.5);
        int id = NotificationController.NotifIdSeasonPass.NotificationId;
        Assert.Equal(TimeUtil.StartOfDay(map.Run.Clock.Now).AddHours(21), map.Run.Get<Notices>()
            .Waiting.Single(notice => notice.Id == id).At);
        CheckAt(22);
        Assert.Equal(id, NotificationController.NotifIdSeasonPass.NotificationId);
    }

    [Theory]
    [InlineData("\"nowruz\"", "\"sent\"", true)]
    [InlineData("\"Step\":7,", "\"Step\":8,", false)]
    [InlineData("\"PointCount\":4,", "\"PointCount\":0,", false)]
    [InlineData("Looks/Nowruz", "Looks/../../../secret", false)]
    [InlineData("scenes/20011", "scenes/29999", false)]
    [InlineData("avatar_season_nowruz", "season_pass_vip", false)]
    [InlineData("\"NotificationHours\":[", "\"NotificationHours\":", false)]
    public void OnlyAValidSeasonIsTakenFromTheServer(string sound, string sent, bool isTaken)
    {
        using var map = new MapScene();
        string json = StoredJson.Write(SeasonPassConfig.Local);
        Assert.Contains(sound, json, StringComparison.Ordinal);
        ABTestRepository.AbTestableConfig(SeasonPassConfig.Key).Save(json.Replace(sound, sent, StringComparison.Ordinal));
        Assert.Equal(isTaken, Pass.UpdateConfig() != SeasonPassConfig.Local);
    }

    [Fact]
    public void IdlePassAllocatesNoMemoryApartFromItsTimer()
    {
        using var map = InSeason(new(12, 0, 0, 0), ticket: true);
        OpenPass(map);
        map.Run.Play(5);
        long least = long.MaxValue;
        for (int frame = 0; frame < 10; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            map.Run.Step();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }
}
