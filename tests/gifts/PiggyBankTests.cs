using Wemble.Foundation;
using Wemble.Gifts;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Gifts;

public sealed class PiggyBankTests : IDisposable
{
    readonly MapScene map = new(() => MapScene.Inventory.LastLevel = 21);

    PiggyBankLogic Bank => map.Run.Get<PiggyBankLogic>();

    public void Dispose() => map.Dispose();

    void Win(int times)
    {
        for (int i = 0; i < times; i++) Assert.NotNull(Bank.AddWin());
    }

    void After(double hours)
    {
        map.Run.Clock.Shift(TimeSpan.FromHours(hours));
        Bank.CheckAndStartState();
    }

    bool Greets()
    {
        MetaPopupWrapper.RemoveRequestedPopup("PiggyBankFull");
        Bank.CheckForShowPopup();
        return MetaPopupWrapperPrefs.GetPopupList().Contains("PiggyBankFull");
    }

    [Fact]
    public void ItFillsWithWinsCountsDownFromItsMarkAndWaitsWhenFull()
    {
        Win(14);
        Assert.Equal((7000, false), (PiggyBankPrefs.CoinCount, Bank.IsCounting));
        Win(1);
        Assert.Equal(TimeSpan.FromHours(48), Bank.TimeLeft);
        After(hours: 47);
        Win(1);
        Assert.Equal(TimeSpan.FromHours(48), Bank.TimeLeft);
        Win(14);
        Assert.Null(Bank.AddWin());
        Assert.Equal([true, false], [Greets(), Greets()]);
        After(hours: 100);
        Assert.True(Greets());
        After(hours: -500);
        Assert.Equal((15000, true), (PiggyBankPrefs.CoinCount, PiggyBankPrefs.IsFull));
    }

    [Theory]
    [InlineData(47, 9000)]
    [InlineData(49, 0)]
    [InlineData(-1, 0)]
    public void ACountingBankEmptiesWhenItsTimeIsUpOrHasNotBegun(double hours, int coins)
    {
        Bank.SetCoin(9000);
        After(hours);
        Assert.Equal(coins, PiggyBankPrefs.CoinCount);
    }

    [Fact]
    public void ACountdownThatEndsOnScreenEmptiesIt()
    {
        Bank.SetCoin(9000);
        map.Run.Play(1);
        map.Hand.Tap("piggy-bank");
        map.Run.Clock.Shift(TimeSpan.FromHours(48));
        map.Run.Play(1);
        Assert.Equal(0, PiggyBankPrefs.CoinCount);
        Assert.IsType<PiggyBankPopup>(MapScene.Popups.Top);
    }

    [Fact]
    public void ABoughtBankRestsForALevelAndReturnsLarger()
    {
        int before = MapScene.Inventory.CurrentCoin;
        Wemble.Stage.Till.Open();
        Bank.SetCoin(9000);
        map.Hand.Tap("piggy-bank");
        map.Run.Play(1);
        map.Hand.Tap("buy");
        for (int i = 0; i < 40 && MapScene.Popups.Top != null; i++)
        {
            map.Run.Play(.4);
            map.Hand.TryTap("go on");
        }
        Assert.Equal(before + 9000, MapScene.Inventory.CurrentCoin);
        After(hours: 1);
        Assert.False(PiggyBankPrefs.IsActive);
        MapScene.Inventory.LastLevel++;
        After(hours: 1);
        Assert.Equal((true, 0, 20000), (PiggyBankPrefs.IsActive, PiggyBankPrefs.CoinCount, PiggyBankLogic.SelectPiggyStepModel().FullCoin));
    }

    [Theory]
    [InlineData("""{"config":[{"mc":5,"fc":10,"lc":2}]}""", 10)]
    [InlineData("""{"config":[]}""", 15000)]
    [InlineData("""{"is_active":true}""", 25000)]
    [InlineData("{", 25000)]
    public void TheServersStepsHoldUnlessTheyCannotBeRead(string json, int capacity)
    {
        PiggyBankPrefs.BuyCount = 5;
        ABTestRepository.PiggyBankConfigV2.Save(json);
        Assert.Equal(capacity, PiggyBankLogic.SelectPiggyStepModel().FullCoin);
    }
}
