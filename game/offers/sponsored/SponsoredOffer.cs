using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>
/// An offer of a sponsor: the player gets a reward for visiting the sponsor's web page. The offer appears when all its pictures are loaded.
/// Each offer of the server gives its reward only once.
/// </summary>
/// <param name="eventKey">The offer's name at the server.</param>
/// <param name="claimedKey">The saved value with the id of the last offer that gave its reward. SAVE: don't change it.</param>
public abstract class SponsoredOffer<T>(Run run, string eventKey, string claimedKey) where T : SponsoredOfferModel, new()
{
    bool isRequested;
    bool isDownloadingPictures;

    /// <summary>The server's current offer: its id, whether it is active, and its data.</summary>
    public LiveOpsDataModel<T> Event { get; } = new(eventKey);
    public T Model => Event.Data;

    /// <summary>
    /// The pictures in the order of <see cref="SponsoredOfferModel.PictureAddresses"/>. Empty until all of them are loaded.
    /// </summary>
    protected Picture[] Pictures { get; private set; } = [];

    public bool IsOpen => Pictures.Length > 0 && IsAvailable;

    /// <summary>Whether the offer will open as soon as its pictures are loaded.</summary>
    public bool IsLoading => isDownloadingPictures && IsAvailable;

    protected virtual bool IsAvailable => !IsClaimed;

    public string Title => ServerWords.TranslateIfTerm(Model.Title);
    public string Description => ServerWords.TranslateIfTerm(Model.Description);

    bool IsClaimed => run.Get<Prefs>().Int(claimedKey) == Event.LiveOpsId;

    /// <summary>Loads the offer from the server. Only the first call in a run asks the server.</summary>
    public void Load()
    {
        if (isRequested) return;
        isRequested = true;
        run.Watch(LoadFromServer(), "a sponsored offer");
    }

    async Task LoadFromServer()
    {
        await Event.Collect();  // asks the server for the offer
        if (Event.LiveOpsStatus != LiveOpsStatus.Active || IsClaimed) return;
        bool lacksPicture = Model.PictureAddresses().Contains("");
        if (lacksPicture) return;

        isDownloadingPictures = true;
        Task<Picture?>[] downloads = [.. Model.PictureAddresses().Select(PictureDownload.Get)];
        var pictures = new List<Picture>();
        foreach (var download in downloads)
        {
            var picture = await download;
            if (picture != null) pictures.Add(picture);
        }
        isDownloadingPictures = false;
        if (pictures.Count == downloads.Length) Pictures = [.. pictures];
    }

    /// <summary>Gives the player the reward, closes the dialog that shows the offer, and opens the sponsor's web page.</summary>
    public void Visit()
    {
        if (!IsOpen) return;
        run.Get<Prefs>().Set(claimedKey, Event.LiveOpsId);

        // No source, so that the reward isn't reported here: OpenWebPageAndReport does it.
        var debt = MainContainer.OwedRewards.Owe(source: null, new RewardItem(Model.RewardType, Model.RewardAmount));
        var popups = MainContainer.PopupManager;
        var dialogWithOffer = popups.Top;
        GiftUnpackerPopup.Show(debt);
        popups.RemoveDialog(dialogWithOffer);  // after the gift's dialog has opened, so that the map's buttons stay hidden
        int gainedCoins = Model.RewardType == RewardType.Coin ? Model.RewardAmount : 0;
        OpenWebPageAndReport(gained: new() { CoinAmount = gainedCoins });
    }

    /// <summary>Opens the sponsor's web page, and reports the visit.</summary>
    /// <param name="gained">The player's reward, for the report.</param>
    protected abstract void OpenWebPageAndReport(SinkAndSourceData gained);
}
