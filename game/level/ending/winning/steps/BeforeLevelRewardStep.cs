using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>
/// The first step of the win dialog. It shows the reward until the player goes on, and offers to double the coins for a rewarded video.
/// </summary>
sealed class BeforeLevelRewardStep : BaseWinStep
{
    readonly DoubleCoinAdvController video = new();

    public override IEnumerator<Wait> Show()
    {
        var doubleCoinButton = video.CanShowAd() ? new DoubleCoinButton(ShowAdVideo) : null;
        if (doubleCoinButton != null) View.ShowVideoOffer(doubleCoinButton);

        // If there is a button for the video, it disappears when the player taps it, or by itself after some seconds. Show the event's card
        // afterwards, because the card and the button can overlap.
        yield return Wait.Until(() => IsSkipped || !IsVisible(doubleCoinButton));
        doubleCoinButton.OrNullIfGone()?.Close();
        if (IsSkipped) yield break;  // the player has gone on to the next step
        var corner = View.ShowInCorner(MakeFeatureCard);
        yield return Wait.Until(() => IsSkipped);
        corner.Close();
    }

    /// <returns>The card of the first event that has one for the win dialog. Null if none has.</returns>
    static Component? MakeFeatureCard() => CoreContainer.LevelManager?.AttemptSockets.WinCorner.GetAll().FirstOrDefault();

    static bool IsVisible(DoubleCoinButton? doubleCoinButton) => doubleCoinButton.OrNullIfGone() is { Object.Active: true };

    void ShowAdVideo() => video.Watch(OnGetReward);

    /// <summary>Doubles the coins that the player has won.</summary>
    void OnGetReward()
    {
        var coins = View.Winnings.Coins;
        var source = new RewardSource(
            AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartLevelWin);
        var addedCoins = MainContainer.OwedRewards.Owe(source, new RewardItem(RewardType.Coin, coins.Won));
        if (View.IsGone || View.HasCreditedRewards)
        {
            addedCoins.CreditAll();
        }
        else
        {
            View.Winnings.RewardsToCredit.Add(addedCoins);  // the win dialog credits them with the other winnings
            coins.Won *= 2;
            View.Begin(CountUp(coins));
            coins.CardIcon.Object.StartBurst("stars");
        }
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustDoubleCoin);
        int doubledCount = AnalyticsPref.LevelDoubleCoinCount + 1;
        AnalyticsPref.LevelDoubleCoinCount = doubledCount;
        GameAnalytics.SendAdvEventLevelDoubleCoin(doubledCount);
    }

    /// <summary>Adds the new coins to the number on the card, one by one.</summary>
    static IEnumerator<Wait> CountUp(Prize coins)
    {
        while (coins.ShownWon < coins.Won)
        {
            yield return Wait.Seconds(.005);
            coins.ShownWon++;
        }
    }
}
