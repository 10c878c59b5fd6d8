using Wemble.Events;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public sealed class WheelTests : IDisposable
{
    readonly MapScene map = new(() =>
    {
        MapScene.Inventory.LastLevel = 12;
        EventDays.GoTo(DayOfWeek.Monday, 10);
    });

    LuckyWheelLogic Logic => map.Run.Get<LuckyWheelLogic>();
    static int PriceOfASpin => LuckyWheelTotalConfig.Load().popupConfigs[2].coinNeededForSpin;

    public void Dispose() => map.Dispose();

    LuckyWheelPopup Open(int spin = 0)
    {
        LuckyWheelPref.NextSpinIndex = spin;
        MapScene.Popups.RemoveAllDialogs();
        map.Until("the icon is tapped", () => map.Hand.TryTap("wheel"));
        map.Run.Play(.5);
        return Assert.IsType<LuckyWheelPopup>(MapScene.Popups.Top);
    }

    [Theory]
    [InlineData(49, 0)]
    [InlineData(79, 2)]
    [InlineData(80, 3)]
    public void ATicketFallsIntoItsPrizesRange(int ticket, int slot) => Assert.Equal(slot,
        new LuckyWheelItemsConfig { rewardItemAndChance = [.. ((int[])[50, 0, 30, 20])
            .Select(chance => new RewardItemAndChance(RewardType.Coin, 1, chance))] }.SlotOf(ticket));

    [Fact]
    public void WheelStopsAfterOneToTwoTurns() => Assert.Equal((765, 3.825), Wheel.PlanStop(3, fromAngle: 90));

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    public void PrizeUnderThePointerIsSavedAtTheStopAndGivenOnce(int slot)
    {
        Logic.LuckyWheelItemsConfig.rewardItemAndChance = [.. Enumerable.Range(0, 8)
            .Select(i => new RewardItemAndChance(i == slot ? RewardType.ItemDecoration : RewardType.Coin, 1000 + i, i == slot ? 1 : 0))];
        int coins = MapScene.Inventory.CurrentCoin;
        var popup = Open();
        map.Hand.Tap("go on");
        map.Run.Play(.7);
        map.Hand.Key(EditKey.Back);
        map.Hand.Tap("go on");
        Assert.Equal((1000 + slot, 1), (MainContainer.OwedRewards.AmountLeft(RewardType.Coin), LuckyWheelPref.NextSpinIndex));
        map.Until("the gift comes", () => MapScene.Popups.Top is GiftUnpackerPopup);
        var wheel = popup.Object.FindBelow<Wheel>()!;
        Assert.Equal(0, Math.IEEERemainder(wheel.Angle - 45 * slot, 360), .001);
        map.Until("the gift is taken", () => !map.Hand.TryTap("go on") && MapScene.Popups.Top == popup);
        Assert.Equal((coins + 1000 + slot, false), (MapScene.Inventory.CurrentCoin, Logic.IsRdyToSpin()));

        // Now the wheel stands as at the beginning, with the prizes of the next spin. They pop up one after the other.
        Assert.Equal(0, wheel.Angle);
        map.Run.Play(1.5);
        var nextCoins = Logic.LuckyWheelItemsConfig.rewardItemAndChance.Where(prize => prize.Type == RewardType.Coin);
        Assert.All(nextCoins, prize => Assert.True(map.Hand.Sees(Kit.Times(prize.Value))));
    }

    [Fact]
    public void TooFewCoinsOpenTheShopAndAPaidSpinStaysPaidUntilItsPrizeIsDrawn()
    {
        MapScene.Inventory.CurrentCoin = PriceOfASpin - 1;
        Open(spin: 2);
        map.Hand.Tap("pay");
        Assert.IsType<ShopBundlePopup>(MapScene.Popups.Top);
        MapScene.Inventory.CurrentCoin = PriceOfASpin;
        Open(spin: 2);
        map.Hand.Tap("pay");
        Assert.Equal((0, true), (MapScene.Inventory.CurrentCoin, Logic.IsNextSpinFree));
        Logic.Draw();
        Assert.Equal((CostType.Coin, false), (Logic.LuckyWheelItemsConfig.costType, Logic.IsNextSpinFree));
    }

    [Fact]
    public void OpenDialogOffersASpinForAVideoAfterTheWait()
    {
        map.Run.OfferVideos();
        Logic.Draw().Prize.CreditAll();
        map.Run.Clock.Shift(TimeSpan.FromMinutes(29));
        Open(spin: 1);
        Assert.False(map.Hand.TryTap("watch"));
        map.Run.Clock.Shift(TimeSpan.FromMinutes(1));
        map.Until("the film is offered", () => map.Hand.TryTap("watch"));
        map.Until("it is stopped", () => map.Hand.TryTap("go on"));
        Assert.Equal((2, false), (LuckyWheelPref.NextSpinIndex, LuckyWheelPref.IsPaid(CostType.Advertise)));
    }

    [Fact]
    public void SpinPaidWithCoinsIsKeptWhileTheNextDaysVideoSpinIsUsed()
    {
        map.Run.OfferVideos();
        MapScene.Inventory.CurrentCoin = PriceOfASpin;
        Open(spin: 2);
        map.Hand.Tap("pay");
        EventDays.GoTo(DayOfWeek.Tuesday, 10);
        Logic.ResetIfNeeded();
        Open(spin: 1);
        map.Hand.Tap("watch");
        map.Until("it is stopped", () => map.Hand.TryTap("go on"));
        Assert.Equal((CostType.Coin, true), (Logic.LuckyWheelItemsConfig.costType, Logic.IsNextSpinFree));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(-30)]
    public void MovingTheClockToAndFroBringsNoSecondFreeSpin(int days)
    {
        var wheel = map.Run.Get<LuckyWheelLogic>();
        wheel.Draw();
        map.Run.Clock.Shift(TimeSpan.FromDays(days));
        if (wheel.ResetIfNeeded()) wheel.Draw();
        map.Run.Clock.Shift(TimeSpan.FromDays(-days));
        Assert.Equal((false, 1), (wheel.ResetIfNeeded(), LuckyWheelPref.NextSpinIndex));
        map.Run.Clock.Shift(TimeSpan.FromDays(1));
        Assert.True(wheel.ResetIfNeeded());
    }

    [Fact]
    public void SpinAcrossMidnightDoesNotUseTheNewDaysFreeSpin()
    {
        Logic.Draw();
        EventDays.GoTo(DayOfWeek.Tuesday, .01);
        Logic.Draw();
        Assert.Equal((true, CostType.Free), (Logic.IsRdyToSpin(), Logic.LuckyWheelItemsConfig.costType));
    }
}
