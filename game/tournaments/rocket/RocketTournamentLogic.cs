using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Tournaments.RocketTournamentPreRequirmentPref;

namespace Wemble.Tournaments;

/// <summary>The Rocket Race: when it runs, what a won level adds, and its end. It belongs to the run, so replies outlive the scene that asked.</summary>
public sealed class RocketTournamentLogic(Run run)
{
    static readonly TimeSpan greetsEvery = TimeSpan.FromHours(24);

    /// <summary>The server's clock may be some minutes behind: who asks for their prize then need not come back.</summary>
    static readonly TimeSpan decidedAfter = 2 * ContestTimes.LastScores;

    readonly ContestEnd end = new(run, () => FinishTime);
    RocketTournamentConfig? config;

    public static RocketTournamentLogic Current => Run.Current.Get<RocketTournamentLogic>();

    /// <summary>Read once in each scene.</summary>
    public RocketTournamentConfig Config => config ??= (IsActive && Running is { IsWhole: true } begun ? begun : null) ?? FromServer() ?? Own;

    public League League => new(Config, Category, MaxSize);
    public int Ticket => Config.CollectInfo.PreRequirmentCount;
    public Picture Counted => run.Get<SpriteContainer>().GetSpriteByType(Config.Item);
    public bool IsTimeUp => !(run.Clock.Utc <= End);

    public DateTimeOffset? End => end.Moment;

    /// <summary>What the level that was just won has added; null: it did not count. The map takes it.</summary>
    internal int? LastHaul { get; set; }

    RaceUpload Upload => run.Get<RaceUpload>();
    RocketTournamentConfig Own => run.Get<Assets>().Load<RocketTournamentConfig>($"data/RocketTournament/{TranslationUtil.GetLanguageForCodeUsage()}/RocketTournament")!;

    static RocketTournamentConfig? FromServer()
    {
        if (string.IsNullOrWhiteSpace(ABTestRepository.RocketTournamentConfig.Json)) return null;
        if (ABTestRepository.RocketTournamentConfig.Read<RocketTournamentConfig>() is not { IsWhole: true } race)
        {
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: AbTest Json Failed To Parse");
            return null;
        }
        RocketTournamentLiveOpsAdapter.FillActivationData(race);
        return race;
    }

    public string GetItemTypeString() => (Config.CollectInfo.ItemMustCollect is [var only] ? only : ItemType.None) switch
    {
        ItemType.RocketAndBomb => LocalizationTerms.Core.Feature.RocketTournament.RocketAndBomb,
        ItemType.Bomb => LocalizationTerms.Core.Feature.RocketTournament.Bomb,
        ItemType.Rocket => LocalizationTerms.Core.Feature.RocketTournament.Rocket,
        ItemType.DiscoBall => LocalizationTerms.Core.Feature.RocketTournament.Pinwheel,
        ItemType.SolidColorYellow => LocalizationTerms.Core.Feature.RocketTournament.Yellow,
        ItemType.SolidColorRed => LocalizationTerms.Core.Feature.RocketTournament.Red,
        ItemType.SolidColorBlue => LocalizationTerms.Core.Feature.RocketTournament.Blue,
        ItemType.SolidColorGreen => LocalizationTerms.Core.Feature.RocketTournament.Green,
        ItemType.SolidColorPurple => LocalizationTerms.Core.Feature.RocketTournament.Purple,
        ItemType.SolidColorOrange => LocalizationTerms.Core.Feature.RocketTournament.Orange,
        _ => LocalizationTerms.Core.Feature.RocketTournament.Item,
    };

    /// <summary>Rockets and their like are not cleared as tiles are, so it has to be said. Null: what is collected explains itself.</summary>
    public string? HowToCollect => Config.CollectInfo.ItemMustCollect is [ItemType.Rocket or ItemType.Bomb or ItemType.DiscoBall]
        ? ContestParts.Fill(LocalizationTerms.Contest.Race.Specials, GetItemTypeString()) : null;

    /// <summary>Each time the map is entered.</summary>
    public void CheckAndShowLeaderboard()
    {
        if (IsActive && !IsUserJoined && IsTimeUp) ResetTournamentState();
        config = null;
        bool isDue = !IsActive && IsDue(Config);
        run.Get<RocketTournamentLiveOpsAdapter>().CollectLiveOpsDataOnce();
        if (isDue) run.Watch(BeginWithSession(), "beginning a race");
        NoticeEnd();
    }

