using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// The short pass beside the season's. It always runs from what is stored; the server only replaces that.
/// Its gifts and its premium track: <see cref="MiniSeasonPassController"/>.
/// </summary>
public sealed class MiniSeasonPassContainer(Run run) : Pass("mini-medal")
{
    bool isStarted, isOff, isValid;

    public MiniSeasonPassAssetModel AssetModel { get; private set; } = new();
    public TotalMiniSeasonPassPersistentDataModel PersistentDataModel { get => field ??= Load(); private set; }
    public MiniSeasonPassController Controller => field ??= new(this);

    /// <summary>It keeps its value during a level: an end is noticed on the map.</summary>
    public EventState ActivationState { get; private set; }

    /// <summary>A pass has ended, or left gifts: the map is to say so.</summary>
    internal bool IsClaimDue { get; set; }

    StoredPeriod Period => field ??= new("MiniSeasonPass", run.Get<Prefs>(), () => [TotalMiniSeasonPassPersistentDataModel.PersistentDataKey]);
    MiniSeasonPassActivePersistentDataModel Active => PersistentDataModel.active;
    public MiniSeasonPassDataModel Definition => Active.DataModel;
    public MiniSeasonPassProgressData Progress => Active.ProgressData;
    DateTimeOffset Began => Active.ActivationModel.StartTime;

    public TimeSpan RemainingTimeToNextState => IsCurrentlyActivated ? Active.ActivationModel.EndTime - run.Clock.Now : default;
    public override bool IsOver => Definition.Key != null && Active.ActivationModel.EndTime != default && run.Clock.Now >= Active.ActivationModel.EndTime;

