using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// Stores the mini pass (Tea Week) and decides whether it runs. The server defines the pass. Once received, it is the current pass, and
/// runs without the server. <see cref="MiniSeasonPassController"/> gives its gifts and sells its premium track.
/// </summary>
public sealed class MiniSeasonPassContainer(Run run) : Pass("mini-medal")
{
    bool hasEnteredMap;

    /// <summary>
    /// True if the game was in English when the map first opened, and no pass had begun. There is no mini pass then until the game is
    /// started again.
    /// </summary>
    bool isEnglishPlayerWithoutPass;

    /// <summary>Whether the current pass can run for this player, apart from its start and end.</summary>
    bool canRun;

    public MiniSeasonPassAssetModel AssetModel { get; private set; } = new();
    public TotalMiniSeasonPassPersistentDataModel PersistentDataModel { get => field ??= Load(); private set; }
    public MiniSeasonPassController Controller => field ??= new(this);

    /// <summary>
    /// Whether the current pass runs. Changes while the map is open, and when the server answers. If the pass's time is up during a level,
    /// the player still gets the medals of this level.
    /// </summary>
    public EventState ActivationState { get; private set; }

    /// <summary>Whether the map should open the dialog that says that the pass is over and gives the remaining gifts.</summary>
    internal bool IsClaimPopupDue { get; set; }

    /// <summary>Keeps the stored values of the current pass apart from those of earlier ones.</summary>
    StoredPeriod Period =>
        field ??= new("MiniSeasonPass", run.Get<Prefs>(), () => [TotalMiniSeasonPassPersistentDataModel.PersistentDataKey]);

    MiniSeasonPassActivePersistentDataModel CurrentPass => PersistentDataModel.active;
    public MiniSeasonPassDataModel Definition => CurrentPass.DataModel;
    public MiniSeasonPassProgressData Progress => CurrentPass.ProgressData;
    internal DateTimeOffset PassStart => CurrentPass.ActivationModel.StartTime;

    static LoadConfig PicturePack => LocalizationUtil.LoadConfigsBasedOnGameID<LoadConfig>("LiveOps/MiniSeasonPass/")[0];

    public TimeSpan RemainingTimeToNextState => IsCurrentlyActivated ? CurrentPass.ActivationModel.EndTime - run.Clock.Now : default;

    public override bool IsOver =>
        Definition.Key != null && CurrentPass.ActivationModel.EndTime != default && run.Clock.Now >= CurrentPass.ActivationModel.EndTime;

    public override bool IsCurrentlyActivated
    {
        get => ActivationState == EventState.Active;
        set => ActivationState = value ? EventState.Active : EventState.NotActive;
    }

    public override bool IsPremiumPurchased { get => Progress.isPremiumPurchased; set => Progress.isPremiumPurchased = value; }

    public override IReadOnlyList<SeasonPassTableItem> MedalsTable
    {
        get => Definition.MedalsTable;
        set => Definition.MedalsTable = [.. value];
    }

    public override bool IsTutorialDone
    {
        get => MiniSeasonPassPref.IsCoreTutorialShown;
        set => MiniSeasonPassPref.IsCoreTutorialShown = value;
    }

    public override int CollectedPoint
    {
        get => Progress.collectedPoints;
        set
        {
            Progress.collectedPoints = value;
            Save();
        }
    }

    TotalMiniSeasonPassPersistentDataModel Load()
    {
        var stored = Stored.JsonOrNew<TotalMiniSeasonPassPersistentDataModel>(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey);
        var definition = stored.active.DataModel;
        if (definition.Key == null) return stored;  // no pass is stored
        string? fault = definition.FindFault();
        if (fault == null) return stored;
        run.Note($"[MiniSeasonPass]: The stored pass can't be played: {fault}");
        // The progress comes back if the server sends this pass again. Another pass must not get it.
        stored.History[definition.Key] = new() { iD = definition.ID, progressData = stored.active.ProgressData };
        stored.RemoveCurrentPass();
        return stored;
    }

    public void LoadPersistentData() => PersistentDataModel = Load();

    public void Save()
    {
        string json = Stored.SetJsonWithNulls(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey, PersistentDataModel);
        run.Note($"[MiniSeasonPass]: Serialized JSON is '{json}'");
    }

    /// <summary>Called each time the map opens. Runs the current pass. The first time, the server is also asked for a new one.</summary>
    internal void EnterMap()
    {
        bool isFirstTime = !hasEnteredMap;
        if (isFirstTime) PrepareCurrentPass();
        hasEnteredMap = true;

        bool hasGiftsOfEndedPass = MiniSeasonPassPref.NotClaimedRewards.Count > 0;
        if (hasGiftsOfEndedPass) IsClaimPopupDue = true;
        if (isEnglishPlayerWithoutPass) return;  // new passes are only for players who play in Persian
        UpdateActivation();
        if (isFirstTime) run.Watch(AskServer(), "the mini pass");
    }

