using Wemble.Events;
using Wemble.Map;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Level;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public class ClawTests
{
    static LuckyClawLogic Claw => Run.Current.Get<LuckyClawLogic>();

    static MapScene OpenMap(int stage = 0)
    {
        var map = new MapScene(() =>
        {
            MapScene.Inventory.LastLevel = 60;
            EventDays.GoTo(DayOfWeek.Monday, 10);
        });
        MapScene.Popups.RemoveAllDialogs();
        LuckyClawPref.Stage = stage;
        LuckyClawPref.State = Claw.CurrentStage.stateType;
        return map;
    }

    static void OpenClaw(MapScene map)
    {
        map.Until("the icon is tapped", () => map.Hand.TryTap("claw"));
        map.Run.Play(.5);
    }

    static void TakeTheGift(MapScene map)
    {
        map.Until("the ball comes", () => MapScene.Popups.Top is GiftUnpackerPopup);
        map.Until("it is taken", () =>
        {
            if (MapScene.Popups.Top is not GiftUnpackerPopup) return true;
            map.Hand.TryTap("go on");
            return false;
        });
        map.Run.Play(.5);
    }

    [Fact]
    public void EachRoundGivesTheSpecialBallMoreTickets()
    {
        var stage = new LuckyClawRewards
        {
            specialRewardChanceRate = 2,
            rewards = [new() { chance = 3 }, new() { chance = .2f }, new() { chance = 1, isSpecial = true }, new() { chance = 0 }],
        };
        Assert.Equal([3, 1, 1, 0], stage.Tickets(round: 1));
        Assert.Equal([3, 1, 4, 0], stage.Tickets(round: 3));
        Assert.True(stage.Draw(round: 5000, new Random(1)).isSpecial);
    }

    [Fact]
    public void AnEmptyBallUsesUpItsTry()
    {
        using var map = OpenMap();
        foreach (var ball in Claw.Config!.rewards.SelectMany(stage => stage.rewards))
            (ball.reward, ball.chance) = ball.isSpecial ? (ball.reward, 0) : ([], 1);
        OpenClaw(map);
        int tries = 0;
        for (; map.Hand.TryTap("go on"); tries++) map.Run.Play(6);
        Assert.Equal((Claw.Config.CountStages(LuckyClawStateType.Free), LuckyClawStateType.Advertise), (tries, LuckyClawPref.State));
    }

    [Fact]
    public void ClawOpensAfterItsLevelOnItsDaysAndOtherDaysDeleteTheProgress()
    {
        using var game = new PlayedLevel(number: 0);
        foreach (var (level, day, isOpen, stage) in (ReadOnlySpan<(int, DayOfWeek, bool, int)>)
            [(59, DayOfWeek.Monday, false, 0), (60, DayOfWeek.Monday, true, 0), (60, DayOfWeek.Tuesday, true, 1),
                (60, DayOfWeek.Wednesday, false, 0)])
        {
            game.Inventory.LastLevel = level;
            EventDays.GoTo(day, 10);
            Claw.Start();
            Assert.Equal((isOpen, stage), (Claw.IsActive, LuckyClawPref.Stage));
            if (isOpen) Claw.DrawFromCurrentStage(LuckyClawStateType.Free);
        }
    }

    [Fact]
    public void DeletedProgressStaysDeletedEvenIfItCouldHaveLastedLonger()
    {
        using var game = new PlayedLevel(number: 0);
        game.Inventory.LastLevel = 60;
        EventDays.GoTo(DayOfWeek.Monday, 10);
        Claw.Start();
        Claw.Config!.resetDuration = 14;
        LuckyClawPref.Period.Forget();
        Claw.Start();
        Claw.DrawFromCurrentStage(LuckyClawStateType.Free);
        EventDays.GoTo(DayOfWeek.Wednesday, 10);
        Claw.Start();
        EventDays.GoTo(DayOfWeek.Monday, 9);
        Claw.Start();
        Assert.Equal((true, 0), (Claw.IsActive, LuckyClawPref.Stage));
    }

    [Fact]
    public void RemindersThatHavePassedAreLeftOutAndOldOnesReplaced()
    {
        using var game = new PlayedLevel(number: 0);
        EventDays.GoTo(DayOfWeek.Saturday, 15);
        for (int i = 0; i < 2; i++) LuckyClawReminders.Schedule([DayOfWeek.Saturday, DayOfWeek.Sunday]);
        Assert.Equal([4, 20, 28], game.Run.Get<Notices>().Waiting.Where(notice => notice.Channel == "lucky_claw")
            .Select(notice => (int)Math.Round((notice.At - game.Run.Clock.Utc).TotalHours)).Order());
    }

    [Fact]
    public void FreeTriesAreFollowedByVideosUntilTheGoldenBallPutsItsPrizeIntoTheGarden()
    {
        using var map = OpenMap();
        map.Run.OfferVideos();
        OpenClaw(map);
        for (int i = 0; i < 2; i++)
        {
            map.Hand.Tap("go on");
            TakeTheGift(map);
        }
        LuckyClawPref.Round = 40;
        map.Hand.Tap("watch");
        map.Until("the try is drawn", () => LuckyClawPref.State == LuckyClawStateType.Purchase);
        Assert.Equal([20180], MainContainer.OwedRewards.OwedCosmetics);
        TakeTheGift(map);
        map.Until("it is in the garden", () => MapServices.Current.Claim.IsClaimed("ClawPinwheels", 1));
        OpenClaw(map);
        Assert.True(map.Hand.TryTap("buy"));
    }

    [Fact]
    public void RefusedPurchaseDrawsNoBallAndPaidOneDrawsOne()
    {
        using var map = OpenMap(stage: 3);
        var till = Till.Open();
        Claw.CurrentStage.rewards[0].chance = 0;
        till.Refuses = true;
        OpenClaw(map);
        map.Hand.Tap("buy");
        map.Until("it is refused", () => MapScene.Popups.Top is PurchaseFeedback);
        MapScene.Popups.RemoveLastDialog();
        till.Refuses = false;
        int coins = MapScene.Inventory.CurrentCoin;
        map.Until("it is bought", () => map.Hand.TryTap("buy"));
        TakeTheGift(map);
        Assert.Equal((1, 1), (till.Paid.Count, LuckyClawPref.Round));
        Assert.InRange(MapScene.Inventory.CurrentCoin - coins, 500, 1000);
    }

    [Fact]
    public void OrderConfirmedAfterTheProgressWasDeletedStillGivesABall()
    {
        using var map = OpenMap();
        Claw.Config!.rewards[3].rewards[0].chance = 0;
        int coins = MapScene.Inventory.CurrentCoin;
        Claw.Settle(new(Claw.CreateOrder(), MainContainer.OwedRewards.Owe(null), IsFirst: true));
        TakeTheGift(map);
        Assert.InRange(MapScene.Inventory.CurrentCoin - coins, 500, 1000);
        Assert.True(Claw.IsNextTryFree);
    }

    [Fact]
    public void ClosingTheClawLeadsBackToTheShop()
    {
        using var map = OpenMap();
        var shop = MapScene.Popups.ShowDialog<ShopBundlePopup>(ShopBundlePopup.Path);
        shop.MoreButton();
        map.Run.Play(1);
        map.Until("its card is tapped", () =>
        {
            map.Hand.Wheel(new(600, 500), steps: -1);
            map.Run.Play(.4);
            return map.Hand.TryTap("to the claw");
        });
        map.Run.Play(.5);
        Assert.False(shop.Object.Active);
        map.Hand.Tap("close");
        map.Run.Play(.5);
        Assert.True(MapScene.Popups.Top == shop && shop.Object.Active);
    }
}
