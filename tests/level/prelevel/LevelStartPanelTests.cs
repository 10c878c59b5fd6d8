using Wemble.Board;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LevelStartPanelTests
{
    /// <summary>A run in which only the pre-level panel is open.</summary>
    sealed class OpenedPanel : InsideRun
    {
        /// <param name="stock">Changes the player's stock before the panel opens.</param>
        public OpenedPanel(int level, int coins = 5000, Action<MetaInventory>? stock = null, string? data = null, bool films = false,
            bool tournament = false)
            : base(new() { Strict = true, Data = data })
        {
            Game.Prepare(Run);
            if (films) Run.OfferVideos();
            MainContainer.MetaInventory.CurrentCoin = coins;
            stock?.Invoke(MainContainer.MetaInventory);
            PopupManager.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
            Panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
            Panel.IsFromEndTournament = tournament;
            Panel.SetCurrentLevel(level);
            Panel.OnPlay = (_, boosters) => ChosenBoosters = boosters;
            Run.Play(seconds: 1);
        }

        public LevelStartPanelManager Panel { get; }

        /// <summary>Null until the level is started.</summary>
        public IReadOnlySet<ItemType>? ChosenBoosters { get; private set; }

        public void Tap(string name)
        {
            Hand.Tap(name);
            Run.Play(seconds: .6);
        }
    }

    [Theory]
    [InlineData("rocket", ItemType.Rocket, 7)]
    [InlineData("bomb", ItemType.Bomb, 15)]
    [InlineData("pinwheel-neutral", ItemType.DiscoBall, 20)]
    public void BoosterSlotUnlocksAtItsLevel(string slot, ItemType booster, int unlockLevel)
    {
        foreach (int level in new[] { unlockLevel - 1, unlockLevel })
        {
            using var open = new OpenedPanel(level, stock: stock => stock.Rocket = stock.Bomb = stock.Disco = 2);
            if (MainContainer.PopupManager.Top is BoosterUnlockPopup) open.Tap("take");
            open.Run.Play(seconds: 2);
            int before = StockOf(booster);
            open.Tap(slot);
            open.Tap("play");
            Assert.Equal(level == unlockLevel, open.ChosenBoosters!.Contains(booster));
            Assert.Equal(before, StockOf(booster));  // it is subtracted when it is on the board
        }
    }

    static int StockOf(ItemType booster)
    {
        var stock = MainContainer.MetaInventory;
        return booster switch { ItemType.Rocket => stock.Rocket, ItemType.Bomb => stock.Bomb, _ => stock.Disco };
    }

    [Theory]
    [InlineData(499, 0, 499)]
    [InlineData(500, 3, 0)]
    public void PlayerWithExactlyThePriceCanBuyAPack(int coins, int rockets, int left)
    {
        using var open = new OpenedPanel(level: 8, coins);
        MainContainer.GameEconomyConfig.PowerupRocketCoin = 500;
        open.Tap("rocket");
        open.Tap("buy");
        Assert.Equal((rockets, left), (MainContainer.MetaInventory.Rocket, MainContainer.MetaInventory.CurrentCoin));
        Assert.Equal(rockets == 0, MainContainer.PopupManager.Top is ShopBundlePopup);
    }

    [Fact]
    public void FirstFreeRocketsArriveOneByOne()
    {
        using var open = new OpenedPanel(level: 7);
        open.Hand.Tap("take");
        var times = new List<double>();
        MainContainer.MetaInventory.RockerUpdated += _ => times.Add(open.Run.Clock.Time);
        open.Run.PlayUntil(() => MainContainer.PopupManager.Top == open.Panel);
        double start = open.Run.Clock.Time;
        open.Run.Play(seconds: .9);
        open.Hand.Tap("play");  // both buttons are ignored while the rockets fly in
        open.Hand.Tap("close");
        open.Run.Play(seconds: 1);
        Assert.Equal((null, open.Panel), (open.ChosenBoosters, MainContainer.PopupManager.Top));
        Assert.Equal(3, MainContainer.MetaInventory.Rocket);
        for (int i = 0; i < 3; i++)
        {
            double flightStart = .05 + .2 * i;
            Assert.InRange(times[i] - start, flightStart + .7 - .04, flightStart + .7 + .06);
        }
    }

    [Fact]
    public void RocketsStillInFlightWhenTheGameIsKilledArriveAtTheNextStart()
    {
        using var folder = new TempFolder();
        using (var open = new OpenedPanel(level: 7, data: folder))
        {
            open.Hand.Tap("take");
            Assert.True(open.Run.PlayUntil(() => MainContainer.MetaInventory.Rocket == 1));
            open.Run.Step();
            open.Run.Get<Prefs>().CloseWithoutSaving();
        }
        for (int start = 0; start < 2; start++)
        {
            using var open = new OpenedPanel(level: 7, data: folder);
            Assert.Equal((3, open.Panel), (MainContainer.MetaInventory.Rocket, MainContainer.PopupManager.Top));
        }
    }

    [Theory]
    [InlineData(7, 1, false)]
    [InlineData(8, 1, true)]
    [InlineData(8, 0, true)]
    public void VideoGivesABoosterAndStartsTheLevel(int level, int hearts, bool isOffered)
    {
        using var open = new OpenedPanel(level, stock: stock => stock.Heart = hearts, films: true);
        if (!isOffered)
        {
            Assert.Throws<InvalidOperationException>(() => open.Hand.Tap("watch"));
            return;
        }
        open.Tap("watch");
        Assert.Equal(1, MainContainer.MetaInventory.Rocket);
        if (hearts == 0)
        {
            Assert.IsType<HeartPopup>(MainContainer.PopupManager.Top);
            MainContainer.MetaInventory.Heart = 1;
            MainContainer.PopupManager.RemoveLastDialog();
            open.Run.Play(seconds: .3);
            open.Tap("play");
        }
        Assert.Equal([ItemType.Rocket], open.ChosenBoosters!);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(30, true)]
    public void WithoutHeartsALevelStartsOnlyIfHeartsAreEndless(int endlessMinutes, bool starts)
    {
        using var open = new OpenedPanel(level: 4, stock: stock =>
        {
            stock.Heart = 0;
            stock.AddInfinityTime(endlessMinutes);
        });
        int reports = open.Run.Get<ResourceJournal>().Events.Count;
        open.Tap("play");
        Assert.Equal((starts, !starts), (open.ChosenBoosters != null, MainContainer.PopupManager.Top is HeartPopup));
        Assert.Equal(reports, open.Run.Get<ResourceJournal>().Events.Count);
    }

    [Fact]
    public void VideoCannotBeStartedUntilTheGiftHasArrived()
    {
        using var open = new OpenedPanel(level: 15, films: true);
        open.Tap("take");
        open.Tap("watch");
        open.Run.Play(seconds: 1);
        Assert.Equal((3, 0), (MainContainer.MetaInventory.Bomb, MainContainer.MetaInventory.Rocket));
    }

    [Fact]
    public void ASecondTapOnPlayStartsNothing()
    {
        using var open = new OpenedPanel(level: 4);
        int starts = 0;
        open.Panel.OnPlay = (_, _) => starts++;
        open.Hand.Tap("play");
        open.Hand.TryTap("play");
        open.Panel.StartCurrentLevel();
        Assert.Equal(1, starts);
    }

    [Theory]
    [InlineData(29, true)]
    [InlineData(31, false)]
    public void EndlessBoosterIsUsedOnlyUntilItsTimeEnds(int minutesLater, bool isTaken)
    {
        using var open = new OpenedPanel(level: 16, stock: stock => stock.AddInfinityBomb(30));
        open.Tap("bomb");
        open.Run.Clock.Shift(TimeSpan.FromMinutes(minutesLater));
        open.Run.Play(seconds: .5);
        open.Tap("play");
        Assert.Equal(isTaken, open.ChosenBoosters!.Contains(ItemType.Bomb));
    }

    [Fact]
    public void TournamentLevelShowsItsNumberInTheTournamentAndNeedsTheInternet()
    {
        using var open = new OpenedPanel(level: 44, tournament: true,
            stock: _ => Run.Current.Get<Prefs>().Set("tournament_current_level", 3));
        Assert.True(open.Hand.Sees("مرحلهٔ ۳"));
        open.Run.Get<Device>().IsOnline = false;
        open.Tap("play");
        Assert.True(open.ChosenBoosters == null && MainContainer.PopupManager.Top is PurchaseFeedback);
        open.Run.Get<Device>().IsOnline = true;
        open.Tap(LocalizationTerms.General.Utils.Ok);
        open.Tap("play");
        Assert.True(open.ChosenBoosters != null && CoreContainer.GameLevelController.IsEndLevelTournament());
    }

    [Fact]
    public void UnlockedToolsAreGivenOnlyForATapOnTheButton()
    {
        using var open = new OpenedPanel(level: 10);
        open.Hand.Key(EditKey.Back);
        open.Run.Play(seconds: .5);
        Assert.Equal(0, MainContainer.MetaInventory.Trowel);
        open.Tap("take");
        Assert.Equal((3, null), (MainContainer.MetaInventory.Trowel, BoosterUnlock.DueAt(10)));
    }

    [Fact]
    public void TheVideoOffersTheSameBoosterEachTime()
    {
        using var open = new OpenedPanel(level: 21, films: true);
        var offer = open.Run.Get<BoosterOffer>();
        var first = offer.For(21);
        // The panel first loads the level that was played last. Fewer boosters are possible there, but the offer must stay the same.
        CoreContainer.GameLevelController.LoadedLevelNumber = first!.Item == ItemType.Rocket ? 7 : 8;
        for (int i = 0; i < 8; i++)
        {
            MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path).SetCurrentLevel(21);
            Assert.Same(first, offer.For(21));
        }
    }

    [Fact]
    public void UnlockedSlotsAreHighlightedForAWhileAfterThreeLosses()
    {
        using var open = new OpenedPanel(level: 16, stock: _ => Array.ForEach([16, 16, 16], LevelStartHintManager.IncreaseLoseLevel));
        bool[] HighlightedSlots() => [.. open.Panel.Object.FindAllBelow<SlotAdvice>().Select(advice => advice.IsShown)];
        Assert.Equal([true, true, false], HighlightedSlots());
        open.Run.Play(seconds: 5.2);
        Assert.Equal([false, false, false], HighlightedSlots());
    }

    [Fact]
    public void AHintComesAfterThreeLossesOfOneLevel()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        foreach (int lost in new[] { 12, 12, 13, 12, 12 }) LevelStartHintManager.IncreaseLoseLevel(lost);
        Assert.False(LevelStartHintManager.TakeHint(12));
        LevelStartHintManager.IncreaseLoseLevel(12);
        Assert.True(LevelStartHintManager.TakeHint(12));
        Assert.False(LevelStartHintManager.TakeHint(12));
    }
}
