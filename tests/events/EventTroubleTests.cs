using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

/// <summary>
/// Tests with all events switched on: failing stores, closed videos, and a game that is killed in the middle of an animation.
/// </summary>
public sealed class EventTroubleTests
{
    static MapScene OpenMap(string? data = null)
    {
        var map = new MapScene(() =>
        {
            Run.Current.WithServer();
            EventActs.SwitchAllOn(Run.Current);
        }, data);
        EventActs.CloseGreetings(map.Run);
        return map;
    }

    static void Open(MapScene map, string icon)
    {
        map.Hand.Tap(icon);
        map.Run.Play(1.6);
    }

    static void GoToClawStage(int stage) =>
        (LuckyClawPref.Stage, LuckyClawPref.State) = (stage, Run.Current.Get<LuckyClawLogic>().Config!.rewards[stage].stateType);

    /// <summary>How many times the player has got what the dialog behind this icon sells.</summary>
    static int Sold(string icon) => icon switch
    {
        "treasure" => EndlessTreasurePrefs.TreasureIndex - 2,
        "claw" => LuckyClawPref.Round + LuckyClawPref.FinishedPaidStages,
        _ => Belongings.AtNextStart.Blossoms / 100,
    };

    [Theory]
    [InlineData("treasure", StoreTrouble.Hangs)]
    [InlineData("treasure", StoreTrouble.AnswersLate)]
    [InlineData("treasure", StoreTrouble.AnswersTwice)]
    [InlineData("claw", StoreTrouble.Hangs)]
    [InlineData("claw", StoreTrouble.AnswersLate)]
    [InlineData("claw", StoreTrouble.AnswersTwice)]
    [InlineData("fair-offer", StoreTrouble.Hangs)]
    [InlineData("fair-offer", StoreTrouble.AnswersLate)]
    [InlineData("fair-offer", StoreTrouble.AnswersTwice)]
    public void PurchaseFromAFailingStoreShowsAMessageOrGivesTheGoodsOnce(string icon, StoreTrouble trouble)
    {
        using var map = OpenMap();
        MainContainer.PurchaseHandler!.Dispose();
        MainContainer.PurchaseHandler = new([PaymentBuilders.Myket()]);
        var store = map.Run.Get<StoreSwitches>();
        (store.PaysWithoutSheet, store[StoreStep.Purchase], EndlessTreasurePrefs.TreasureIndex) = (true, trouble, 2);
        GoToClawStage(3);
        Open(map, icon);
        var dialog = MapScene.Popups.Top!;
        map.Hand.Tap(icon == "fair-offer" ? "buy 1" : "buy");
        PlayCoarsely(map, until: () => !MainContainer.PurchaseHandler.IsBusy);
        Assert.IsNotType<LoadingPopup>(MapScene.Popups.Top);
        Assert.True(Sold(icon) == 1 || MapScene.Popups.Top is PurchaseFeedback);

        store[StoreStep.Purchase] = StoreTrouble.None;
        map.Run.TellFocused(true);
        PlayCoarsely(map, until: () => !MainContainer.PurchaseHandler.IsBusy);
        for (int look = 0; look < 60; look++)
        {
            if (MapScene.Popups.Top is PurchaseFeedback or RewardDialog) map.Hand.Key(EditKey.Back);
            map.Run.Step(.25);
        }
        bool isPaid = trouble != StoreTrouble.Hangs;
        Assert.Equal((isPaid ? 1 : 0, Belongings.AtNextStart), (Sold(icon), Belongings.Now));
        if (icon == "treasure") Assert.Equal(isPaid, map.Hand.TryTap("take"));
        if (icon == "fair-offer") Assert.Equal(isPaid, dialog.IsGone);
    }

    static void PlayCoarsely(MapScene map, Func<bool> until)
    {
        for (int second = 0; second < 600 && (second < 2 || !until()); second++) map.Run.Step(1);
        Assert.True(until());
    }

    [Theory]
    [InlineData("wheel", false)]
    [InlineData("wheel", true)]
    [InlineData("claw", false)]
    [InlineData("claw", true)]
    public void ClosedVideoCostsNoTryAndVideoThatRewardsTwiceCountsOnce(string icon, bool isWatched)
    {
        using var map = OpenMap();
        var ads = map.Run.Get<StandInAds>();
        if (isWatched) ads.EndAtOnce();
        else AdHandler.Initialize();
        foreach (var network in map.Run.Get<Assets>()
            .Load<Dictionary<AdvertiseServices, StandInSwitches>>("data/AdNetworks/StandIns")!.Values) network.AnswersTwice = true;
        LuckyWheelPref.NextSpinIndex = 1;
        GoToClawStage(2);
        Open(map, icon);
        map.Hand.Tap("watch");
        if (!isWatched)
        {
            map.Until("the film runs", () => map.Run.Get<FilmPlayer>().Running != null);
            map.Run.Play(1);
            map.Hand.Key(EditKey.Back);
        }
        map.Run.Play(1);
        if (icon == "wheel" && isWatched) map.Hand.Tap("go on");
        int tries = LuckyWheelPref.NextSpinIndex - 1 + LuckyClawPref.Round + LuckyClawPref.FinishedVideoStages;
        Assert.Equal((isWatched ? 1 : 0, false), (tries, LuckyWheelPref.IsPaid(CostType.Advertise)));
        Assert.Equal(icon == "claw" && isWatched ? 1 : 0, new LuckyClawAdvController().WatchedCountForToday());
    }

    [Theory]
    [InlineData("wheel", .1)]
    [InlineData("claw", .1)]
    [InlineData("claw", 4.5)]
    [InlineData("treasure", .1)]
    [InlineData("treasure", 3)]
    public void KillDuringTheAnimationKeepsThePrizeAndGivesNoOtherDraw(string icon, double seconds)
    {
        using var folder = new TempFolder();
        Belongings due;
        using (var map = OpenMap(folder))
        {
            var before = Belongings.Now;
            EndlessTreasurePrefs.TreasureIndex = icon == "treasure" ? 1 : 0;
            Open(map, icon);
            map.Hand.Tap(icon == "treasure" ? "take" : "go on");
            if (icon == "wheel") map.Until("it is stopped", () => map.Hand.TryTap("go on"));
            map.Run.Play(seconds);
            Assert.NotEqual(before, due = Belongings.AtNextStart);
            map.Run.Get<Prefs>().CloseWithoutSaving();
        }
        using (var run = new Run(new() { Strict = true, Data = folder }))
        using (run.Enter())
        {
            MainContainer.GameEconomyConfig = Amounts.Economy;
            Game.Prepare(run);
            int taken = icon switch { "wheel" => LuckyWheelPref.NextSpinIndex, "claw" => LuckyClawPref.FinishedFreeStages,
                _ => EndlessTreasurePrefs.TreasureIndex - 1 };
            Assert.Equal((due, 1), (Belongings.Now, taken));
        }
    }

    [Theory]
    [InlineData("icons")]
    [InlineData("wheel")]
    [InlineData("claw")]
    [InlineData("treasure")]
    public void MostFramesAllocateNoMemory(string toy)
    {
        using var map = OpenMap();
        EventActs.StartEventAnimation(map.Run, toy);
        map.Run.Play(1);
        long[] garbage = new long[60];
        for (int frame = 0; frame < garbage.Length; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            map.Run.Step();
            garbage[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.Equal(0, garbage.Order().ElementAt(garbage.Length / 2));
    }
}
