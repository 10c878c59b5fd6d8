using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// Decides whether the progressive offer (the peacock) runs for this player. Stores the server's offer, so that it goes on without the
/// internet. <see cref="ProgressiveOfferController"/> sells its cards.
/// </summary>
public sealed class ProgressiveOfferContainer(Run run)
{
    bool hasEnteredMap, isEnglishGame;

    /// <summary>Whether the stored offer can run for this player, apart from its start and end.</summary>
    bool canRun;

    /// <summary>The order of the cards, and the names of their pictures.</summary>
    public ProgressiveOfferAssetModel AssetModel { get; private set; } = new();

    /// <summary>The server's answer whether its offer runs now, and the offer's times.</summary>
    public LiveOpsActivationModel ActivationModel { get; private set; } = new();

    /// <summary>The offer that the server has sent. Its key is empty if none has come.</summary>
    public ProgressiveOfferDataModel DataModel { get; private set; } = new();
    public ProgressiveOfferPersistentDataModel PersistentDataModel { get => field ??= Load(); private set; }
    public ProgressiveOfferController Controller => field ??= new(this);

    public EventState ActivationState { get; private set; }

    /// <summary>The player's progress in the stored offer. Its key is empty if no offer is stored.</summary>
    public ProgressiveOfferPersistentData StoredOffer
    {
        get => PersistentDataModel.ActiveData;
        internal set => PersistentDataModel.ActiveData = value;
    }

    /// <summary>The ID of the server's offer. The same offer has another ID each week.</summary>
    string WeekId => $"{DataModel.ID}";
    bool IsServerOfferStored => StoredOffer.Key == DataModel.Key && StoredOffer.ID == WeekId;

    /// <summary>The time until the offer begins or, if it has begun, until it ends.</summary>
    public TimeSpan RemainingTimeToNextState
    {
        get
        {
            if (ActivationState == EventState.NotActive) return default;
            var nextChange = ActivationState == EventState.Active ? StoredOffer.EndTime : StoredOffer.StartTime;
            return nextChange - run.Clock.Now;
        }
    }

    /// <summary>Keeps a copy of what was stored when an offer ended, in case it has only ended because the clock is wrong.</summary>
    StoredPeriod Period => field ??= new("progressive-offer", run.Get<Prefs>(), () => [ProgressiveOfferPersistentDataModel.PrefKey]);

    static ProgressiveOfferPersistentDataModel Load() =>
        Stored.JsonOrNew<ProgressiveOfferPersistentDataModel>(ProgressiveOfferPersistentDataModel.PrefKey);

    public void LoadPersistentDataFromPrefs() => PersistentDataModel = Load();

    public void Save()
    {
        string json = Stored.SetJsonWithNulls(ProgressiveOfferPersistentDataModel.PrefKey, PersistentDataModel);
        run.Note($"[ProgressiveOffer]: Serialized JSON is '{json}'");
    }

    /// <summary>
    /// Called each time the map opens. The first time, the Persian game asks the server for an offer. In the English game no offer begins.
    /// But a player who has changed the language can still finish an offer, or get the special card of an earlier one, and both need the
    /// offer's assets.
    /// </summary>
    internal void EnterMap()
    {
        if (hasEnteredMap)
        {
            UpdateClientActivationModel();  // decides whether the offer still runs
            return;
        }
        hasEnteredMap = true;
        isEnglishGame = TranslationUtil.IsEnglish();
        ReopenOfferAfterWrongClock();

        bool hasAnyOffer = StoredOffer.Key != "" || PersistentDataModel.History.Count > 0;
        if (!isEnglishGame) run.Watch(AskServer(), "the offer of cards");  // this loads the assets too
        else if (hasAnyOffer) run.Watch(LoadAssets(), "the offer of cards");
    }

    /// <summary>If a wrong clock has ended an offer too early, that offer goes on now.</summary>
    void ReopenOfferAfterWrongClock()
    {
        var latestData = PersistentDataModel;
        bool isReopened = Period.TryReopen();
        if (!isReopened) return;

        // TryReopen has replaced the saved data by an older copy. So load this copy, and then add what the player has done since.
        LoadPersistentDataFromPrefs();
        AddProgressFrom(latestData);
        Save();
    }

    /// <summary>Called when an ended offer has been reopened. The player keeps the latest progress in all offers.</summary>
    void AddProgressFrom(ProgressiveOfferPersistentDataModel latestData)
    {
        var history = latestData.History;
        var replacedOffer = latestData.ActiveData;
        if (replacedOffer.Key != "") history[replacedOffer.Key] = replacedOffer;
        PersistentDataModel.History = history;
        ContinueReopenedOffer();
    }

