using Wemble.Inventory;

namespace Wemble.Tests.Inventory;

public sealed class OwedRewardsTests : InFolder
{
    void Play(Action session) => Play(run =>
    {
        session();
        run.Step();
    });

    [Fact]
    public void RewardsThatAreStillOwedAreCreditedOnceAtTheNextStart()
    {
        int coins = 0;
        Play(() =>
        {
            var stock = MainContainer.MetaInventory;
            coins = stock.CurrentCoin;
            var debt = MainContainer.OwedRewards.Owe(new("Win", "Core"), new RewardItem(RewardType.Coin, 46), new(RewardType.Rocket, 3),
                new(RewardType.Cosmetic, 1));
            MainContainer.OwedRewards.Owe(new("Misc", "Ads"), new RewardItem(RewardType.Coin, 46));
            debt.Credit(RewardType.Rocket, 1);
            Assert.Equal((coins, 1), (stock.CurrentCoin, stock.Rocket));
        });
        for (int start = 0; start < 2; start++)
            Play(() =>
            {
                Assert.Equal((coins + 92, 3), (MainContainer.MetaInventory.CurrentCoin, MainContainer.MetaInventory.Rocket));
                Assert.Equal(start == 0 ? 92 : 0, Run.Current.Get<ResourceJournal>().Balance(Currencies.Coin));
            });
    }

    [Fact]
    public void NothingIsCreditedBeyondTheDebt()
    {
        Play(() =>
        {
            var debt = MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Star, 1));
            debt.Credit(RewardType.Star, 5);
            debt.CreditAll();
            Assert.Equal((1, true), (MainContainer.MetaInventory.CurrentStar, debt.IsEmpty));
        });
    }

    [Fact]
    public void FailingListenerDoesNotMakeARewardPaidTwice()
    {
        Play(() =>
        {
            MainContainer.MetaInventory.StarUpdated += _ => throw new InvalidOperationException("a broken counter");
            var debt = MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Star, 1));
            Assert.Throws<InvalidOperationException>(debt.CreditAll);
        });
        Play(() => Assert.Equal(1, MainContainer.MetaInventory.CurrentStar));
    }

    /// <summary>They may come from a later version of the game, and be known again after an update.</summary>
    [Fact]
    public void UnknownRewardsAreKept()
    {
        const string key = "owed_rewards", later = """{"Rewards":[{"Type":990,"Value":1},{"Type":10,"Value":7}],"Colour":"red"}""";
        Play(() =>
        {
            Run.Current.Get<Prefs>().Encrypted.Set(key, $$"""[{{later}},{"Rewards":[{"Type":130,"Value":1}]}]""");
            Run.Current.Get<Prefs>().Save();
        });
        for (int start = 0; start < 2; start++)
            Play(run =>
            {
                MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Star, 1)).CreditAll();
                Assert.Equal(2 + start, MainContainer.MetaInventory.CurrentStar);
                Assert.Equal($"[{later}]", run.Get<Prefs>().Encrypted.Text(key));
                run.Step();
            });
    }
}
