using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>The old TV set on the map: a few coins for a film. Once it has gone, it stays away until the map is built again.</summary>
sealed class HudAdView
{
    enum State { Resting, Ready, Gone }

    readonly TvAdvController tv = new();
    MapIcon icon = null!;
    State state;

    bool IsReady => state == State.Ready;

    public Component? Make() => !tv.HasMinimumLevel() || !tv.CanShowToday() ? null
        : icon = Parts.Part("tv", new MapIcon(() => IsReady ? "tv-ready" : "tv-resting", ShowAd) { Timer = Words, IsThere = DetermineState });

    string Words() => IsReady
        ? LocalizationTerms.Meta.Hud.FreeReward
        : TimeUtil.ConvertToTextFormat(TimeUtil.AtLeastZero(tv.GetRemainingTimeTillEnableState()));

    bool DetermineState()
    {
        if (state != State.Resting) return IsReady;
        // Asked first: it may begin a new day.
        bool canShow = tv.CanShowAd();
        state = tv.ReachMaximumWatchForToday() ? State.Gone : canShow ? State.Ready : State.Resting;
        if (!IsReady) return state != State.Gone;
        tv.ReportReady();
        icon.Bounce();
        return true;
    }

    void ShowAd()
    {
        var popups = MainContainer.PopupManager;
        if (!IsReady)
        {
            popups.ShowDialog<LogToUser>(LogToUser.Path).Init(LocalizationTerms.General.Advertise.TimeRemains, showConfirmButton: true, null);
            return;
        }
        popups.ShowDialog<TvPopup>(TvPopup.Path).Accepted = () => tv.Watch(ShowGiftUnpacker);
    }

    void ShowGiftUnpacker()
    {
        var debt = MainContainer.OwedRewards.Owe(GiftReports.Tv, new RewardItem(RewardType.Coin, tv.GetRewardCoin()));
        GiftUnpackerPopup.Show(debt);
        tv.ReportComplete(new() { CoinAmount = tv.GetRewardCoin() });
        state = State.Resting;
        icon.OrNullIfGone()?.Refresh();
    }
}
