using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>A wish for a film. Whatever it earns is owed inside <paramref name="OnReward"/>.</summary>
public readonly record struct AdvertiseEventModel(VideoAdType type, Action? OnReward = null, Action? OnOpen = null, Action? OnClose = null, Action? OnError = null);

/// <summary>From a button to its film: the wait for it, and a word when there is none or it was left early.</summary>
public static class AdvertiseFlowHelper
{
    sealed class Wish
    {
        public VideoAdType Type;
        public BasePopup? Dialog;

        /// <summary>It says that a film could not be shown or was left early. A network may have spoken too soon.</summary>
        public BasePopup? Regret;
    }

    static Wish Waiting => Run.Current.Get<Wish>();
    static PopupManager Popups => MainContainer.PopupManager;
    internal static bool IsWaiting => Waiting.Dialog.OrNullIfGone() is { IsLeaving: false };

    internal static bool IsWaitingFor(VideoAdType type) => IsWaiting && Waiting.Type == type;

    /// <summary>
    /// Shows a film at once, or after a wait that the player can end; or says that there is none. While one is awaited, a second
    /// call does nothing.
    /// </summary>
    /// <param name="isReported">False for a film that is neither reported nor counted for the segments, and may be left without a word.</param>
    public static void RequestAndShowAdv(AdvertiseEventModel advModel, bool isReported = true)
    {
        var type = advModel.type;
        if (IsWaiting || AdHandler.IsOpening) return;
        if (AdHandler.IsVideoCached(type))
        {
            ShowAd(advModel, isReported);
            return;
        }
        var loading = ShowLoading(type);
        if (isReported) AdjustEvents.Adv<AdvRequestEvent>(type);
        AdHandler.RequestVideoAd(type, () =>
        {
            // Every running request of the placement ends here: the first one takes the dialog.
            if (loading.OrNullIfGone() is not { IsLeaving: false }) return;
            Popups.RemoveDialog(loading);
            if (AdHandler.IsVideoCached(type)) ShowAd(advModel, isReported);
            else TellOfNone(type, isReported);
        });
    }

    static LogToUser ShowLoading(VideoAdType type)
    {
        string words = LocalizationTerms.General.Advertise.Loading;
        var loading = Popups.ShowDialog<LogToUser>(LogToUser.Path);
        (Waiting.Type, Waiting.Dialog) = (type, loading);
        loading.EnableLoading(words);
        loading.Init(words, showConfirmButton: false, () =>
        {
            if (!IsWaitingFor(type)) AdHandler.CancelVideoRequest(type);
        });
        return loading;
    }

    static void TellOfNone(VideoAdType type, bool isReported)
    {
        if (isReported) AdjustEvents.Adv<AdvNotAvailableEvent>(type);
        ShowError();
    }

    static void ShowAd(AdvertiseEventModel advModel, bool isReported)
    {
        AdHandler.ShowRewardVideoAd(advModel.type, advModel.OnOpen, Rewarded, Closed, advModel.OnError + ShowError);

        void Rewarded()
        {
            Popups.RemoveDialog(Waiting.Regret);
            if (isReported) AdvertiseDataManager.RecordAdvertise(advModel.type);
            advModel.OnReward?.Invoke();
        }

        void Closed()
        {
            if (isReported) AdjustEvents.Adv<AdvIncompleteEvent>(advModel.type);
            advModel.OnClose?.Invoke();
            if (isReported) Tell(ShowClosing);
        }
    }

    static void ShowError() => Tell(() => PurchaseFeedback.Show(PurchaseFeedback.Failure, LocalizationTerms.General.Advertise.Error));

    static LogToUser ShowClosing()
    {
        var dialog = Popups.ShowDialog<LogToUser>(LogToUser.Path);
        dialog.Init(LocalizationTerms.General.Advertise.Closing, showConfirmButton: true, null);
        return dialog;
    }

    /// <summary>Who waits for the next film already hears no more of the last one.</summary>
    static void Tell(Func<BasePopup> show)
    {
        if (!IsWaiting) Waiting.Regret = show();
    }
}
