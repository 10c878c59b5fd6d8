using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Ui;

public sealed class GiftTests : InFolder
{
    static readonly RewardItem[] three =
        [new(RewardType.Coin, 50), new(RewardType.Cosmetic, 1), new(RewardType.Rocket, 3), new(RewardType.InfiniteHeart, 120)];

    void Play(Action<Run, Hand> session) => Play(run =>
    {
        PopupManager.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());
        session(run, new(run));
    });

    static GiftUnpackerPopup Show(AnalyticsEventType type, params RewardItem[] rewards)
    {
        var gift = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        gift.SetConfig(rewards, type);
        return gift;
    }

    static bool IsOpen => MainContainer.PopupManager.IsAnyDialogActive();

    /// <summary>
    /// Opens the wrapping and sends the rewards to their counters. Each tap is doubled: the second one must be ignored, because something
    /// is moving.
    /// </summary>
    static void TapThrough(Run run, Hand hand)
    {
        run.Play(.3);
        hand.Tap("go on");
        hand.Tap("go on");
        Assert.True(run.PlayUntil(() => hand.Sees(LocalizationTerms.General.Popup.GiftUnpacker.TapToContinue)));
        run.Play(.35);  // until the last reward has come to rest
        hand.Tap("go on");
        hand.Tap("go on");
    }

    [Fact]
    public void EachRewardIsCreditedAsItLandsAndTheDialogClosesAfterTheLast() => Play((run, hand) =>
    {
        var credits = new List<(string, int, double)>();
        run.Get<ResourceJournal>().Added += e =>
        {
            if (e.ItemType == "EndOfDay") credits.Add((e.Currency, e.Amount, run.Clock.Time));
        };
        var told = new List<string>();
        var gift = Show(AnalyticsEventType.TaskDayReward, three);
        gift.Finished = () => told.Add($"finished, {IsOpen}");
        gift.OnExit(() => told.Add($"first, {IsOpen}"));
        gift.OnExit(() => told.Add("second"));
        TapThrough(run, hand);
        Assert.True(run.PlayUntil(() => gift.Object.FindAllBelow<Sprite>().Any(flying => flying.Object.Parent == gift.Object
            && flying.Object.Name == "rocket")));
        double rocketLeft = run.Clock.Time;
        Assert.True(run.PlayUntil(() => told.Count > 0));
        double closed = run.Clock.Time;

        Assert.Equal([("coin", 50), ("rocket", 3), ("infiniteheart", 120)], credits.Select(c => (c.Item1, c.Item2)));
        Assert.Equal(1, credits[1].Item3 - rocketLeft, .04);
        Assert.Equal(.3, credits[1].Item3 - credits[0].Item3, .02);
        Assert.Equal(.3, credits[2].Item3 - credits[1].Item3, .02);
        Assert.Equal(.2, closed - credits[2].Item3, .05);
        Assert.True(run.PlayUntil(() => !IsOpen));
        Assert.Equal(["finished, True", "first, False", "second"], told);
        Assert.Equal((2050, 3, true),
            (MainContainer.MetaInventory.CurrentCoin, MainContainer.MetaInventory.Rocket, MainContainer.MetaInventory.HeartInfinitActive));
    });

    [Fact]
    public void OnlyBoostersThatAreOwnedOrInTheGiftHaveACounter() => Play((run, _) =>
    {
        MainContainer.MetaInventory.Rake = 1;
        var gift = Show(AnalyticsEventType.None, new(RewardType.Coin, 50), new(RewardType.InfiniteBomb, 60));
        run.Step();
        RewardType[] boosters = [RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel, RewardType.Rake, RewardType.Trowel,
            RewardType.WaterPipe];
        Assert.Equal([RewardType.Bomb, RewardType.Rake],
            boosters.Where(kind => gift.Object.FindBelow<StockBars>()!.CounterFor(kind) != null));
    });

    [Fact]
    public void TapsAreIgnoredWhileTheRewardsComeOut() => Play((run, hand) =>
    {
        Show(AnalyticsEventType.None, three);
        run.Play(.3);
        do
        {
            hand.Tap("go on");
            run.Step();
        }
        while (!hand.Sees(LocalizationTerms.General.Popup.GiftUnpacker.TapToContinue) && run.Clock.Time < 10);
        run.Play(5);
        Assert.Equal((true, 2000), (IsOpen, MainContainer.MetaInventory.CurrentCoin));
    });

    [Theory]
    [InlineData("gift", AnalyticsEventType.VideoReward, null, "120 VideoReward Default")]
    [InlineData("gift", AnalyticsEventType.ShopPopup, "pack", "")]
    [InlineData("gift", AnalyticsEventType.DirectPurchase, " ", "")]
    [InlineData("gift", AnalyticsEventType.DirectPurchase, "pack", "120 Shop Default_Default_pack")]
    [InlineData("prize", AnalyticsEventType.DirectPurchase, "pack", "120 Shop Default_Default_pack")]
    [InlineData("chest", AnalyticsEventType.WelcomeBack, null, "2 Misc WelcomeBack")]
    [InlineData("chest", AnalyticsEventType.VideoReward, null, "")]
    [InlineData("chest", AnalyticsEventType.DirectPurchase, "pack", "2 Shop Default_Default_pack")]
    [InlineData("prize", AnalyticsEventType.VideoReward, null, "120 EndOfDay Default")]
    [InlineData("prize", AnalyticsEventType.BeginnersLuck, null, "120 Shop BeginnersLuck")]
    public void EachDialogReportsInItsOwnWay(string dialog, AnalyticsEventType type, string? bought, string reported) => Play((run, hand) =>
    {
        var reports = new List<string>();
        run.Get<ResourceJournal>().Added += e => reports.Add($"{e.Amount} {e.ItemType} {e.ItemId}");
        LastPurchase.SetCurrentSkuBought(bought);
        RewardItem[] hearts = [new(RewardType.InfiniteHeart, 120)];
        var popups = MainContainer.PopupManager;
        if (dialog == "gift") Show(type, hearts);
        else if (dialog == "chest") popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(hearts, type);
        else popups.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path)
            .ConfigPopup(new() { Title = "", Picture = "medal", CommonRewards = hearts, EventType = type });
        TapUntilClosed(run, hand);
        // The first report comes from the stock itself.
        Assert.Equal(reported, string.Join(", ", reports.Skip(1)));
    });

    internal static void TapUntilClosed(Run run, Hand hand)
    {
        for (int tap = 0; tap < 40 && IsOpen; tap++)
        {
            run.Play(.5);
            hand.TryTap("go on");
        }
        Assert.False(IsOpen);
    }

    [Theory]
    [InlineData("RED", null, "red")]
    [InlineData("tartan", null, "blue")]
    [InlineData("", "gift-purple-3", "purple")]
    public void OpenedBoxHasTheColourOfTheTappedOne(string skin, string? picture, string opens) => Play((run, _) =>
    {
        var corner = Canvas.InFrontOf(MainContainer.PopupManager.Object.FindAbove<Camera>()!).Open(new Corner(picture ?? "star"));
        run.Play(.1);
        var gift = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        gift.SetConfig(null, AnalyticsEventType.None, skin: skin, from: picture == null ? null : corner.Picture);
        run.Play(.1);
        Assert.Equal(opens, gift.Object.FindBelow<Puppet>()!.Skin);
    });

    [Theory]
    [InlineData(RewardType.Coin, 30, 2030, 2000)]
    [InlineData(RewardType.Coin, 3000, 2030, 0)]
    [InlineData(RewardType.SeasonPassGoldenTicket, 30, 2000, 2000)]
    public void RewardCanBeAddedToTheStockAndRemovedAgain(RewardType type, int taken, int after, int atLast) => Play((_, _) =>
    {
        var items = new MetaItemController(MainContainer.MetaInventory);
        items.IncreaseItem(new(type, 30));
        Assert.Equal(after, MainContainer.MetaInventory.CurrentCoin);
        items.DecreaseItem(new(type, taken));
        Assert.Equal(atLast, MainContainer.MetaInventory.CurrentCoin);
    });

    [Fact]
    public void RewardsThatWereFlyingWhenTheGameWasKilledAreCreditedAtTheNextStart()
    {
        Play((run, hand) =>
        {
            Show(AnalyticsEventType.None, three);
            TapThrough(run, hand);
            Assert.True(run.PlayUntil(() => MainContainer.MetaInventory.CurrentCoin == 2050));
            Assert.Equal(0, MainContainer.MetaInventory.Rocket);
        });
        for (int start = 0; start < 2; start++)
            Play((_, _) => Assert.Equal((2050, 3), (MainContainer.MetaInventory.CurrentCoin, MainContainer.MetaInventory.Rocket)));
    }

    [Fact]
    public void ARemovedDialogStillCreditsItsRewards() => Play((run, _) =>
    {
        Show(AnalyticsEventType.None, three);
        run.Play(1);
        MainContainer.PopupManager.RemoveAllDialogs();
        run.Play(1);
        Assert.Equal((2050, 3), (MainContainer.MetaInventory.CurrentCoin, MainContainer.MetaInventory.Rocket));
    });

    [Fact]
    public void ASpecialPrizeClosesAllDialogsAndCallsBackOnce() => Play((run, hand) =>
    {
        int told = 0;
        Show(AnalyticsEventType.None);
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = "A cat", Figure = "cat-walking", CommonRewards = three, PostRewardCallback = () => told++,
        });
        run.Play(.3);
        for (int tap = 0; tap < 2; tap++)
        {
            hand.Key(EditKey.Back);
            run.Play(5);
        }
        Assert.Equal((1, false, 2050), (told, IsOpen, MainContainer.MetaInventory.CurrentCoin));
    });

    [Theory]
    [InlineData(RewardType.Coin, 250, false, "x250")]
    [InlineData(RewardType.InfiniteHeart, 90, false, "1 h and 30 min")]
    [InlineData(RewardType.InfiniteBomb, 60, false, "1 h")]
    [InlineData(RewardType.InfiniteRocket, 45, false, "45 min")]
    [InlineData(RewardType.InfiniteRocket, 0, false, "")]
    [InlineData(RewardType.InfiniteRocket, 90, true, "90 min")]
    public void TheAmountOfARewardIsShownAsText(RewardType type, int value, bool onlyMinutes, string words) => Play((_, _) =>
    {
        TranslationUtil.SetEnglish();
        Assert.Equal(words, InventoryReward.Amount(new(type, value), onlyMinutes));
    });

    sealed class Corner(string picture = "star") : View
    {
        public Component Picture = null!;
        protected override Component Build() => Picture = Icon(picture, 90);
    }

    [Fact]
    public void RewardBubbleClosesItselfAndCallsBackUnlessItWasClosedBefore() => Play((run, hand) =>
    {
        var corner = Canvas.InFrontOf(MainContainer.PopupManager.Object.FindAbove<Camera>()!).Open(new Corner());
        run.Step();
        int closed = 0;
        ProgressRewardBubble.Show(corner.Picture, three, () => closed++, words: "For the winner");
        run.Play(1);
        Assert.True(hand.Sees(InventoryReward.Amount(three[0])) && hand.Sees("For the winner"));
        run.Play(4);
        Assert.False(hand.Sees(InventoryReward.Amount(three[0])));

        ProgressRewardBubble.Show(corner.Picture, three, () => closed++).CloseBubble();
        run.Play(6);
        Assert.Equal(1, closed);
    });

    /// <param name="x">The place of the gift: 0 is the edge of the screen at which a line begins, and 1 the other one.</param>
    [Theory]
    [InlineData(.1f, true)]
    [InlineData(.9f, true)]
    [InlineData(.9f, false)]
    public void RewardBubbleStaysOnTheScreen(float x, bool isEnglish) => Play((run, _) =>
    {
        if (isEnglish) TranslationUtil.SetEnglish();
        var canvas = Canvas.InFrontOf(MainContainer.PopupManager.Object.FindAbove<Camera>()!);
        var corner = canvas.Open(new Corner());
        run.Step();
        corner.Picture.At(x, .5f);
        run.Step();
        var bubble = ProgressRewardBubble.Show(corner.Picture, three, () => { });
        run.Play(1);
        float distanceFromMiddle = Math.Abs(canvas.Object.ToLocal(bubble.Object.WorldPosition).X);
        Assert.InRange(distanceFromMiddle + bubble.Layout().Size.X / 2, 0, canvas.Size.X / 2);
    });
}