    bool IsDue(RocketTournamentConfig race)
    {
        double now = (run.Clock.Utc - DateTimeOffset.UnixEpoch).TotalSeconds;
        return MainContainer.MetaInventory.LastLevel > race.GeneratorInfo.StartLevel && race.GeneratorInfo.StartTime < now && now < race.GeneratorInfo.EndTimeLocal
            && race.GeneratorInfo.EndTimeLocal != ClaimedEnd;
    }

    async Task BeginWithSession()
    {
        if (!await RaceServer.Connect()) GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: Failed To Create Session");
        else if (!IsActive && IsDue(Config)) ForceActiveTournament();
    }

    public void ForceActiveTournament()
    {
        Running = Config;
        (IsActive, StartTime, FinishTime) = (true, ContestTimes.Moment(Config.GeneratorInfo.StartTime), ContestTimes.Moment(Config.GeneratorInfo.EndTimeLocal));
    }

    /// <summary>Whoever shows the time calls it; the end is written once.</summary>
    public void NoticeEnd()
    {
        if (IsUserJoined && !MustClaim && IsDecidedByThisClock) MustClaim = true;
    }

    bool IsDecidedByThisClock => !(run.Clock.Utc <= End + decidedAfter);

    /// <summary>A race ends for all its players at once, by the server's clock: this one may be wrong, or set.</summary>
    /// <returns>False: it goes on, or the server did not say.</returns>
    internal async Task<bool> AskWhetherItIsDecided()
    {
        // Before its beginning the server takes no scores either. That is how it looks from a clock that was set back.
        if (run.Clock.Utc < ContestTimes.Moment(Config.GeneratorInfo.StartTime) || await RaceServer.IsDecided(Name!, IsDecidedByThisClock) is not { } isDecided || !IsUserJoined) return false;
        if (!isDecided && IsDecidedByThisClock) end.GoesOn();
        if (MustClaim != isDecided) MustClaim = isDecided;
        return isDecided;
    }

    /// <summary>Nothing counts from when the player has seen the ticket full until they join.</summary>
    public bool CanCollectItem() => IsActive && (IsUserJoined ? !MustClaim && !IsTimeUp : !IsJoinToTournamentActive);

    internal bool IsTicketFullUnseen => IsActive && !IsUserJoined && !IsJoinToTournamentActive && ItemCollected >= Ticket;

    /// <summary>Saved with the win itself; sent from the map.</summary>
    public void Collect(int items)
    {
        if (!IsActive) return;
        if (IsPreRequirmentPassed) Upload.Add(items);
        else ItemCollected += items;
    }

    /// <summary>Sends what is pending, and learns the rank. The last rank is asked for once.</summary>
    public async Task UpdateCurrentUserRank()
    {
        if (!IsUserJoined || (MustClaim && IsUpdatedDataAfterFinishTime && Upload.Pending == 0)) return;
        bool isDecided = await AskWhetherItIsDecided();
        if (IsUserJoined && await Upload.Send(asksAnyway: true) && isDecided && IsUserJoined) IsUpdatedDataAfterFinishTime = true;
    }

    /// <summary>For a server that lists its groups instead of choosing one.</summary>
    public static Nakama.IApiTournament? FindBestTournamentToJoin(IEnumerable<Nakama.IApiTournament> groups) => groups.FirstOrDefault(group => group.Size < group.MaxSize && group.CanEnter);

    /// <summary>A claim that is due greets at every entry, the running table once a day.</summary>
    public void CheckAndRequestPopups()
    {
        if (!IsActive || !IsUserJoined) return;
        if (MustClaim) MetaPopupWrapper.RequestToShowPopup(PopupName.RocketTournamentLeaderboard);
        else MetaPopupWrapper.RequestToShowPopup(PopupName.RocketTournamentLeaderboard, greetsEvery, GreetedKey);
    }

    public void ResetTournamentState()
    {
        NotificationController.NotifIdRocketTournamentEnd.Cancel();
        Upload.Forget();
        CleatAfterFinished();
        ClearAllPrefs();
        end.Forget();
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.RocketTournamentLeaderboard}");
        config = null;
    }
}
