using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LevelStartPanelTests
{
    sealed class Opened : IDisposable
    {
        readonly Run.Entered here;

        public Opened(int level, int coins = 5000, Action<MetaInventory>? stock = null)
        {
            Run = new(new() { Strict = true });
            here = Run.Enter();
            Game.Prepare(Run);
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
    [InlineData(6, false)]
    [InlineData(8, true)]
    public void ASlotOpensAtItsLevel(int level, bool isOpen)
    {
        using var open = new Opened(level, stock: stock => stock.Rocket = 2);
        open.Tap("rocket");
        open.Tap("play");
        Assert.Equal(isOpen, open.Taken!.Contains(ItemType.Rocket));
        Assert.Equal(2, MainContainer.MetaInventory.Rocket);  // the board takes it when it finds a place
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
    public void WithoutAHeartTheHeartsOpenAndNothingStarts()
    {
        using var open = new Opened(level: 4, stock: stock => stock.Heart = 0);
        open.Tap("play");
        Assert.Null(open.Taken);
        Assert.IsType<HeartPopup>(MainContainer.PopupManager.Top);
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
