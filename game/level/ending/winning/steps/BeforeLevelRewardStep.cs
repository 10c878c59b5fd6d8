using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>What was won, until the player has seen enough. A film may double the coins.</summary>
sealed class BeforeLevelRewardStep : BaseWinStep
{
    readonly DoubleCoinAdvController film = new();

    public override IEnumerator<Wait> Show()
    {
        var sign = film.CanShowAd() ? new DoubleCoinSign(ShowAdVideo) : null;
        if (sign != null)
        {
            View.Offer(sign);
            film.ReportReady();
        }
        yield return Wait.Until(() => IsSkipped || sign.OrNullIfGone() is not { Object.Active: true });
        sign.OrNullIfGone()?.Close();
        if (IsSkipped) yield break;
        var corner = View.ShowInCorner(() => CoreContainer.LevelManager?.Stakes.WinCorner.Ask().FirstOrDefault());
        yield return Wait.Until(() => IsSkipped);
        corner.Close();
    }

    void ShowAdVideo() => film.Watch(OnGetReward);

    /// <summary>Owed at once, so that the player may go on while the number still climbs.</summary>
    void OnGetReward()
    {
        var coins = View.Winnings.Coins;
        var debt = MainContainer.OwedRewards.Owe(
            new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartLevelWin), new RewardItem(RewardType.Coin, coins.Won));
        film.ReportComplete(new() { CoinAmount = coins.Won });
        if (View.IsGone || View.HasPaid) debt.CreditAll();
        else
        {
            View.Winnings.Debts.Add(debt);
            coins.Won *= 2;
            coins.OnCard.Object.Throw("stars");
        }
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustDoubleCoin);
        GameAnalytics.SendAdvEventLevelDoubleCoin(++AnalyticsPref.LevelDoubleCoinCount);
    }
}
