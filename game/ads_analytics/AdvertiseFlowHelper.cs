using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>A rewarded video that a button asks for, with what happens before and after it.</summary>
/// <param name="OnReward">Called when the video was watched. It must give the reward or store it as a debt at once.</param>
/// <param name="OnClose">Called when the video is closed, but never after OnReward.</param>
public readonly record struct AdvertiseEventModel(
    VideoAdType type, Action? OnReward = null, Action? OnOpen = null, Action? OnClose = null, Action? OnError = null);

/// <summary>
/// Shows a rewarded video for a button. While the video is loading, the player sees a dialog. Another dialog tells the player if no video
/// could be shown, or if the video was closed too early for the reward.
/// </summary>
public static class AdvertiseFlowHelper
{
    sealed class OpenDialogs
    {
        /// <summary>The placement whose video is loading.</summary>
        public VideoAdType LoadingType;
        public BasePopup? Loading;

        /// <summary>Says that no video could be shown, or that it was closed early.</summary>
        public BasePopup? Failure;
    }

    static OpenDialogs Dialogs => Run.Current.Get<OpenDialogs>();
    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>Whether the player sees the dialog that a video is loading.</summary>
    internal static bool IsPlayerWaiting => IsOpen(Dialogs.Loading);

    internal static bool IsPlayerWaitingFor(VideoAdType type) => IsPlayerWaiting && Dialogs.LoadingType == type;

    static bool IsOpen(BasePopup? dialog) => dialog.OrNullIfGone() is { IsClosing: false };

    /// <summary>
    /// Shows a video at once if one is loaded. Otherwise the player sees a loading dialog, which can be closed, and then either the video
    /// or an error. Does nothing if another video is already loading or opening.
    /// </summary>
    /// <param name="shouldReport">If false, the video isn't reported, and doesn't count for the player's segment.</param>
    /// <param name="explainsEarlyEnd">Whether a dialog tells players who close the video early that they get no reward.</param>
    public static void RequestAndShowAdv(AdvertiseEventModel advModel, bool shouldReport = true, bool explainsEarlyEnd = true)
    {
        var type = advModel.type;
        if (IsPlayerWaiting || AdHandler.IsOpeningAd) return;
        if (AdHandler.IsVideoCached(type))
        {
            ShowAd(advModel, shouldReport, explainsEarlyEnd);
            return;
        }

        var loadingDialog = ShowLoading(type);
        if (shouldReport) AdjustEvents.Adv<AdvRequestEvent>(type);
        AdHandler.RequestVideoAd(type, OnRequestFinished);

        void OnRequestFinished()
        {
            if (!IsOpen(loadingDialog)) return;  // the player isn't waiting any more
            Popups.RemoveDialog(loadingDialog);
            if (AdHandler.IsVideoCached(type)) ShowAd(advModel, shouldReport, explainsEarlyEnd);
            else ShowNotAvailable(type, shouldReport);
        }
    }

    static LogToUser ShowLoading(VideoAdType type)
    {
        string text = LocalizationTerms.General.Advertise.Loading;
        var dialog = Popups.ShowDialog<LogToUser>(LogToUser.Path);
        Dialogs.LoadingType = type;
        Dialogs.Loading = dialog;
        dialog.EnableLoading(text);  // adds moving dots to the text
        dialog.Init(text, showConfirmButton: false, OnClosedByPlayer);
        return dialog;

        void OnClosedByPlayer()
        {
            // While this dialog was closing, the player may have requested the video again. Then that request must go on.
            bool isWaitingInNewDialog = IsPlayerWaitingFor(type);
            if (!isWaitingInNewDialog) AdHandler.CancelVideoRequest(type);
        }
    }

    static void ShowNotAvailable(VideoAdType type, bool shouldReport)
    {
        if (shouldReport) AdjustEvents.Adv<AdvNotAvailableEvent>(type);
        ShowError();
    }

    static void ShowAd(AdvertiseEventModel advModel, bool shouldReport, bool explainsEarlyEnd)
    {
        AdHandler.ShowRewardVideoAd(advModel.type, advModel.OnOpen, OnRewarded, OnClosedWithoutReward, advModel.OnError + ShowError);

        void OnRewarded()
        {
            // Some networks send an error or an early end first, and the reward afterwards. The message is wrong then.
            Popups.RemoveDialog(Dialogs.Failure);
            if (shouldReport) AdvertiseDataManager.RecordAdvertise(advModel.type);
            advModel.OnReward?.Invoke();
        }

        void OnClosedWithoutReward()
        {
            if (shouldReport) AdjustEvents.Adv<AdvIncompleteEvent>(advModel.type);
            advModel.OnClose?.Invoke();
            if (explainsEarlyEnd) OpenFailureDialog(ShowClosedEarly);
        }
    }

    static void ShowError() =>
        OpenFailureDialog(() => PurchaseFeedback.Show(PurchaseFeedback.Failure, LocalizationTerms.General.Advertise.Error));

    static LogToUser ShowClosedEarly()
    {
        var dialog = Popups.ShowDialog<LogToUser>(LogToUser.Path);
        dialog.Init(LocalizationTerms.General.Advertise.Closing, showConfirmButton: true, whenFinished: null);
        return dialog;
    }

    /// <summary>Opens a dialog about a video that failed, unless the player is already waiting for the next video.</summary>
    static void OpenFailureDialog(Func<BasePopup> openDialog)
    {
        if (!IsPlayerWaiting) Dialogs.Failure = openDialog();
    }
}
