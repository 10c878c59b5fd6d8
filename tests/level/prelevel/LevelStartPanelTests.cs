using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LevelStartPanelTests
{
    sealed class Opened : IDisposable
    {
        readonly Run.Entered here;

        public Opened(int level, int coins = 5000, Action<MetaInventory>? stock = null, string? data = null, bool films = false)
        {
            Run = new(new() { Strict = true, Data = data });
            here = Run.Enter();
            Game.Prepare(Run);
            Run.Get<RewardedVideos>().EndAtOnce = films;
            MainContainer.MetaInventory.CurrentCoin = coins;
            stock?.Invoke(MainContainer.MetaInventory);
            PopupManager.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
            Panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
            Panel.SetCurrentLevel(level);
            Panel.OnPlay = (_, boosters) => Taken = boosters;
            Hand = new(Run);
            Run.Play(seconds: 1);
        }

        public Run Run { get; }
        public LevelStartPanelManager Panel { get; }
        public Hand Hand { get; }
        public IReadOnlySet<ItemType>? Taken { get; private set; }

        public void Tap(string name)
        {
            Hand.Tap(name);
            Run.Play(seconds: .6);
        }

        public void Dispose()
        {
            here.Dispose();
            Run.Dispose();
        }
    }

    [Theory]
    [InlineData("rocket", ItemType.Rocket, 7)]
    [InlineData("bomb", ItemType.Bomb, 15)]
    [InlineData("pinwheel-neutral", ItemType.DiscoBall, 20)]
    public void ASlotOpensAtItsLevel(string slot, ItemType booster, int opensAt)
    {
        foreach (int level in new[] { opensAt - 1, opensAt })
        {
            using var open = new Opened(level, stock: stock => stock.Rocket = stock.Bomb = stock.Disco = 2);
            if (MainContainer.PopupManager.Top is BoosterUnlockPopup) open.Tap("take");
            open.Run.Play(seconds: 2);
            int before = Stock(booster);
            open.Tap(slot);
            open.Tap("play");
            Assert.Equal(level == opensAt, open.Taken!.Contains(booster));
            Assert.Equal(before, Stock(booster));  // the board takes it when it finds a place
        }
    }

    static int Stock(ItemType booster)
    {
        var stock = MainContainer.MetaInventory;
        return booster switch { ItemType.Rocket => stock.Rocket, ItemType.Bomb => stock.Bomb, _ => stock.Disco };
    }

    [Theory]
    [InlineData(900, 0, 900)]
    [InlineData(901, 3, 1)]
    public void APackNeedsOneCoinMoreThanItsPrice(int coins, int rockets, int left)
    {
        using var open = new Opened(level: 8, coins);
        MainContainer.GameEconomyConfig.PowerupRocketCoin = 900;
        open.Tap("rocket");
        open.Tap("buy");
        Assert.Equal((rockets, left), (MainContainer.MetaInventory.Rocket, MainContainer.MetaInventory.CurrentCoin));
        Assert.Equal(rockets == 0, MainContainer.PopupManager.Top is ShopBundlePopup);
    }

    [Fact]
    public void TheFirstRocketsFlyInOneByOne()
    {
        using var open = new Opened(level: 7);
        open.Hand.Tap("take");
        var times = new List<double>();
        MainContainer.MetaInventory.RockerUpdated += _ => times.Add(open.Run.Clock.Time);
        double start = 0;
        open.Run.PlayUntil(() => MainContainer.PopupManager.Top == open.Panel);
        start = open.Run.Clock.Time;
        open.Run.Play(seconds: 2);
        Assert.Equal(3, MainContainer.MetaInventory.Rocket);
        for (int i = 0; i < 3; i++) Assert.InRange(times[i] - start, .05 + .2 * i + .7 - .04, .05 + .2 * i + .7 + .06);
    }

    [Fact]
    public void RocketsStillInFlightWhenTheGameIsKilledArriveAtTheNextStart()
    {
        string folder = Directory.CreateTempSubdirectory("wemble-unlock-").FullName;
        try
        {
            using (var open = new Opened(level: 7, data: folder))
            {
                open.Hand.Tap("take");
                Assert.True(open.Run.PlayUntil(() => MainContainer.MetaInventory.Rocket == 1));
                open.Run.Step();
                open.Run.Get<Prefs>().CutOff();
            }
            for (int start = 0; start < 2; start++)
            {
                using var open = new Opened(level: 7, data: folder);
                Assert.Equal((3, open.Panel), (MainContainer.MetaInventory.Rocket, MainContainer.PopupManager.Top));
            }
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Theory]
    [InlineData(7, 1, false)]
    [InlineData(8, 1, true)]
    [InlineData(8, 0, true)]
    public void AFilmBringsABoosterAndTheLevelBegins(int level, int hearts, bool isOffered)
    {
        using var open = new Opened(level, stock: stock => stock.Heart = hearts, films: true);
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
            open.Tap("play");
        }
        Assert.Equal([ItemType.Rocket], open.Taken!);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(30, true)]
    public void WithoutAHeartOnlyEndlessOnesStartALevel(int endlessMinutes, bool starts)
    {
        using var open = new Opened(level: 4, stock: stock =>
        {
            stock.Heart = 0;
            stock.AddInfinityTime(endlessMinutes);
        });
        int reports = open.Run.Get<ResourceJournal>().Events.Count;
        open.Tap("play");
        Assert.Equal((starts, !starts), (open.Taken != null, MainContainer.PopupManager.Top is HeartPopup));
        Assert.Equal(reports, open.Run.Get<ResourceJournal>().Events.Count);
    }

    [Fact]
    public void AHintComesAfterThreeLossesOfOneLevel()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        foreach (int lost in new[] { 12, 12, 13, 12, 12 }) LevelStartHintManager.IncreaseLoseLevel(lost);
        Assert.False(LevelStartHintManager.IsHintDue(12));
        LevelStartHintManager.IncreaseLoseLevel(12);
        Assert.True(LevelStartHintManager.IsHintDue(12));
        Assert.False(LevelStartHintManager.IsHintDue(12));
    }
}
