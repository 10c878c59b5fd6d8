using System.Text.Json.Nodes;
using Wemble.Events;
using Wemble.Level;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public sealed class FairTests
{
    static DecorationEventContainer Fair => DecorationEventContainer.Current;
    static int CoinsForTwo => Fair.DecorationEventConfig.Gifts.Find(gift => gift.giftPlacement == 2)!.rewardItems.Coins();
    static int Blossoms => CurrencyCollectionPref.CurrencyCollectedPoint;

    static readonly int[] prices = [30, 50, 70, 90, 110, 130, 160, 220];

    static MapScene Running(int blossoms, double daysAgo = 0, int placed = 0, string? data = null) => new(() =>
    {
        var decorations = Fair.DecorationEventConfig.Steps;
        foreach (var (i, price) in prices.Index()) decorations[i] = decorations[i] with { amount = price };
        FairActs.StartFair(Run.Current, blossoms, daysAgo);
        while (Fair.Prefs.CollectedMapItemCount < placed) Fair.Prefs.SetItemPlacedIndex(Fair.Prefs.CollectedMapItemCount++);
    }, data);

    static void Tap(MapScene map, string name)
    {
        map.Until($"'{name}' is tapped", () => map.Hand.TryTap(name));
        map.Run.Play(.6);
    }

    static void GoOnUntil(MapScene map, Func<bool> isSo) => map.Until("the gift is taken", () =>
    {
        map.Hand.TryTap("go on");
        return isSo();
    });

    [Fact]
    public void BlossomDropsDependOnTheLevelsOwnDifficulty()
    {
        using var map = Running(0);
        int MostAt(DifficultyUi? contests)
        {
            var panel = MapScene.Popups.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
            panel.TournamentDifficulty = contests;
            panel.SetCurrentLevel(1);
            panel.StartCurrentLevel();
            return MainContainer.CurrencyCollectionModel.MaxCount;
        }

        int usual = MostAt(null);
        Assert.True(usual > 0);
        Assert.Equal(usual, MostAt(DifficultyUi.Super));
    }

    static void Preview(MapScene map, string card)
    {
        MapScene.Popups.RemoveAllDialogs();
        Tap(map, "fair");
        Tap(map, card);
        map.Run.Play(2);
    }

    static int Reminders(MapScene map) =>
        map.Run.Get<Notices>().Waiting.Count(notice => notice.Channel == NotificationHelper.DecorationChannelId);

    [Fact]
    public void FairOpensWithItsSceneAndLessonsBeforeOtherGreetings()
    {
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.LastLevel = 44;
            StoryRehearsal.StartAt(StoryRehearsal.TheEnd);
            Fair.DecorationEventConfig.decorationEventActivationConfig.isActive = true;
            MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);
        });
        Assert.Equal((true, false), (Fair.Prefs.IsActive, MainContainer.CurrencyInfoModel.IsActive));
        FairActs.ClickThroughSceneUntil(map.Run, () => Fair.IsCurrentlyActivated);
        Assert.True(MainContainer.CurrencyInfoModel.IsActive && MetaContainer.MetaStateModel.PopupWrapperLockers.Any);
        FairActs.ClickThroughSceneUntil(map.Run, () => MapScene.Popups.Top is DecorationEventInfoPopup);
        Tap(map, "go on");
        Assert.IsType<DecorationEventMainPopup>(MapScene.Popups.Top);
        map.Hand.Key(EditKey.Back);
        map.Until("it greets", () => MapScene.Popups.Top is Wemble.Gifts.DailyRewardPopup);
        Assert.Equal(4, Reminders(map));
    }

    [Theory]
    [InlineData(43, 5, 1, false)]
    [InlineData(44, 3, 2, false)]
    [InlineData(44, 4, 2, true)]
    public void FairOpensOnlyAfterItsLevelAndItsStoryTask(int level, int day, int task, bool opens)
    {
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.LastLevel = level;
            StoryRehearsal.StartAt(StoryRehearsal.TaskAt(day, task)!.Id);
            Fair.DecorationEventConfig.decorationEventActivationConfig.isActive = true;
        });
        Assert.Equal(opens, Fair.Prefs.IsActive);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(8, false)]
    public void AfterAPeriodANewOneBeginsIfDecorationsAreLeft(int placed, bool returns)
    {
        using var map = Running(0, placed: placed);
        Assert.True(Fair.IsCurrentlyActivated);
        map.Run.Clock.Shift(TimeSpan.FromDays(15));
        Fair.OpenOrClose();
        Assert.Equal((false, true, 0), (Fair.IsCurrentlyActivated, Fair.Prefs.IsEventClaimed, Reminders(map)));
        Fair.OpenOrClose();
        Fair.OpenOrClose();
        Assert.Equal((returns, returns ? 14 : -1, placed),
            (Fair.IsCurrentlyActivated, Math.Round(Fair.TimeLeft.TotalDays), Fair.Prefs.CollectedMapItemCount));
    }

    [Fact]
    public void NewPeriodOpensWhenTheMapOpensTheNextTime()
    {
        using var map = new MapScene(() =>
        {
            FairActs.StartFair(Run.Current, blossoms: 0, daysAgo: 15);
            Fair.Prefs.IsActive = false;  // the last period has ended
        });
        Assert.False(Fair.IsCurrentlyActivated);
        Fair.OpenOrClose();
        Assert.Equal((true, 14), (Fair.IsCurrentlyActivated, Math.Round(Fair.TimeLeft.TotalDays)));
    }

    [Fact]
    public void PlayersWhoComeLateHaveTheSameEndAndAreRemindedBeforeIt()
    {
        using var map = new MapScene(() =>
        {
            Fair.DecorationEventConfig.decorationEventActivationConfig.endTime = Run.Current.Clock.Utc.AddHours(30).ToUnixTimeSeconds();
            FairActs.StartFair(Run.Current, 0, 0);
        });
        var end = map.Run.Clock.Utc + Fair.TimeLeft;
        Assert.Equal(30, Fair.TimeLeft.TotalHours, 1.0 / 60);
        Assert.All(map.Run.Get<Notices>().Waiting.Where(notice => notice.Channel == NotificationHelper.DecorationChannelId),
            notice => Assert.True(notice.At < end));
        map.Run.Clock.Shift(TimeSpan.FromHours(30));
        Fair.OpenOrClose();
        Fair.OpenOrClose();
        Assert.False(Fair.IsCurrentlyActivated);
    }

    [Fact]
    public void WithTooFewBlossomsACardLeadsToTheNextLevelAndBack()
    {
        using var map = Running(29);
        Preview(map, "card 1");
        Tap(map, "play-now");
        Assert.IsType<LevelStartPanelManager>(MapScene.Popups.Top);
        Tap(map, "close");
        Assert.IsType<DecorationEventMainPopup>(MapScene.Popups.Top);
    }

    [Fact]
    public void AfterTheLastLevelTournamentLevelsDropBlossoms()
    {
        using var map = Running(0);
        MapScene.Inventory.LastLevel = map.Run.Get<MetaDataRepository>().MaxLevel + 1;
        Preview(map, "card 1");
        Tap(map, "play-now");
        Assert.IsType<LevelStartPanelManager>(MapScene.Popups.Top);
        Tap(map, "play");
        map.Until("the level is open", () => CoreContainer.LevelManager != null);
        Assert.True(CoreContainer.LevelManager!.IsTournamentMode() && MainContainer.CurrencyCollectionModel.MaxCount > 0);
    }

    [Fact]
    public async Task CloudSaveRestoresThePlacedDecorations()
    {
        string sent;
        using (Running(0, daysAgo: 2, placed: 3)) sent = StoredJson.Write(await new DecorationEventDataMarshal().BackupData());
        using var map = new MapScene();
        await new DecorationEventDataMarshal().RestoreData(StoredJson.Read<DecorationEventDataMarshal>(sent)!);
        Assert.Equal((3, true, false),
            (Fair.Prefs.CollectedMapItemCount, Fair.Prefs.HasItemPlacedIndex(2), Fair.Prefs.HasItemPlacedIndex(3)));
        Assert.Equal(12, Fair.TimeLeft.TotalDays, precision: 2);
    }

    [Fact]
    public void ClosingThePreviewChangesNothingAndADoubleTapBuysOnce()
    {
        using var map = Running(50, placed: 1);
        int coins = MapScene.Inventory.CurrentCoin;
        Preview(map, "card 2");
        Tap(map, "exit");
        Assert.True(MapScene.Popups.Top is DecorationEventMainPopup && MetaContainer.MetaStateModel.PopupWrapperLockers.Any);
        Assert.Equal((50, false), (Blossoms, MapServices.Current.Claim.IsClaimed("FairSprouts", 1)));

        Preview(map, "card 2");
        var tick = map.Hand.PlaceOf("tick");
        map.Hand.TapAt(tick);
        map.Hand.TapAt(tick);
        GoOnUntil(map, () => MapScene.Inventory.CurrentCoin > coins);
        map.Until("the bar has left", () => MapScene.Popups.Top == null);
        Assert.Equal((0, 2, coins + CoinsForTwo), (Blossoms, Fair.Prefs.CollectedMapItemCount, MapScene.Inventory.CurrentCoin));
        Assert.True(MapServices.Current.Claim.IsClaimed("FairSprouts", 1));
    }

    [Fact]
    public void DoubleClickThatClosesAPreviewStartsNoOther()
    {
        using var map = Running(50);
        Preview(map, "card 1");
        var exit = map.Hand.PlaceOf("exit");  // another card of the fair's dialog lies behind it
        map.Hand.TapAt(exit);
        map.Run.Play(.1);
        map.Hand.TapAt(exit);
        Assert.False(MetaContainer.PreviewFeatureModel!.IsPreviewOpen);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void PlacedDecorationAndItsGiftSurviveAKill(double seconds)
    {
        using var folder = new TempFolder();
        int coins;
        using (var map = Running(50, placed: 1, data: folder))
        {
            coins = MapScene.Inventory.CurrentCoin;
            Preview(map, "card 2");
            if (seconds == 0) Fair.BuyAndPlace(1);
            else map.Hand.Tap("tick");
            map.Run.Play(seconds);
            map.Run.Get<Prefs>().FlushNow();
            map.Run.Get<Prefs>().CloseWithoutSaving();
        }
        using (var map = new MapScene(data: folder))
        {
            map.Until("it stands", () => MapServices.Current.Claim.IsClaimed("FairSprouts", 1));
            Assert.Equal((0, 2, coins + CoinsForTwo), (Blossoms, Fair.Prefs.CollectedMapItemCount, MapScene.Inventory.CurrentCoin));
        }
    }

    [Theory]
    [InlineData(60, 2, 3.5, 1.5)]
    [InlineData(61, 2, 3.5, 0)]
    [InlineData(60, 3, 3.5, 0)]
    [InlineData(60, 2, 2.9, 0)]
    [InlineData(150, 6, 13, 1)]
    public void SpecialOfferOpensForPlayersWithFewDecorations(int blossoms, int placed, double day, double daysOpen)
    {
        using var map = Running(blossoms, day, placed);
        Assert.Equal(daysOpen, Fair.Offer.IsActive ? Fair.Offer.TimeLeft.TotalDays : 0, precision: 2);
    }

    [Fact]
    public void AfterTheLastDecorationLevelsStillDropBlossomsButOffersAndRemindersEnd()
    {
        using var map = Running(150, daysAgo: 12.1, placed: 6);
        CurrencyCollectionPref.CurrencyCollectedPoint = 380;
        Fair.BuyAndPlace(6);
        Assert.Equal((true, true, true), (Fair.Offer.IsActive, MainContainer.CurrencyInfoModel.IsActive, Reminders(map) > 0));
        Fair.BuyAndPlace(7);
        Assert.Equal((false, true, false), (Fair.Offer.IsActive, MainContainer.CurrencyInfoModel.IsActive, Reminders(map) > 0));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BoughtOfferGivesItsBlossomsOnceAndDoesNotOpenAgain(bool isAnswerLost)
    {
        using var map = Running(10, daysAgo: 3.5);
        var till = Till.Open();
        till.LosesAnswers = isAnswerLost;
        map.Until("it greets", () => MapScene.Popups.Top is DecorationEventSpecialOfferPopup);
        map.Run.Play(.5);
        Tap(map, "buy 2");
        if (isAnswerLost)
        {
            MapScene.Popups.RemoveAllDialogs();
            MainContainer.PurchaseHandler!.ResumeOpenOrders();
            Tap(map, LocalizationTerms.General.Utils.Ok);
        }
        GoOnUntil(map, () => Blossoms > 10);
        Assert.Equal((260, 0), (Blossoms, MainContainer.OwedRewards.AmountLeft(RewardType.CollectableCurrency)));
        CurrencyCollectionPref.CurrencyCollectedPoint = 0;
        Fair.OpenOrClose();
        Assert.False(Fair.Offer.IsActive);
    }

    /// <summary>The store may confirm a payment for the last fair while the new fair's offer waits to open by itself.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void PaymentKeepsOnlyTheOfferOfItsOwnFairFromOpeningByItself(bool isForThisFair, bool opens)
    {
        using var map = Running(10);
        map.Run.Clock.Shift(TimeSpan.FromDays(3.5));
        Fair.OpenOrClose();  // the offer begins, and its dialog waits for the next visit to the map
        var order = Fair.Offer.OrderOf(Fair.Offer.Config.rewardShopModel[0]);
        if (!isForThisFair) order = order with { Data = order.Data.Replace(Fair.DecorationEventConfig.decorationID, "last-fair") };
        var blossoms = MainContainer.OwedRewards.Owe(source: null, order.Goods);
        DecorationEventSpecialOfferChecker.Settle(new(order, blossoms, IsFirst: false));
        Assert.Equal(opens, MetaPopupWrapperPrefs.GetPopupList().Contains($"{PopupName.DecorationEventSpecialOffer}"));
    }

    [Theory]
    [InlineData("", 3)]
    [InlineData("id", 14)]
    [InlineData("hours", 14)]
    [InlineData("gifts", 14)]
    [InlineData("currency", 14)]
    [InlineData("scene", 14)]
    [InlineData("picture", 14)]
    [InlineData("box", 14)]
    [InlineData("blossoms", 14)]
    public void ServerConfigurationIsUsedOnlyIfItIsValidAndForTheSameFair(string fault, int days)
    {
        using var run = new Run(new());
        using var here = run.Enter();
        Game.Prepare(run);
        var sent = JsonNode.Parse(StoredJson.Write(DecorationEventConfig.Load()))!;
        sent["decorationEventActivationConfig"]!["eventDuration"] = 3;
        if (fault == "id") sent["decorationID"] = "another";
        if (fault == "hours") sent["decorationEventNotificationConfig"]!["noitficationHours"] = new JsonArray();
        if (fault == "gifts") sent["decorationEventProgressConfig"]!["progressRewards"] = new JsonArray();
        if (fault == "currency") sent["decorationEventSpecialOfferConfig"]!["rewardShopModel"]![0]!["shop_items"] = new JsonArray();
        if (fault == "scene") sent["decorationMainPopupConfig"]!["steps"]![3]!["placementTaskPath"] = "nowhere";
        if (fault == "picture") sent["decorationMainPopupConfig"]!["steps"]![3]!["iconPath"] = "nowhere";
        if (fault == "box") sent["decorationEventProgressConfig"]!["progressRewards"]![1]!["giftSpritePath"] = null;
        if (fault == "blossoms") sent["decorationEventCurrencyConfig"]!["currencyType"] = (int)CurrencyType.PinkFlower;
        DecorationEventConfig.Remote.Save(sent.ToJsonString());
        Assert.Equal(days, DecorationEventConfig.Load().decorationEventActivationConfig.eventDuration);
        Assert.DoesNotContain(run.Get<EventJournal>().Events, report => report.Detail.Contains('{'));
    }
}
