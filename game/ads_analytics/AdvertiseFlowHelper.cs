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
    }

    static Wish Waiting => Run.Current.Get<Wish>();
    static PopupManager Popups => MainContainer.PopupManager;
    static bool IsWaiting => Waiting.Dialog.Living() is { IsLeaving: false };

    internal static bool IsWaitingFor(VideoAdType type) => IsWaiting && Waiting.Type == type;

    /// <summary>While a film is awaited or running, a second call does nothing.</summary>
    public static void RequestAndShowAdv(AdvertiseEventModel advModel) => WhenCached(advModel.type, () => ShowAd(advModel), isReported: true);

    /// <summary>Calls <paramref name="show"/> at once, or after a wait that the player can end; or says that there is no film.</summary>
    public static void WhenCached(VideoAdType type, Action show, bool isReported)
    {
        if (IsWaiting || AdHandler.IsShowing) return;
        if (AdHandler.IsVideoCached(type))
        {
            show();
            return;
        }
        var loading = ShowLoading(type);
        if (isReported) AdjustEvents.Adv<AdvRequestEvent>(type);
        AdHandler.RequestVideoAd(type, () =>
        {
            // Every running request of the placement ends here: the first one takes the dialog.
            if (loading.Living() is not { IsLeaving: false }) return;
            Popups.RemoveDialog(loading);
            if (AdHandler.IsVideoCached(type)) show();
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

    public static void ShowError() => PurchaseFeedback.ShowFailure(LocalizationTerms.General.Advertise.Error);

    /// <summary>A film that is cached.</summary>
    public static void ShowAd(AdvertiseEventModel advModel)
    {
        AdHandler.ShowRewardVideoAd(advModel.type, advModel.OnOpen, Rewarded, Closed, advModel.OnError + ShowError);

        void Rewarded()
        {
            AdvertiseDataManager.RecordAdvertise(advModel.type);
            advModel.OnReward?.Invoke();
        }

        void Closed()
        {
            AdjustEvents.Adv<AdvIncompleteEvent>(advModel.type);
            advModel.OnClose?.Invoke();
            Popups.ShowDialog<LogToUser>(LogToUser.Path).Init(LocalizationTerms.General.Advertise.Closing, showConfirmButton: true, null);
        }
    }
}
