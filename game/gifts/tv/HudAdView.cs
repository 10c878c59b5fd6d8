using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>
/// The icon of an old TV on the map. It offers some coins for a rewarded video, a few times a day. After the last video of the day it
/// disappears, and comes back at the earliest when the map is built again.
/// </summary>
sealed class HudAdView
{
    /// <summary>
    /// Unknown: the next update finds out the state. Waiting: a countdown runs until the next video. Gone: there are no more videos today.
    /// </summary>
    enum State { Unknown, Waiting, Ready, Gone }

    readonly TvAdvController tv = new();
    MapIcon icon = null!;
    State state;

    bool IsReady => state == State.Ready;

    /// <returns>Null if the TV isn't offered at the player's level or on this day of the week.</returns>
    public Component? Make()
    {
        if (!tv.HasMinimumLevel()) return null;
        if (!tv.CanShowToday()) return null;
        icon = Parts.Part(name: "tv", new MapIcon(Picture, ShowAd) { UpperText = Text, IsThere = UpdateState });
        return icon;
    }

    string Picture() => IsReady ? "tv-ready" : "tv-resting";

    string Text() => IsReady
        ? LocalizationTerms.Meta.Hud.FreeReward
        : TimeUtil.ConvertToTextFormat(TimeUtil.AtLeastZero(tv.GetRemainingTimeTillEnableState()));

    /// <returns>Whether the icon is visible.</returns>
    bool UpdateState()
    {
        if (state == State.Ready) return true;
        if (state == State.Gone) return false;
        bool isCountdownRunning = state == State.Waiting && tv.GetRemainingTimeTillEnableState() > TimeSpan.Zero;
        if (isCountdownRunning) return true;  // it runs to its end, even if a new day begins meanwhile

        // Call CanShowAd before checking the daily limit: on a new day, it resets the count of videos.
        bool canShow = tv.CanShowAd();
        if (tv.ReachMaximumWatchForToday())
        {
            state = State.Gone;
            return false;
        }
        if (!canShow)
        {
            state = State.Waiting;
            return true;
        }

        state = State.Ready;
        tv.ReportReady();
        icon.Bounce();
        return true;
    }

    void ShowAd()
    {
        if (IsReady)
        {
            tv.Watch(GiveReward);
            return;
        }
        MainContainer.PopupManager.ShowDialog<LogToUser>(LogToUser.Path)
            .Init(LocalizationTerms.General.Advertise.TimeRemains, showConfirmButton: true, whenFinished: null);
    }

    void GiveReward()
    {
        var debt = MainContainer.OwedRewards.Owe(GiftReports.TvSource, new RewardItem(RewardType.Coin, tv.GetRewardCoin()));
        GiftUnpackerPopup.Show(debt);
        tv.ReportComplete(new() { CoinAmount = tv.GetRewardCoin() });
        state = State.Unknown;
        icon.OrNullIfGone()?.Refresh();
    }
}