    /// <summary>
    /// Called when an ended offer has been reopened. The history keeps the player's latest progress in ended offers, so the reopened offer
    /// continues with the progress from there.
    /// </summary>
    void ContinueReopenedOffer()
    {
        var history = PersistentDataModel.History;
        var latestProgress = history.GetValueOrDefault(StoredOffer.Key);
        if (latestProgress == null) return;
        if (latestProgress.Completed)
        {
            StoredOffer = new();  // removes the offer: a player who has completed it never gets it again
            return;
        }
        bool isSameWeek = latestProgress.ID == StoredOffer.ID;  // an offer keeps its key, but has another ID each week
        if (!isSameWeek) return;
        history.Remove(latestProgress.Key);
        StoredOffer = latestProgress;
    }

    /// <summary>Asks the server which offer runs now.</summary>
    async Task AskServer()
    {
        bool isStoredOfferOver = StoredOffer.Key != "" && run.Clock.Now > StoredOffer.EndTime;
        if (isStoredOfferOver) End();
        await LoadAssets();
        var liveOps = DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!;
        var answer = await liveOps.CollectLiveOpsData(ProgressiveOfferDataModel.EventName);
        if (answer.Entries == null) return;  // the server didn't answer
        ActivationModel = answer.ActivationModel;  // whether an offer runs now, and its times
        if (answer.ActiveEntry is { } activeEvent)
        {
            var serverOffer = answer.Payload<ProgressiveOfferDataModel>(ProgressiveOfferDataModel.EventName);
            if (serverOffer != null && IsPlayable(serverOffer))
            {
                serverOffer.ID = activeEvent.ID;
                DataModel = serverOffer;
            }
        }
        UpdateClientActivationModel();  // begins or continues an offer if the player can play it
    }

    async Task LoadAssets()
    {
        var pack = LocalizationUtil.LoadConfigsBasedOnGameID<LoadConfig>("LiveOps/ProgressiveOffer/")[0];
        var assetService = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        var assets = await assetService.TryToLoadAsset<ProgressiveOfferAssetModel>(pack);
        if (assets == null) return;
        AssetModel = assets;
        UpdateClientActivationModel();  // the offer can run now that its assets are loaded
    }

    /// <summary>
    /// Whether the server's offer has all cards for the player. They depend on the player's segment (a group of players), which can change.
    /// So the cards of the present segment and of the one in which the player began an offer must be there.
    /// </summary>
    bool IsPlayable(ProgressiveOfferDataModel data)
    {
        int presentSegment = SegmentDeterminator.GetSegmentID();
        int[] segments = StoredOffer.SegmentInitialized ? [StoredOffer.StartSegmentID, presentSegment] : [presentSegment];
        if (data.Key == "") return false;  // the server has sent no offer
        return HasAllCards(data, segments);
    }

    /// <summary>Whether an offer has all cards for the players of these segments.</summary>
    bool HasAllCards(ProgressiveOfferDataModel data, int[] segments)
    {
        string? fault = data.FindFault(segments, AssetModel.CardModels);
        if (fault == null) return true;
        run.Note($"[ProgressiveOffer] The server's offer is not taken: {fault}");
        return false;
    }

    /// <summary>
    /// Decides whether the offer runs. Called when the server's answer, the assets or the player's level may have changed.
    /// </summary>
    public void UpdateClientActivationModel()
    {
        // Without the internet, a stored offer goes on.
        bool isListed = ActivationModel.LiveOpsStatus is LiveOpsStatus.Active or LiveOpsStatus.NoInternet;
        bool hasData = DataModel.Key != "" || StoredOffer.Key != "";
        bool hasLevel = MainContainer.MetaInventory.LastLevel >= DataModel.MinLevel;
        bool hasAsset = AssetModel.CardModels.Count > 0;
        run.Note($"[ProgressiveOffer] Activation: {isListed}, Data: {hasData}, Conditions: {hasLevel}, Asset: {hasAsset}");

        // Offers only begin in the Persian game. A player who then changes to English can finish the offer.
        bool isAllowedInLanguage = !isEnglishGame || StoredOffer.SeenPopup;
        bool areConditionsMet = isListed && hasData && hasLevel && hasAsset && isAllowedInLanguage;
        canRun = areConditionsMet && TryValidatePersistentData();  // also stores the server's offer
        Tick();  // begins or ends the offer if it is time
    }

    /// <summary>Whether there is an offer that the player can play. If the server has sent one, it becomes the stored offer.</summary>
    bool TryValidatePersistentData()
    {
        bool hasServerOffer = DataModel.Key != "" && ActivationModel.LiveOpsStatus == LiveOpsStatus.Active;
        if (!hasServerOffer) return StoredOffer.Key != "";
        return CanPlayServerOffer() && TryToStoreServerOffer();
    }

    /// <summary>Whether the player can begin or continue the server's offer. Nobody gets an offer's special card twice.</summary>
    bool CanPlayServerOffer()
    {
        if (!IsServerOfferStored && HasDueSpecialCard(StoredOffer)) return false;  // the map first gives the player this special card
        var earlierProgress = PersistentDataModel.History.GetValueOrDefault(DataModel.Key);
        if (earlierProgress == null) return true;
        return !earlierProgress.Completed && !HasDueSpecialCard(earlierProgress);
    }

