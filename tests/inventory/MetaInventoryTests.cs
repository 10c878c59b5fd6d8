using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Tests.Inventory;

public sealed class MetaInventoryTests : IDisposable
{
    readonly Run run = new(new() { Strict = true });
    readonly Run.Entered here;
    readonly MetaInventory inventory;
    int heartChanges;

    public MetaInventoryTests()
    {
        here = run.Enter();
        inventory = MainContainer.MetaInventory;
        inventory.AnyHeartStateUpdated += () => heartChanges++;
    }

    public void Dispose()
    {
        here.Dispose();
        run.Dispose();
    }

    [Fact]
    public void ANewPlayerHasCoinsAndFullHearts()
    {
        var economy = MainContainer.GameEconomyConfig;
        Assert.Equal((economy.DefaultCoin, 0, 1, economy.MaxHeart), (inventory.CurrentCoin, inventory.CurrentStar, inventory.LastLevel, inventory.Heart));
    }

    [Fact]
    public void WritingTheMaximumEndsTheRefillPeriod()
    {
        var start = inventory.HeartLastTime = run.Clock.Utc;
        run.Clock.Shift(TimeSpan.FromMinutes(7));
        inventory.Heart = -2;
        Assert.Equal((0, start), (inventory.Heart, inventory.HeartLastTime));
        inventory.Heart = 99;
        Assert.Equal((5, run.Clock.Utc), (inventory.Heart, inventory.HeartLastTime));
    }

    [Fact]
    public void HeartsCannotBeSpentWhileTheyAreInfinite()
    {
        inventory.Heart = 2;
        heartChanges = 0;
        inventory.AddInfinityTime(30);
        Assert.Equal(2, heartChanges);
        inventory.Heart = 1;
        inventory.AddInfinityTime(15);
        Assert.Equal((5, 45f, 2), (inventory.Heart, inventory.HeartInfinitTimeInMinute, heartChanges));
        inventory.ClearInfinitHeart();
        Assert.Equal((5, false, 4), (inventory.Heart, inventory.HeartInfinitActive, heartChanges));
    }

    [Theory]
    [InlineData(null, null, 5)]
    [InlineData(null, 6, 6)]
    [InlineData(3, 6, 4)]
    [InlineData(7, 6, 7)]
    public void TheServersHeartCountOutranksTheStoredMaximum(int? fromServer, int? stored, int max)
    {
        if (fromServer is { } count) ABTestRepository.SaveHeartCount(count);
        if (stored is { } kept) inventory.SetMaxHeart(kept);
        Assert.Equal(max, inventory.GetMaxHeart());
    }

    [Fact]
    public void MoreBoosterTimeLengthensARunningTimerSilently()
    {
        int told = 0;
        inventory.BombInfinitDataChanged += () => told++;
        run.Clock.Shift(TimeSpan.FromSeconds(42.73));
        inventory.AddInfinityBomb(10);
        var start = inventory.BombInfinitStartTime;
        run.Clock.Shift(TimeSpan.FromMinutes(3));
        inventory.AddInfinityBomb(30);
        Assert.Equal((1, 40f, start, 0), (told, inventory.BombInfinitDuration, inventory.BombInfinitStartTime, start.Millisecond));
        inventory.FinishedInfinitBomb();
        Assert.Equal((2, false, 0f), (told, inventory.BombInfinitActive, inventory.BombInfinitDuration));
    }
}
