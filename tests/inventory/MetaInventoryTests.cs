using Wemble.Inventory;

namespace Wemble.Tests.Inventory;

public sealed class MetaInventoryTests : InsideRun
{
    readonly MetaInventory inventory;
    int heartChanges;

    public MetaInventoryTests()
    {
        inventory = MainContainer.MetaInventory;
        inventory.AnyHeartStateUpdated += () => heartChanges++;
    }

    [Fact]
    public void ANewPlayerHasCoinsAndFullHearts()
    {
        var economy = MainContainer.GameEconomyConfig;
        Assert.Equal((economy.DefaultCoin, 0, 1, economy.MaxHeart),
            (inventory.CurrentCoin, inventory.CurrentStar, inventory.LastLevel, inventory.Heart));
    }

    [Theory]
    [InlineData(int.MaxValue)]
    [InlineData(-7)]
    public void DamagedAmountsCanBeAddedUpAndAreKeptAtTheNextGain(int stored)
    {
        foreach (string kind in new[] { "rocket", "bomb", "disco", "rake", "trowel", "water_pipe" })
            Run.Get<Prefs>().Encrypted.Set($"game_{kind}", stored);
        int[] has = [inventory.Rocket, inventory.Bomb, inventory.Disco, inventory.Rake, inventory.Trowel, inventory.WaterPipe];
        Assert.True(has.Sum() >= 0);
        inventory.Rake++;
        Assert.InRange(inventory.Rake, has[3], has[3] + 1);
    }

    [Fact]
    public void SettingHeartsToTheMaximumEndsTheRefillPeriod()
    {
        var start = inventory.HeartLastTime = Run.Clock.Utc;
        Run.Clock.Shift(TimeSpan.FromMinutes(7));
        inventory.Heart = -2;
        Assert.Equal((0, start), (inventory.Heart, inventory.HeartLastTime));
        inventory.Heart = 99;
        Assert.Equal((5, Run.Clock.Utc), (inventory.Heart, inventory.HeartLastTime));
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

    [Fact]
    public void OffersAreActivatedWhenCoinsHeartsOrLevelReachTheirLimits()
    {
        var offers = Run.Get<OfferActivation>();
        offers.SetActivationCoinCount("coins", 100);
        offers.SetActivationHeartCount("hearts", 1);
        offers.SetActivationLevel("level", 11);
        var prefs = Run.Get<Prefs>();
        prefs.Set("SessionsFromLastLevelProgressKey", 3);
        SetStock(coins: 500, hearts: 2, level: 1);
        Assert.Equal((false, false, false, true), Activated());
        SetStock(coins: 100, hearts: 1, level: 11);
        Assert.Equal((true, true, true, false), Activated());
        SetStock(coins: 101, hearts: 5, level: 9);
        Assert.Equal((false, true, true, false), Activated());

        void SetStock(int coins, int hearts, int level) =>
            (inventory.CurrentCoin, inventory.Heart, inventory.LastLevel) = (coins, hearts, level);
        (bool, bool, bool, bool) Activated() =>
            (offers.HasActivationCoinCountReached("coins"), offers.HasActivationHeartCountReached("hearts"),
            offers.HasActivationLevelReached("level"), prefs.Has("SessionsFromLastLevelProgressKey"));
    }

    [Theory]
    [InlineData(null, null, 5)]
    [InlineData(null, 6, 6)]
    [InlineData(3, 6, 4)]
    [InlineData(7, 6, 7)]
    public void HeartCountFromTheServerGoesBeforeTheStoredMaximum(int? fromServer, int? stored, int max)
    {
        if (fromServer is { } count) ABTestRepository.SaveHeartCount(count);
        if (stored is { } kept) inventory.SetMaxHeart(kept);
        Assert.Equal(max, inventory.GetMaxHeart());
    }

    [Fact]
    public void OffersHaveAPictureForCoinsBoostersAndFreeTimesOnly() => Assert.Equal(
        Enumerable.Range(1, 11).Select(tens => (RewardType)(tens * 10)),
        Enum.GetValues<RewardType>().Where(type => RewardSpriteUtil.GetRewardSprite(new(type, 1)) != null));

    [Fact]
    public void MoreBoosterTimeExtendsARunningTimerWithoutAnEvent()
    {
        int events = 0;
        inventory.BombInfinitDataChanged += () => events++;
        Run.Clock.Shift(TimeSpan.FromSeconds(42.73));
        inventory.AddInfinityBomb(10);
        var start = inventory.BombInfinitStartTime;
        Run.Clock.Shift(TimeSpan.FromMinutes(3));
        inventory.AddInfinityBomb(30);
        Assert.Equal((1, 40f, start, 0), (events, inventory.BombInfinitDuration, inventory.BombInfinitStartTime, start.Millisecond));
        inventory.FinishedInfinitBomb();
        Assert.Equal((2, false, 0f), (events, inventory.BombInfinitActive, inventory.BombInfinitDuration));
    }
}
