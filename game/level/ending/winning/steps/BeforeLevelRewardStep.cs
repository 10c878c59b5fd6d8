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
        var sign = video.CanShowAd() ? new DoubleCoinSign(ShowAdVideo) : null;
        if (sign != null)
        {
            View.ShowOffer(sign);
            video.ReportReady();
        }

        // The offer and the features use the same corner. So a feature's card is shown when the offer has disappeared, or if there was
        // none.
        yield return Wait.Until(() => IsSkipped || !IsVisible(sign));
        sign.OrNullIfGone()?.Close();
        if (IsSkipped) yield break;  // the player has gone on to the next step
        var corner = View.ShowInCorner(() => CoreContainer.LevelManager?.Stakes.WinCorner.GetAll().FirstOrDefault());
        yield return Wait.Until(() => IsSkipped);
        corner.Close();
    }

    static bool IsVisible(DoubleCoinSign? sign) => sign.OrNullIfGone() is { Object.Active: true };

    void ShowAdVideo() => video.Watch(OnGetReward);

    /// <summary>
    /// Doubles the coins. They are recorded as a debt at once, so the player can go on while the number is still climbing.
    /// </summary>
    void OnGetReward()
    {
        var coins = View.Winnings.Coins;
        var source = new RewardSource(
            AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartLevelWin);
        var debt = MainContainer.OwedRewards.Owe(source, new RewardItem(RewardType.Coin, coins.Won));
        video.ReportComplete(new() { CoinAmount = coins.Won });
        if (View.IsGone || View.HasCreditedDebts)
        {
            debt.CreditAll();  // the win dialog no longer credits debts
        }
        else
        {
            View.Winnings.Debts.Add(debt);
            coins.Won *= 2;
            coins.CardIcon.Object.StartBurst("stars");
        }
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustDoubleCoin);
        int doubledCount = AnalyticsPref.LevelDoubleCoinCount + 1;
        AnalyticsPref.LevelDoubleCoinCount = doubledCount;
        GameAnalytics.SendAdvEventLevelDoubleCoin(doubledCount);
    }
}