    /// <summary>Whether the player has earned a special card and not got it yet.</summary>
    bool HasDueSpecialCard(ProgressiveOfferPersistentData progress) => progress.FindDueSpecialCard(AssetModel.CardModels) != null;

    /// <summary>Begins or continues the server's offer.</summary>
    /// <returns>False if the server's offer lacks cards for this player.</returns>
    bool TryToStoreServerOffer()
    {
        SwitchToServerOffer();  // from here on, StoredOffer is the player's progress in the server's offer
        int startSegment = GetStartSegment();
        if (!HasAllCards(DataModel, [startSegment])) return false;
        StoreTimesAndCards();
        return true;
    }

    /// <summary>Makes the server's offer the stored one. The history then only has other offers.</summary>
    void SwitchToServerOffer()
    {
        if (!IsServerOfferStored) PrepareProgress();
        PersistentDataModel.History.Remove(DataModel.Key);
    }

    /// <summary>The segment (a group of players) in which the player began. If none is stored yet, their present one is stored.</summary>
    int GetStartSegment()
    {
        if (!StoredOffer.SegmentInitialized)
        {
            StoredOffer.StartSegmentID = SegmentDeterminator.GetSegmentID();
            StoredOffer.SegmentInitialized = true;
        }
        return StoredOffer.StartSegmentID;
    }

    /// <summary>The player begins the server's offer from zero. If they have already played it this week, they keep the progress.</summary>
    void PrepareProgress()
    {
        var earlierProgress = PersistentDataModel.History.GetValueOrDefault(DataModel.Key);
        PutStoredOfferAway();
        bool isFromThisWeek = earlierProgress?.ID == WeekId;
        if (isFromThisWeek) ContinueOffer(earlierProgress!);
        else BeginNewOffer();
    }

    /// <summary>Makes room for the server's offer. If the stored one is another offer, it is kept in the history.</summary>
    void PutStoredOfferAway()
    {
        if (StoredOffer.Key == "") return;
        bool wasClockAhead = Stored.IsInFuture(StoredOffer.PreActiveTime);
        bool isOtherOffer = StoredOffer.Key != DataModel.Key;
        if (wasClockAhead) RemoveStoredOffer();
        else if (isOtherOffer) PersistentDataModel.History[StoredOffer.Key] = StoredOffer;
    }

    /// <summary>Removes the stored offer. The period keeps a copy.</summary>
    void RemoveStoredOffer()
    {
        Save();
        Period.End();
        StoredOffer = new();
        PersistentDataModel.ActiveCardsData = [];
    }

    void ContinueOffer(ProgressiveOfferPersistentData progress)
    {
        progress.Ended = false;
        StoredOffer = progress;
    }

    /// <summary>The player begins from zero, but keeps the segment of the replaced offer.</summary>
    void BeginNewOffer()
    {
        var replacedOffer = StoredOffer;  // empty if no offer was stored
        StoredOffer = new()
        {
            StartSegmentID = replacedOffer.StartSegmentID,
            SegmentInitialized = replacedOffer.SegmentInitialized,
            SeenTutorial = replacedOffer.SeenTutorial,
        };
    }

    /// <summary>Stores the times of the server's offer, and the prices and rewards of its cards.</summary>
    void StoreTimesAndCards()
    {
        StoredOffer.ID = WeekId;
        StoredOffer.Key = DataModel.Key;
        StoredOffer.PreActiveTime = ActivationModel.PreActiveTime;  // from then on, the map announces the offer
        StoredOffer.StartTime = ActivationModel.StartTime;  // from then on, the player can play it
        StoredOffer.EndTime = ActivationModel.EndTime;
        Period.Begin(start: StoredOffer.PreActiveTime, end: StoredOffer.EndTime);

        var playersSegment = DataModel.SegmentsData.First(segment => segment?.SegmentID == StoredOffer.StartSegmentID);
        foreach (var card in playersSegment.CardsData) PersistentDataModel.ActiveCardsData[card.Key] = card;
        Save();
    }

    /// <summary>Called in every frame while the map is open: begins and ends the offer at its times.</summary>
    internal void Tick()
    {
        var now = run.Clock.Now;
        if (!canRun) ActivationState = EventState.NotActive;
        else if (now > StoredOffer.EndTime) End();
        else if (now >= StoredOffer.StartTime) ActivationState = EventState.Active;
        else if (now >= StoredOffer.PreActiveTime) ActivationState = EventState.PreActive;
    }

    void End()
    {
        Save();
        Period.End();
        StoredOffer.Ended = true;
        ArchiveActiveData(StoredOffer);
    }

    /// <summary>
    /// Removes the stored offer, and keeps the player's final progress in the history. Called when the offer has ended, or when the player
    /// has completed it.
    /// </summary>
    internal void ArchiveActiveData(ProgressiveOfferPersistentData finalProgress)
    {
        PersistentDataModel.History[finalProgress.Key] = finalProgress;
        StoredOffer = new();
        PersistentDataModel.ActiveCardsData = [];
        canRun = false;
        ActivationState = EventState.NotActive;
        Save();
    }
}
