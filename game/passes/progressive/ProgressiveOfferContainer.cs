using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Whether the chain of cards runs for this player, from the server's word and the stored run. Its rules: <see cref="ProgressiveOfferController"/>.</summary>
public sealed class ProgressiveOfferContainer(Run run)
{
    bool isStarted, mayRun;

    public ProgressiveOfferAssetModel AssetModel { get; private set; } = new();
    public LiveOpsActivationModel ActivationModel { get; private set; } = new();
    public ProgressiveOfferDataModel DataModel { get; private set; } = new();
    public ProgressiveOfferPersistentDataModel PersistentDataModel { get => field ??= Load(); private set; }
    public ProgressiveOfferController Controller => field ??= new(this);

    public EventState ActivationState { get; private set; }

    public ProgressiveOfferPersistentData Active => PersistentDataModel.ActiveData;
    public TimeSpan RemainingTimeToNextState => ActivationState == EventState.NotActive ? default
        : (ActivationState == EventState.Active ? Active.EndTime : Active.StartTime) - run.Clock.Now;

    StoredPeriod Period => field ??= new("progressive-offer", run.Get<Prefs>(), () => [ProgressiveOfferPersistentDataModel.PrefKey]);

    static ProgressiveOfferPersistentDataModel Load() => Stored.JsonOrNew<ProgressiveOfferPersistentDataModel>(ProgressiveOfferPersistentDataModel.PrefKey);

    public void LoadPersistentDataFromPrefs() => PersistentDataModel = Load();

    public void Save() => run.Note($"[ProgressiveOffer]: Serialized JSON is '{Stored.SetJsonWithNulls(ProgressiveOfferPersistentDataModel.PrefKey, PersistentDataModel)}'");

    /// <summary>The server is asked once in a run. In English no offer begins; one that has begun runs to its end.</summary>
    internal void EnterMap()
    {
        if (!isStarted && Period.TryReopen()) LoadPersistentDataFromPrefs();
        bool hasBegun = Active.Key != "" || PersistentDataModel.History.Count > 0;
        if (isStarted) UpdateClientActivationModel();
        else if (!TranslationUtil.IsEnglish()) run.Watch(Collect(), "the offer of cards");
        else if (hasBegun) run.Watch(CollectAssets(), "the offer of cards");
        isStarted = true;
    }

    async Task Collect()
    {
        if (Active.Key != "" && run.Clock.Now > Active.EndTime) End();
        await CollectAssets();
        var answer = await DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData(ProgressiveOfferDataModel.EventName);
        if (answer.Entries == null) return;
        if (answer.Active is { } entry && answer.Payload<ProgressiveOfferDataModel>(ProgressiveOfferDataModel.EventName) is { } data && IsPlayable(data))
        {
            data.ID = entry.ID;
            DataModel = data;
        }
        ActivationModel = answer.Times;
        UpdateClientActivationModel();
    }

    async Task CollectAssets()
    {
        var pack = LocalizationUtil.LoadConfigsBasedOnGameID<LoadConfig>("LiveOps/ProgressiveOffer/")[0];
        if (await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.TryToLoadAsset<ProgressiveOfferAssetModel>(pack) is not { } assets) return;
        AssetModel = assets;
        UpdateClientActivationModel();
    }

    bool IsPlayable(ProgressiveOfferDataModel data)
    {
        int[] segments = Active.SegmentInitialized ? [Active.StartSegmentID, SegmentDeterminator.GetSegmentID()] : [SegmentDeterminator.GetSegmentID()];
        if (data.Key == "") return false;
        if (data.Fault(segments, AssetModel.CardModels) is not { } fault) return true;
        run.Note($"[ProgressiveOffer] The server's offer is not taken: {fault}");
        return false;
    }

    public void UpdateClientActivationModel()
    {
        bool isListed = ActivationModel.LiveOpsStatus is LiveOpsStatus.Active or LiveOpsStatus.NoInternet;
        bool hasData = DataModel.Key != "" || Active.Key != "";
        bool isOldEnough = MainContainer.MetaInventory.LastLevel >= DataModel.MinLevel;
        bool hasAsset = AssetModel.CardModels.Count > 0;
        run.Note($"[ProgressiveOffer] Activation: {isListed}, Data: {hasData}, Conditions: {isOldEnough}, Asset: {hasAsset}");
        mayRun = isListed && hasData && isOldEnough && hasAsset && TryValidatePersistentData();
        Tick();
    }

    bool TryValidatePersistentData()
    {
        if (DataModel.Key == "" || ActivationModel.LiveOpsStatus != LiveOpsStatus.Active) return Active.Key != "";
        string id = $"{DataModel.ID}";
        if (Active.Key != "" && Stored.IsInFuture(Active.PreActiveTime)) KeepAside();
        var history = PersistentDataModel.History;
        // A run whose special card is still due is as good as completed: a new one would drop it.
        if (history.GetValueOrDefault(DataModel.Key) is { } earlier && (earlier.Completed || earlier.DueSpecial(AssetModel.CardModels) != null)) return false;
        if (history.Remove(DataModel.Key, out var archived) && archived != null && archived.ID == id) (PersistentDataModel.ActiveData, archived.Ended) = (archived, false);
        else if (Active.Key != DataModel.Key || Active.ID != id) ResetActiveData();
        if (!Active.SegmentInitialized) (Active.StartSegmentID, Active.SegmentInitialized) = (SegmentDeterminator.GetSegmentID(), true);
        return Overwrite(id);
    }

    void ResetActiveData()
    {
        Active.CardsData.Clear();
        Active.SeenStartTask = Active.SeenPopup = Active.Ended = false;
    }

    bool Overwrite(string id)
    {
        if (DataModel.Fault([Active.StartSegmentID], AssetModel.CardModels) is { } fault)
        {
            run.Note($"[ProgressiveOffer] The server's offer is not taken: {fault}");
            return false;
        }
        (Active.ID, Active.Key) = (id, DataModel.Key);
        (Active.PreActiveTime, Active.StartTime, Active.EndTime) = (ActivationModel.PreActiveTime, ActivationModel.StartTime, ActivationModel.EndTime);
        Period.Begin(Active.PreActiveTime, Active.EndTime);
        foreach (var card in DataModel.SegmentsData.First(segment => segment?.SegmentID == Active.StartSegmentID).CardsData) PersistentDataModel.ActiveCardsData[card.Key] = card;
        Save();
        return true;
    }

    /// <summary>Follows the clock while the map is open.</summary>
    internal void Tick()
    {
        var now = run.Clock.Now;
        if (!mayRun) ActivationState = EventState.NotActive;
        else if (now > Active.EndTime) End();
        else if (now >= Active.StartTime) ActivationState = EventState.Active;
        else if (now >= Active.PreActiveTime) ActivationState = EventState.PreActive;
    }

    /// <summary>As it stands, the run is kept for a clock that was only wrong.</summary>
    void KeepAside()
    {
        Save();
        Period.End();
        (PersistentDataModel.ActiveData, PersistentDataModel.ActiveCardsData) = (new(), []);
    }

    void End()
    {
        Save();
        Period.End();
        Active.Ended = true;
        ArchiveActiveData();
    }

    internal void ArchiveActiveData()
    {
        PersistentDataModel.History[Active.Key] = Active;
        (PersistentDataModel.ActiveData, PersistentDataModel.ActiveCardsData) = (new(), []);
        (mayRun, ActivationState) = (false, EventState.NotActive);
        Save();
    }
}
