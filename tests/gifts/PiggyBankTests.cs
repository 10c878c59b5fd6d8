using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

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

    void LetTimePass(double hours)
    {
        map.Run.Clock.Shift(TimeSpan.FromHours(hours));
        Bank.CheckAndStartState();
    }

    void Buy()
    {
        Bank.SetCoin(9000);
        map.Hand.Tap("piggy-bank");
        map.Run.Play(1);
        map.Hand.Tap("buy");
        map.Run.Play(1);
    }

    void TakeAll()
    {
        for (int i = 0; i < 40 && MapScene.Popups.Top != null; i++)
        {
            if (!map.Hand.TryTap("go on")) map.Hand.Key(EditKey.Back);
            map.Run.Play(.5);
        }
    }

    bool Greets()
    {
        MetaPopupWrapper.RemoveRequestedPopup("PiggyBankFull");
        Bank.CheckForShowPopup();
        return MetaPopupWrapperPrefs.GetPopupList().Contains("PiggyBankFull");
    }

    [Fact]
    public void PiggyBankFillsWithWinsStartsItsCountdownHalfFullAndStaysWhenFull()
    {
        Win(14);
        Assert.Equal((7000, false), (PiggyBankPrefs.CoinCount, Bank.IsCounting));
        Win(1);
        Assert.Equal(TimeSpan.FromHours(48), Bank.TimeLeft);
        LetTimePass(hours: 47);
        Win(1);
        Assert.Equal(TimeSpan.FromHours(48), Bank.TimeLeft);
        Win(14);
        Assert.Null(Bank.AddWin());
        Assert.Equal([true, false], [Greets(), Greets()]);
        LetTimePass(hours: 100);
        Assert.True(Greets());
        LetTimePass(hours: -500);
        Assert.Equal((15000, true), (PiggyBankPrefs.CoinCount, PiggyBankPrefs.IsFull));
    }

    [Theory]
    [InlineData(47, 9000)]
    [InlineData(49, 0)]
    [InlineData(-500, 9000)]
    public void PiggyBankIsEmptiedWhenItsCountdownEnds(double hours, int coins)
    {
        Bank.SetCoin(9000);
        LetTimePass(hours);
        Assert.Equal(coins, PiggyBankPrefs.CoinCount);
    }

    /// <summary>A wrong clock has started another piggy bank in the future. When its time comes, the full one must stay.</summary>
    [Fact]
    public void FullPiggyBankIsNotReplacedByAnotherOne()
    {
        foreach (var (hours, coins) in new[] { (0, 9000), (120, 8000), (-119, 15000) })
        {
            LetTimePass(hours);
            Bank.SetCoin(coins);
        }
        LetTimePass(hours: 120);
        Assert.Equal(15000, PiggyBankPrefs.CoinCount);
    }

    [Fact]
    public void PiggyBankIsEmptiedAlsoIfItsCountdownEndsOnScreen()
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
    public void BoughtPiggyBankReturnsLargerAfterTheNextLevel()
    {
        int before = MapScene.Inventory.CurrentCoin;
        Till.Open();
        Buy();
        TakeAll();
        Assert.Equal(before + 9000, MapScene.Inventory.CurrentCoin);
        LetTimePass(hours: 1);
        Assert.False(PiggyBankPrefs.IsActive);
        MapScene.Inventory.LastLevel++;
        LetTimePass(hours: 1);
        Assert.Equal((true, 0, 20000), (PiggyBankPrefs.IsActive, PiggyBankPrefs.CoinCount, PiggyBankLogic.SelectPiggyStepModel().FullCoin));
    }

    [Fact]
    public void RefusedPaymentChangesNeitherThePiggyBankNorItsCountdown()
    {
        Till.Open().Refuses = true;
        Buy();
        Assert.IsType<PurchaseFeedback>(MapScene.Popups.Top);
        Assert.Equal((9000, 0, 0), (PiggyBankPrefs.CoinCount, PiggyBankPrefs.BuyCount,
            MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
        LetTimePass(hours: 49);
        Assert.Equal(0, PiggyBankPrefs.CoinCount);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(49)]
    public void LatePaymentGivesTheCoinsOfThePiggyBankOnce(double hoursLate)
    {
        int before = MapScene.Inventory.CurrentCoin;
        var till = Till.Open();
        till.LosesAnswers = true;
        Buy();
        map.Hand.Key(EditKey.Back);
        map.Run.Play(1);
        LetTimePass(hoursLate);
        for (int i = 0; i < 2; i++)
        {
            MainContainer.PurchaseHandler!.ResumeOpenOrders();
            map.Run.Play(1);
            Assert.IsNotType<PiggyBankPopup>(MapScene.Popups.Top);
        }
        TakeAll();
        Assert.Equal((before + 9000, 1, 1), (MapScene.Inventory.CurrentCoin, PiggyBankPrefs.BuyCount, till.Paid.Count));
    }

    [Theory]
    [InlineData(Wemble.Shop.StoreTrouble.Hangs, 0)]
    [InlineData(Wemble.Shop.StoreTrouble.AnswersTwice, 1)]
    public void StoreThatHangsOrAnswersTwiceGivesTheCoinsAtMostOnce(Wemble.Shop.StoreTrouble trouble, int purchases)
    {
        using var game = new PayingGame(Wemble.Shop.PaymentMethods.Myket);
        game.PlayUntil(() => MainContainer.PurchaseHandler!.IsReady);
        game.Run.Get<PiggyBankLogic>().SetCoin(9000);
        game.Run.Get<Wemble.Shop.StoreSwitches>()[Wemble.Shop.StoreStep.Purchase] = trouble;
        MainContainer.PurchaseHandler!.Purchase(PiggyBankSeller.Purchase(PiggyBankLogic.SelectPiggyStepModel()), null, null);
        game.Run.Play(5);
        game.KillAndStart();
        game.LetPagesExpire();
        game.PlayUntilShopIsIdle();
        Assert.Equal((purchases, 9 * purchases, 9000 - 9000 * purchases),
            (PiggyBankPrefs.BuyCount, game.GrantedCount, PiggyBankPrefs.CoinCount));
    }

    [Fact]
    public void SummerTimeDoesNotChangeTheCountdown()
    {
        using var run = new Run(new() { Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin"),
            StartsAt = new(2026, 3, 28, 12, 0, 0, TimeSpan.Zero) });
        using var here = run.Enter();
        Game.Prepare(run);
        var bank = run.Get<PiggyBankLogic>();
        bank.SetCoin(9000);
        run.Clock.Shift(TimeSpan.FromHours(24));
        Assert.Equal(TimeSpan.FromHours(24), bank.TimeLeft);
    }

    [Theory]
    [InlineData("""{"config":[{"mc":5,"fc":10,"lc":2}]}""", 10)]
    [InlineData("""{"config":[]}""", 15000)]
    [InlineData("""{"is_active":true}""", 25000)]
    [InlineData("{", 25000)]
    public void ServerConfigurationIsUsedUnlessItIsInvalid(string json, int capacity)
    {
        PiggyBankPrefs.BuyCount = 5;
        ABTestRepository.PiggyBankConfigV2.Save(json);
        Assert.Equal(capacity, PiggyBankLogic.SelectPiggyStepModel().FullCoin);
    }
}
