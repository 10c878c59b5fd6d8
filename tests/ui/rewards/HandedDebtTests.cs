using Wemble.Inventory;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class HandedDebtTests
{
    /// <summary>Credits the saved debts, as the game does at its next start.</summary>
    static OwedRewards PayAfterRestart()
    {
        var ledger = new OwedRewards(Run.Current);
        ledger.PayLeftOvers();
        return ledger;
    }

    [Theory]
    [InlineData(GiftUnpackerPopup.Path, 2.4)]
    [InlineData(GiftUnpackerPopup.Path, 9)]
    [InlineData(RewardPopup.Path, 3.6)]
    [InlineData(RewardPopup.Path, 9)]
    [InlineData(RewardControllerPopup.Path, 1.8)]
    [InlineData(RewardControllerPopup.Path, 9)]
    public void ADebtThatIsPassedToADialogIsCreditedOnce(string path, double killedAfter)
    {
        using var map = new MapScene();
        int coins = MapScene.Inventory.CurrentCoin;
        var debt = MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Coin, 100));
        var dialog = MapScene.Popups.ShowDialog<RewardDialog>(path);
        (dialog as GiftUnpackerPopup)?.SetConfig(debt);
        (dialog as RewardPopup)?.SetConfig(debt);
        (dialog as RewardControllerPopup)?.ConfigPopup(new() { Title = "", Picture = "coin" }, debt);
        for (double seconds = 0; seconds < killedAfter; seconds += .2)
        {
            map.Run.Play(.2);
            map.Hand.TryTap("go on");
        }
        Assert.Equal(killedAfter == 9, debt.IsEmpty);
        PayAfterRestart();
        Assert.Equal(coins + 100, MapScene.Inventory.CurrentCoin);
    }

    [Fact]
    public void CurrencyIsPaidAtTheNextStartAndCosmeticsStayOwed()
    {
        using var run = new Run();
        using var here = run.Enter();
        RewardItem Cosmetic(int? task) => new(RewardType.Cosmetic, 1) { TaskId = task };
        MainContainer.OwedRewards.Owe(null, new(RewardType.CollectableCurrency, 7), Cosmetic(4), Cosmetic(5), Cosmetic(null));
        PayAfterRestart();
        var ledger = PayAfterRestart();
        Assert.Equal(7, CurrencyCollectionPref.CurrencyCollectedPoint);
        Assert.Equal([4, 5], ledger.OwedCosmetics);
        ledger.RemoveCosmetic(4);
        Assert.Equal([5], PayAfterRestart().OwedCosmetics);
    }

    [Fact]
    public void OwedRewardsOfTheFirstVersionCanBeRead()
    {
        using var run = new Run();
        using var here = run.Enter();
        run.Get<Prefs>().Encrypted.Set("owed_rewards", """[{"Rewards":[{"Type":"of tomorrow"}]},{"Source":null,"Rewards":[{"Type":10,"Value":46}]}]""");
        Assert.Equal(46, MainContainer.OwedRewards.AmountLeft(RewardType.Coin));
    }
}
