using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>What was won, until the player has seen enough. A film may double the coins.</summary>
sealed class BeforeLevelRewardStep : BaseWinStep
{
    const double StarAfter = .2, StarSeconds = .45;

    bool isSeen;

    public override IEnumerator<Wait> Show()
    {
        var star = View.Star.Object;
        star.Scale = default;
        yield return Wait.Seconds(StarAfter);
        star.ScaleTo(1, StarSeconds).With(Ease.OutBack, overshoot: 3);
        star.Throw("stars");
        foreach (int side in new[] { -1, 1 }) View.Object.Throw("confetti", new Vector3(side * 760, -500, 0));
        if (RewardedVideos.CanShowAd(VideoAdType.DoubleCoin)) View.Offer(new DoubleCoinSign(ShowAdVideo));
        yield return Wait.Until(() => isSeen);
    }

    public override void Skip() => isSeen = true;

    RewardedVideos RewardedVideos => View.Run.Get<RewardedVideos>();

    void ShowAdVideo() => RewardedVideos.RequestAndShowAdv(VideoAdType.DoubleCoin, OnGetReward);

    /// <summary>Owed at once, so that the player may go on while the number still climbs.</summary>
    void OnGetReward()
    {
        Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustDoubleCoin);
        GameAnalytics.SendAdvEventLevelDoubleCoin(++AnalyticsPref.LevelDoubleCoinCount);
        View.Rewards.Add(MainContainer.OwedRewards.Owe(
            new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartLevelWin), new RewardItem(RewardType.Coin, View.Won(RewardType.Coin))));
    }
}