    public override bool IsCurrentlyActivated { get => ActivationState == EventState.Active; set => ActivationState = value ? EventState.Active : EventState.NotActive; }
    public override bool IsPremiumPurchased { get => Progress.isPremiumPurchased; set => Progress.isPremiumPurchased = value; }
    public override IReadOnlyList<SeasonPassTableItem> MedalsTable { get => Definition.MedalsTable; set => Definition.MedalsTable = [.. value]; }
    public override bool IsTutorialDone { get => MiniSeasonPassPref.IsCoreTutorialShown; set => MiniSeasonPassPref.IsCoreTutorialShown = value; }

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
        if (stored.active.DataModel.Key == null || stored.active.DataModel.Fault() is not { } fault) return stored;
        run.Note($"[MiniSeasonPass]: The stored pass can't be played: {fault}");
        stored.active.DataModel = new();
        return stored;
    }

    public void LoadPersistentData() => PersistentDataModel = Load();

    public void Save() => run.Note($"[MiniSeasonPass]: Serialized JSON is '{Stored.SetJsonWithNulls(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey, PersistentDataModel)}'");

    /// <summary>The server is asked once in a run. In English no pass begins; one that has begun runs to its end.</summary>
    internal void EnterMap()
    {
        bool isFirst = !isStarted;
        if (isFirst)
        {
            GoBackToLastPass();
            (isStarted, isOff) = (true, TranslationUtil.IsEnglish() && !Progress.wasActive && MiniSeasonPassPref.NotClaimedRewards.Count == 0);
        }
        if (isOff) return;
        Decide();
        IsClaimDue |= MiniSeasonPassPref.NotClaimedRewards.Count > 0;
        if (isFirst) run.Watch(Collect(), "the mini pass");
    }

    /// <summary>The clock was wrong for a while.</summary>
    void GoBackToLastPass()
    {
        if (IsOver) Archive();
        else Controller.NoteTicket(Began);
        if (Period.TryReopen()) LoadPersistentData();
    }

    static LoadConfig Pack => LocalizationUtil.LoadConfigsBasedOnGameID<LoadConfig>("LiveOps/MiniSeasonPass/")[0];

    /// <summary>The stored word for it may have come from another installation, with the cloud save.</summary>
    bool HasPictures => run.Get<Catalogue>().TryToMount(Pack.label!) || run.Get<Pictures>().Has(AssetModel.freeCardSprite);

    async Task Collect()
    {
        if (await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.TryToLoadAsset<MiniSeasonPassAssetModel>(Pack) is { } assets) TakeAssets(assets);
        if (TranslationUtil.IsEnglish()) return;
        var answer = await DependencyInjector.Instance.GetDependency<ILiveOpsController>()!.CollectLiveOpsData(MiniSeasonPassDataModel.EventName);
        if (answer.Active is not { } entry) return;
        var definition = answer.Payload<MiniSeasonPassDataModel>(MiniSeasonPassDataModel.EventName) ?? new();
        definition.ID = entry.ID;
        Take(answer.Times, definition);
    }

    void TakeAssets(MiniSeasonPassAssetModel assets)
    {
        AssetModel = assets;
        Active.isAssetReceived = assets.freeCardSprite != "";
        Decide();
    }

    /// <summary>Another event in the middle of a running pass keeps its progress.</summary>
    public void Take(LiveOpsActivationModel times, MiniSeasonPassDataModel definition)
    {
        if (definition.Fault() is { } fault)
        {
            run.Note($"[MiniSeasonPass]: The server's pass is not taken: {fault}");
            return;
        }
        if (IsOver) Archive();
        else if (Stored.IsInFuture(Began)) BeginAnew();
        if (times.StartTime <= run.Clock.Now && run.Clock.Now < times.EndTime)
        {
            Active.ActivationModel = times;
            Period.Begin(times.StartTime, times.EndTime);
        }
        Active.DataModel = definition;
        Save();
        Decide();
        MainContainer.MaxHeartLogic.Find(FeaturesType.MiniSeasonPass)?.AddedMaxHeart = definition.GetAddedHeart();
    }

    /// <summary>From the stored pass and the player's level.</summary>
    public void Decide()
    {
        isValid = Active is { ActivationModel.LiveOpsStatus: LiveOpsStatus.Active, DataModel.Key: not null, isAssetReceived: true }
            && MainContainer.MetaInventory.LastLevel >= Definition.MinLevel && HasPictures;
        if (isValid && !IsCurrentlyActivated && !IsOver)
        {
            SyncWithHistory();
            Progress.wasActive = true;
            Save();
        }
        Tick();
        TakeTicket();
    }

    /// <summary>Also one that was paid for when its own pass couldn't use it any more.</summary>
    internal void TakeTicket()
    {
        if (IsCurrentlyActivated && !IsOver) Controller.TakeTicket(Began);
    }

    /// <summary>The same run comes back with its progress; a new one begins empty.</summary>
    void SyncWithHistory()
    {
        if (PersistentDataModel.History.Remove(Definition.Key!, out var ended)) Active.ProgressData = ended?.iD == Definition.ID ? ended.progressData : new();
    }

    /// <summary>A clock that is set back does not take a running pass away.</summary>
    internal void Tick()
    {
        if (isOff) return;
        if (IsOver) Archive();
        IsCurrentlyActivated = isValid;
    }

    void Archive()
    {
        if (Progress.wasActive || Progress.isIntroShown)
        {
            Keep(Progress.ClaimLeftovers(Definition));
            Controller.UseTicket(Began);
            PersistentDataModel.History.TryAdd(Definition.Key!, new() { iD = Definition.ID, progressData = Progress, definition = Definition });
        }
        BeginAnew();
    }

    /// <summary>As it stands, the pass is kept aside for a clock that was only wrong.</summary>
    void BeginAnew()
    {
        Save();
        Controller.NoteTicket(Began);
        Period.End();
        PersistentDataModel.active = new() { isAssetReceived = Active.isAssetReceived };
        (isValid, IsCurrentlyActivated, PointClaimedFromLevel) = (false, false, 0);
        Save();
    }

    /// <summary>Adds to the gifts that the claim dialog will give.</summary>
    internal void Keep(IEnumerable<RewardItem> leftovers)
    {
        MiniSeasonPassPref.NotClaimedRewards = MiniSeasonPassPref.GetPackedReward([.. MiniSeasonPassPref.NotClaimedRewards, .. leftovers]);
        IsClaimDue = true;
    }
}
