using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>A sponsor's offer in this run: asked for once, shown when all its pictures have come, and paid once for each event.</summary>
/// <param name="eventKey">Its name at the server.</param>
/// <param name="claimedKey">SAVE: holds the id of the last event that has paid.</param>
public abstract class SponsoredOffer<T>(Run run, string eventKey, string claimedKey) where T : SponsoredOfferModel, new()
{
    bool isAsked, isDownloading;

    public LiveOpsDataModel<T> Event { get; } = new(eventKey);
    public T Model => Event.Data;

    /// <summary>In the order of the model's addresses; none until all are there.</summary>
    protected Picture[] Pictures { get; private set; } = [];

    public bool IsOpen => Pictures.Length > 0 && IsDue;

    /// <summary>It only waits for its pictures.</summary>
    public bool IsComing => isDownloading && IsDue;

    protected virtual bool IsDue => !IsClaimed;

    public string Title => ServerWords.TermOrWords(Model.Title);
    public string Description => ServerWords.TermOrWords(Model.Description);

    bool IsClaimed => run.Get<Prefs>().Int(claimedKey) == Event.LiveOpsId;

    /// <summary>Once the server has answered, that holds for the run.</summary>
    public void Ask()
    {
        if (!isAsked) run.Watch(Fetch(), "a sponsored offer");
    }

    async Task Fetch()
    {
        isAsked = true;
        await Event.Collect();
        isAsked = Event.LiveOpsStatus is LiveOpsStatus.Active or LiveOpsStatus.Inactive;
        if (Event.LiveOpsStatus != LiveOpsStatus.Active || IsClaimed || Model.PictureAddresses().Contains("")) return;
        isDownloading = true;
        Task<Picture?>[] downloads = [.. Model.PictureAddresses().Select(PictureDownload.Get)];
        var pictures = new List<Picture>();
        foreach (var download in downloads)
            if (await download is { } picture) pictures.Add(picture);
        isDownloading = false;
        if (pictures.Count == downloads.Length) Pictures = [.. pictures];
    }

    /// <summary>The gift is owed with the claim; the link opens above it.</summary>
    public void Visit()
    {
        if (!IsOpen) return;
        run.Get<Prefs>().Set(claimedKey, Event.LiveOpsId);
        var debt = MainContainer.OwedRewards.Owe(null, new RewardItem(Model.RewardType, Model.RewardAmount));
        var popups = MainContainer.PopupManager;
        var offer = popups.Top;
        GiftUnpackerPopup.Show(debt);
        popups.RemoveDialog(offer);
        Visited(new() { CoinAmount = Model.RewardType == RewardType.Coin ? Model.RewardAmount : 0 });
    }

    protected abstract void Visited(SinkAndSourceData gained);
}
