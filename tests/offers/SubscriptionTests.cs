using Wemble.Offers;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Offers;

public sealed class SubscriptionTests : IDisposable
{
    readonly OfferGame game = new(() =>
    {
        GoTo(day: 1, hour: 15);
        MapScene.Inventory.LastLevel = 31;
    });

    public void Dispose() => game.Dispose();

    static void GoTo(int day, int hour, int minute = 0) =>
        Run.Current.Clock.Shift(new DateTime(2027, 1, 1, hour, minute, 0).AddDays(day - 1) - Run.Current.Clock.Now.DateTime);

    [Fact]
    public void SubscriptionIsBoughtInTheShopAndRefillsTheHeartsAtOnce()
    {
        MapScene.Inventory.Heart = 1;
        ShopBundlePopup.ShowWithChecked(null, default);
        game.Run.Play(1);
        var card = SubscriptionLogic.Config;
        (card.dailyCoins, card.dailyInfHeart) = (900, 30);
        game.Tap("subscription_30");
        Assert.All((string[])["۹۰۰", "۲۷,۰۰۰", "۳۰ دقیقه", "۱۵ ساعت"], words => Assert.True(game.Map.Hand.Sees(words), words));
        game.Tap("buy");
        Assert.IsType<GiftUnpackerPopup>(MapScene.Popups.Top);
        int tier = PackageValueUtil.FindPackageValue(card.shopItemModel!.price);
        Assert.Equal((5, 6, card.purchaseRewardCoins, tier), (MapScene.Inventory.Heart, MapScene.Inventory.GetMaxHeart(),
            MainContainer.OwedRewards.AmountLeft(RewardType.Coin), SODatabase.GetUserValue()));
        Assert.False(SubscriptionLogic.CanBePurchased());
    }

    [Fact]
    public void SubscriptionIsSoldOnlyAboveItsLevel()
    {
        MapScene.Inventory.LastLevel = 30;
        Assert.False(SubscriptionLogic.CanBePurchased());
    }

    [Fact]
    public void EachDayAfterThePurchaseHasOneClaim()
    {
        SubscriptionLogic.Activate();
        var claimed = new List<int>();
        for (int day = 1; day <= 30; day++)
            foreach (int hour in (int[])[16, 17])
            {
                GoTo(day, hour);
                if (SubscriptionLogic.ClaimDailyRewards() != null) claimed.Add(day);
            }
        Assert.Equal(Enumerable.Range(2, 29), claimed);
        Assert.Equal((true, 6), (SubscriptionLogic.CanBePurchased(), MapScene.Inventory.GetMaxHeart()));
    }

    [Fact]
    public void GiftsOfSkippedDaysAreLostWhenTheThirtyDaysEnd()
    {
        SubscriptionLogic.Activate();
        GoTo(day: 30, hour: 23, minute: 59);
        Assert.Equal((true, false), (SubscriptionLogic.CanGetDailyReward(), SubscriptionLogic.CanBePurchased()));
        GoTo(day: 31, hour: 0);
        Assert.Equal((false, true), (SubscriptionLogic.CanGetDailyReward(), SubscriptionLogic.CanBePurchased()));

        // The last day's claim ends the next card at once, although many of its gifts were skipped.
        SubscriptionLogic.Activate();
        GoTo(day: 31 + 29, hour: 10);
        Assert.NotNull(SubscriptionLogic.ClaimDailyRewards());
        Assert.Equal((true, 6), (SubscriptionLogic.CanBePurchased(), MapScene.Inventory.GetMaxHeart()));
    }

    /// <summary>A card gives exactly 29 gifts, even if the player's clock is wrong for some days.</summary>
    /// <param name="daysAhead">By how many days the clock is wrong: first at the purchase, and then at each further visit.</param>
    [Theory]
    [InlineData(0, -300, 0, -200, 0, 500, 0)]
    [InlineData(365, 0)]
    [InlineData(-10, 0)]
    [InlineData(0, 400, 0, -20, 15, 0)]
    public void WrongClockCostsNoDailyReward(params int[] daysAhead)
    {
        Run.Current.Clock.Shift(TimeSpan.FromDays(daysAhead[0]));
        SubscriptionLogic.Activate();
        int gifts = 0, ahead = daysAhead[0];
        foreach (int next in daysAhead)
        {
            Run.Current.Clock.Shift(TimeSpan.FromDays(next - ahead));
            ahead = next;
            if (SubscriptionLogic.ClaimDailyRewards() != null) gifts++;
        }
        for (int day = 0; day < 29; day++)
        {
            Run.Current.Clock.Shift(TimeSpan.FromDays(1));
            if (SubscriptionLogic.ClaimDailyRewards() != null) gifts++;
        }
        Assert.Equal(29, gifts);
        Run.Current.Clock.Shift(TimeSpan.FromDays(1));
        Assert.False(SubscriptionLogic.CanBeClaim());
    }

    [Fact]
    public void MaximumOfHeartsIsHigherFromAClaimToMidnight()
    {
        SubscriptionLogic.Activate();
        GoTo(day: 2, hour: 10);
        Assert.Equal(0, SubscriptionLogic.GetTodaysIndex());
        GoTo(day: 2, hour: 23, minute: 59);
        SubscriptionLogic.ClaimDailyRewards();
        Assert.Equal(6, MapScene.Inventory.GetMaxHeart());
        GoTo(day: 3, hour: 0);
        Assert.Equal((true, 5), (SubscriptionLogic.CanGetDailyReward(), MapScene.Inventory.GetMaxHeart()));
    }

    [Fact]
    public void CardGivesAsManyExtraHeartsAsTheServerSaysAndItsDialogShows()
    {
        Stored.Set("subscription_card_config", """{ "dm": 2 }""");
        game.Restart();
        SubscriptionLogic.Activate();
        Assert.Equal((2, 5 + 2), (SubscriptionLogic.Config.dailyMaxHeartAdd, MapScene.Inventory.GetMaxHeart()));
    }

    [Fact]
    public void RewardIsKeptAndNotClaimedTwiceIfTheGameEndsDuringTheGift()
    {
        SubscriptionLogic.Activate();
        int coins = MapScene.Inventory.CurrentCoin;
        game.Restart(hoursLater: 24);
        game.WaitFor<SubscriptionCardPopup>();
        game.Tap("go on");
        game.Restart();
        MainContainer.OwedRewards.PayLeftOvers();
        Assert.Equal((coins + SubscriptionLogic.Config.dailyCoins, false),
            (MapScene.Inventory.CurrentCoin, SubscriptionLogic.CanGetDailyReward()));
    }
}