    /// <summary>Called when the map opens for the first time since the start of the game.</summary>
    void PrepareCurrentPass()
    {
        if (IsOver) EndPass();
        ReopenPassAfterWrongClock();

        // The mini pass is for players who play in Persian. If they change to English, they can still finish a pass that has begun.
        isEnglishPlayerWithoutPass = TranslationUtil.IsEnglish() && !Progress.wasActive;
    }

    /// <summary>If a wrong clock has ended a pass too early, that pass goes on now, in place of the current one.</summary>
    void ReopenPassAfterWrongClock()
    {
        Controller.SavePaidTicket();  // the player keeps a paid ticket, even if the current pass is replaced
        bool isReopened = Period.TryReopen();
        if (isReopened) SwitchToReopenedPass();
    }

    /// <summary>Replaces the current pass with the reopened one.</summary>
    void SwitchToReopenedPass()
    {
        var dataUntilNow = PersistentDataModel;
        PersistentDataModel = Load();  // the reopened pass, as it was saved when it ended
        TakeOverLatePayment(dataUntilNow.History);
    }

    /// <summary>
    /// Called when an ended pass has been reopened. If the player paid for its premium track after it had ended, the payment is only in the
    /// latest history.
    /// </summary>
    void TakeOverLatePayment(Dictionary<string, MiniSeasonPassHistoryDataModel> latestHistory)
    {
        var latestProgress = latestHistory.GetValueOrDefault(Definition.Key ?? "");
        bool isReopenedPass = latestProgress?.iD == Definition.ID;
        if (!isReopenedPass) return;
        PersistentDataModel.History[Definition.Key!] = latestProgress!;  // the reopened pass continues with this progress
        Save();
    }

    async Task AskServer()
    {
        await LoadPictures();  // the current pass needs them, even in the English game
        if (TranslationUtil.IsEnglish()) return;  // new passes are only for players who play in Persian

        var liveOps = DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!;
        var answer = await liveOps.CollectLiveOpsData(MiniSeasonPassDataModel.EventName);
        if (answer.ActiveEntry is not { } entry) return;
        var definition = answer.Payload<MiniSeasonPassDataModel>(MiniSeasonPassDataModel.EventName) ?? new();
        definition.ID = entry.ID;
        ApplyServerPass(answer.ActivationModel, definition);
    }

    async Task LoadPictures()
    {
        var assetService = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        var assets = await assetService.TryToLoadAsset<MiniSeasonPassAssetModel>(PicturePack);
        if (assets == null) return;
        AssetModel = assets;
        CurrentPass.isAssetReceived = assets.freeCardSprite != "";  // the pass can't run without a picture for its free cards
        UpdateActivation();
    }

    /// <summary>Stores the pass that the server has sent, and lets it run.</summary>
    public void ApplyServerPass(LiveOpsActivationModel times, MiniSeasonPassDataModel serverPass)
    {
        string? fault = serverPass.FindFault();
        if (fault != null)
        {
            run.Note($"[MiniSeasonPass]: The server's pass is not taken: {fault}");
            return;
        }

        if (IsOver) EndPass();  // this also empties Definition
        bool isCurrentPass = serverPass.Key == Definition.Key && serverPass.ID == Definition.ID;
        if (isCurrentPass) UpdateCurrentPass(times, serverPass);
        else BeginNewPass(times, serverPass);
    }

    /// <summary>Called when the server sends the current pass again. Its times, gifts and prices may have changed.</summary>
    void UpdateCurrentPass(LiveOpsActivationModel times, MiniSeasonPassDataModel definition)
    {
        if (IsClockRight(times)) StorePass(times, definition);
        else StoreDefinition(definition);  // while the clock is wrong, new times could end the pass at once
    }

    /// <summary>Replaces the current pass by a new one. While the clock is wrong, no new pass begins.</summary>
    void BeginNewPass(LiveOpsActivationModel times, MiniSeasonPassDataModel definition)
    {
        // If the clock was ahead, the current pass may have begun too early. It is closed until its time comes.
        if (Stored.IsInFuture(PassStart)) CloseCurrentPass();
        if (IsClockRight(times)) StorePass(times, definition);  // if the old pass still runs, its progress goes on in the new one
    }

    /// <summary>The server only sends a pass that is running now. If it isn't running by the player's clock, the clock is wrong.</summary>
    bool IsClockRight(LiveOpsActivationModel times)
    {
        var now = run.Clock.Now;
        return times.StartTime <= now && now < times.EndTime;
    }

