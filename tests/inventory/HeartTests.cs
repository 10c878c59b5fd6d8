using Wemble.Inventory;

namespace Wemble.Tests.Inventory;

public sealed class HeartTests : InFolder
{
    static readonly DateTimeOffset morning = new(2026, 3, 21, 8, 0, 0, TimeSpan.Zero);
    void PlayAt(DateTimeOffset start, Action<MetaInventory, GameHeartController> session) => Play(run =>
    {
        run.Step();
        session(MainContainer.MetaInventory, MainContainer.GameHeartController!);
        run.Step();
    }, start);

    [Theory]
    [InlineData(1, 95, 4, 25)]
    [InlineData(2, 95, 5, null)]
    [InlineData(1, 29, 1, 1)]
    [InlineData(1, -60, 1, 30)]
    [InlineData(1, -365 * 24 * 60, 1, 30)]
    public void HeartsRefillWhileTheGameIsClosed(int left, int minutesAway, int back, int? minutesToNext)
    {
        PlayAt(morning, (inventory, _) => inventory.Heart = left);
        PlayAt(morning.AddMinutes(minutesAway), (inventory, hearts) =>
        {
            Assert.Equal((back, minutesToNext != null), (inventory.Heart, hearts.CanShowTimer));
            Assert.Equal(minutesToNext, hearts.TimeToNextHeart is { } time ? (int)Math.Round(time.TotalMinutes) : null);
        });
    }

    [Fact]
    public void SpendingAnotherHeartDoesNotRestartTheRefillTimer() => PlayAt(morning, (inventory, hearts) =>
    {
        inventory.Heart--;
        Run.Current.Clock.Shift(TimeSpan.FromMinutes(20));
        inventory.Heart--;
        Assert.InRange(hearts.TimeToNextHeart!.Value.TotalMinutes, 9.9, 10);
        Assert.Equal("۱۰:۰۰", hearts.TimerText);
        Run.Current.Clock.Shift(TimeSpan.FromMinutes(10));
        Run.Current.Play(seconds: 1.1);
        Assert.Equal(4, inventory.Heart);
        inventory.AddInfinityTime(65);
        Assert.Equal("۰۱:۰۵:۰۰", hearts.TimerText);
        MainContainer.MetaInventory.AddInfinityTime(48 * 60);
        Assert.Equal("۲ روز", hearts.TimerText);
    });

    [Fact]
    public void HigherMaximumIsFilledByTheRefillTimer() => PlayAt(morning, (inventory, _) =>
    {
        inventory.Heart = 5;
        inventory.SetMaxHeart(6);
        Run.Current.Play(seconds: 1.1);
        Run.Current.Clock.Shift(TimeSpan.FromMinutes(30));
        Run.Current.Play(seconds: 1.1);
        Assert.Equal(6, inventory.Heart);
    });

    [Fact]
    public void EndlessHeartsAndBoostersEndByThemselves() => PlayAt(morning, (inventory, hearts) =>
    {
        inventory.Heart = 1;
        inventory.AddInfinityTime(30);
        inventory.AddInfinityRocket(30);
        Run.Current.Clock.Shift(TimeSpan.FromMinutes(29));
        Run.Current.Play(seconds: 1.1);
        Assert.True(inventory.HeartInfinitActive && inventory.RocketInfinitActive && hearts.InfiniteTimeLeft < TimeSpan.FromMinutes(1));
        Run.Current.Clock.Shift(TimeSpan.FromMinutes(1));
        Run.Current.Play(seconds: 1.1);
        Assert.Equal((false, false, 5), (inventory.HeartInfinitActive, inventory.RocketInfinitActive, inventory.Heart));
    });

    [Fact]
    public void EndOfEndlessHeartsIsReportedOnceIfTheGameWasClosed()
    {
        List<string> reports = [];
        PlayAt(morning, (inventory, _) => inventory.AddInfinityTime(30));
        for (int start = 1; start <= 2; start++)
            Play(run =>
            {
                run.Get<ResourceJournal>().Added += report => reports.Add($"{report.Amount} {report.ItemType} {report.ItemId}");
                run.Play(seconds: 1.1);
            }, morning.AddHours(start));
        Assert.Equal(["30 LifePopup Default"], reports);
    }

    [Fact]
    public void OnlyTheLargestHeartBonusOfOverlappingFeaturesCounts() => PlayAt(morning, (inventory, _) =>
    {
        var logic = MainContainer.MaxHeartLogic;
        logic.SubscribeMaxHeartModels(new(FeaturesType.SeasonPass, true, 2));
        logic.SubscribeMaxHeartModels(new(FeaturesType.MiniSeasonPass, true, 1));
        var social = new MaxHeartModel(FeaturesType.InstaHeart, false, 1);
        logic.SubscribeMaxHeartModels(social);
        logic.EvaluateAndSetMaxHeart();
        inventory.Heart = 3;
        Assert.Equal((7, 8), (inventory.GetMaxHeart(), logic.GetMaxHeartWhenFeatureGetsActivated(FeaturesType.InstaHeart)));
        social.IsActive = true;
        Assert.Equal((8, 6), (inventory.GetMaxHeart(), inventory.Heart));
        inventory.Heart = 8;
        social.IsActive = false;
        Assert.Equal((7, 7), (inventory.GetMaxHeart(), inventory.Heart));
    });
}