    void StorePass(LiveOpsActivationModel times, MiniSeasonPassDataModel definition)
    {
        CurrentPass.ActivationModel = times;
        Period.Begin(times.StartTime, times.EndTime);
        StoreDefinition(definition);
    }

    /// <summary>Stores the steps, gifts and prices of the pass, and uses them from now on.</summary>
    void StoreDefinition(MiniSeasonPassDataModel definition)
    {
        CurrentPass.DataModel = definition;
        Save();
        UpdateActivation();
        var heartBonus = MainContainer.MaxHeartLogic.Find(FeaturesType.MiniSeasonPass);
        if (heartBonus != null) heartBonus.AddedMaxHeart = definition.GetAddedHeart();
    }

    /// <summary>Decides whether the pass runs. Called when the current pass, its pictures or the player's level may have changed.</summary>
    public void UpdateActivation()
    {
        canRun = CheckIfItCanRun();
        bool isStarting = canRun && !IsCurrentlyActivated && !IsOver;
        if (isStarting)
        {
            RestoreProgress();
            Progress.wasActive = true;
            if (Progress.HasMoreHearts) Controller.ActivateHeartBonus();  // the restored progress may have the bonus
            Save();
        }
        Tick();  // sets IsCurrentlyActivated
        TryToUseTicketForRunningPass();
    }

    bool CheckIfItCanRun()
    {
        if (Definition.Key == null) return false;
        if (CurrentPass.ActivationModel.LiveOpsStatus != LiveOpsStatus.Active) return false;
        if (!CurrentPass.isAssetReceived) return false;
        if (MainContainer.MetaInventory.LastLevel < Definition.MinLevel) return false;
        return TryToMountPictures();
    }

    /// <summary>
    /// Makes the pass's pictures available if they are on this computer. The stored value "isAssetReceived" doesn't prove that, because a
    /// cloud save can bring it from another computer.
    /// </summary>
    bool TryToMountPictures() => run.Get<Catalogue>().TryToMount(PicturePack.label!) || run.Get<Pictures>().Has(AssetModel.freeCardSprite);

    /// <summary>
    /// If the player has a paid ticket that no pass has used yet, it opens the premium track of the running pass. A ticket can be left over
    /// if it was paid when its own pass was over.
    /// </summary>
    internal void TryToUseTicketForRunningPass()
    {
        if (IsCurrentlyActivated && !IsOver) Controller.OpenTrackIfTicketIsPaid();
    }

    /// <summary>
    /// If the player has played this same pass before, its progress comes back. A new pass with the same key begins empty.
    /// </summary>
    void RestoreProgress()
    {
        bool hasHistory = PersistentDataModel.History.Remove(Definition.Key!, out var ended);
        if (!hasHistory) return;
        bool isSamePass = ended?.iD == Definition.ID;
        CurrentPass.ProgressData = isSamePass ? ended!.progressData : new();
    }

    /// <summary>
    /// Called in every frame while the map is open: ends the pass when its time is up. The start time isn't checked, so setting the clock
    /// back doesn't take a running pass away.
    /// </summary>
    internal void Tick()
    {
        if (isEnglishPlayerWithoutPass) return;
        if (IsOver) EndPass();
        IsCurrentlyActivated = canRun;
    }

    /// <summary>
    /// Ends the pass. The player gets all gifts that they have reached and not taken. If the pass has never run for them, they get nothing.
    /// </summary>
    void EndPass()
    {
        bool hasRunForPlayer = Progress.wasActive || Progress.isIntroShown;
        if (hasRunForPlayer)
        {
            AddLeftovers(Progress.ClaimReachedGifts(Definition));
            Controller.MarkTicketAsUsed();  // a ticket opens the premium track of only one pass
            var ended = new MiniSeasonPassHistoryDataModel { iD = Definition.ID, progressData = Progress, definition = Definition };
            PersistentDataModel.History.TryAdd(Definition.Key!, ended);
        }
        CloseCurrentPass();
    }

    /// <summary>Removes the current pass. The period keeps a copy, in case the pass has only ended because the clock is wrong.</summary>
    void CloseCurrentPass()
    {
        Save();  // Period.End() copies the saved values
        Controller.SavePaidTicket();
        Period.End();
        PersistentDataModel.RemoveCurrentPass();
        canRun = false;
        IsCurrentlyActivated = false;
        PointClaimedFromLevel = 0;
        Save();
    }

    /// <summary>Adds gifts that the player gets in the dialog at the end of the pass.</summary>
    internal void AddLeftovers(IEnumerable<RewardItem> gifts)
    {
        MiniSeasonPassPref.NotClaimedRewards = MiniSeasonPassPref.GetPackedReward([.. MiniSeasonPassPref.NotClaimedRewards, .. gifts]);
        IsClaimPopupDue = true;
    }
}
