using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Tournaments.RocketTournamentPreRequirmentPref;

namespace Wemble.Tournaments;

/// <summary>
/// Controls the Rocket Race: starts it, counts the items of won levels, and notices its end. Items first fill the player's ticket. With a
/// full ticket they can join a race, where further items are their score.
/// </summary>
public sealed class RocketTournamentLogic(Run run)
{
    static readonly TimeSpan automaticOpeningInterval = TimeSpan.FromHours(24);

    /// <summary>
    /// How long after the end the player is asked to claim the prize. The ranks are final after half that time, but the server's clock may
    /// be a few minutes slow, and it refuses claims that come too early.
    /// </summary>
    static readonly TimeSpan claimDelay = 2 * ContestTimes.LateScorePeriod;

    readonly ContestEnd raceEnd = new(run, () => FinishTime);
    RocketTournamentConfig? config;

    public static RocketTournamentLogic Current => Run.Current.Get<RocketTournamentLogic>();

    /// <summary>
    /// The configuration of the current race, or else of the next one: from the server, or the one that is built into the game. Loaded
    /// again each time the map opens.
    /// </summary>
    public RocketTournamentConfig Config => config ??= ReadRunningConfig() ?? ReadServerConfig() ?? BuiltInConfig;

    public League League => new(Config, Category, MaxSize);
    public int TicketSize => Config.CollectInfo.PreRequirmentCount;
    public Picture ScorePicture => run.Get<SpriteContainer>().GetSpriteByType(Config.Item);
    public DateTimeOffset? ExpectedEnd => raceEnd.ExpectedEnd;
    public bool IsTimeUp => IsPast(ExpectedEnd);

    /// <summary>
    /// Whether the player has won a level in which items counted for the ticket or the race. The map sets it to false when it opens.
    /// </summary>
    internal bool HasWonLevelThatCounts { get; set; }

    RaceUpload Upload => run.Get<RaceUpload>();
    RocketTournamentConfig BuiltInConfig => run.Get<Assets>().Load<RocketTournamentConfig>(
        $"data/RocketTournament/{TranslationUtil.GetLanguageForCodeUsage()}/RocketTournament")!;

    static RocketTournamentConfig? ReadRunningConfig()
    {
        if (!IsActive) return null;
        var savedConfig = RunningConfig;
        return savedConfig?.IsComplete == true ? savedConfig : null;
    }

    static RocketTournamentConfig? ReadServerConfig()
    {
        string? json = ABTestRepository.RocketTournamentConfig.Json;
        if (string.IsNullOrWhiteSpace(json)) return null;
        var serverConfig = RemoteEntry.Parse<RocketTournamentConfig>(json);
        if (serverConfig?.IsComplete != true)
        {
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: AbTest Json Failed To Parse");
            return null;
        }
        RocketTournamentLiveOpsAdapter.FillActivationData(serverConfig);
        return serverConfig;
    }

    /// <summary>The name of the item that players collect. If the race has several kinds, the word for items in general.</summary>
    public string GetItemTypeString()
    {
        var onlyItem = Config.CollectInfo.ItemMustCollect is [var item] ? item : ItemType.None;
        return onlyItem switch
        {
            ItemType.RocketAndBomb => LocalizationTerms.Core.Feature.RocketTournament.RocketAndBomb,
            ItemType.Bomb => LocalizationTerms.Core.Feature.RocketTournament.Bomb,
            ItemType.Rocket => LocalizationTerms.Core.Feature.RocketTournament.Rocket,
            ItemType.DiscoBall => LocalizationTerms.Core.Feature.RocketTournament.Pinwheel,  // players know it as the pinwheel
            ItemType.SolidColorYellow => LocalizationTerms.Core.Feature.RocketTournament.Yellow,
            ItemType.SolidColorRed => LocalizationTerms.Core.Feature.RocketTournament.Red,
            ItemType.SolidColorBlue => LocalizationTerms.Core.Feature.RocketTournament.Blue,
            ItemType.SolidColorGreen => LocalizationTerms.Core.Feature.RocketTournament.Green,
            ItemType.SolidColorPurple => LocalizationTerms.Core.Feature.RocketTournament.Purple,
            ItemType.SolidColorOrange => LocalizationTerms.Core.Feature.RocketTournament.Orange,
            _ => LocalizationTerms.Core.Feature.RocketTournament.Item,
        };
    }

    /// <summary>Explains how to collect rockets, bombs and pinwheels. Null for other items, which don't need an explanation.</summary>
    public string? HowToCollect
    {
        get
        {
            bool isSpecial = Config.CollectInfo.ItemMustCollect is [ItemType.Rocket or ItemType.Bomb or ItemType.DiscoBall];
            return isSpecial ? ContestParts.Format(LocalizationTerms.Contest.Race.Specials, GetItemTypeString()) : null;
        }
    }

    /// <summary>
    /// Called when the map opens. Starts a race if one is due, and ends a race whose time is up. Despite its name, it doesn't show the
    /// leaderboard: <see cref="CheckAndRequestPopups"/> does.
    /// </summary>
    public void CheckAndShowLeaderboard()
    {
        if (IsActive && !IsUserJoined && IsTimeUp) ResetTournamentState();  // players who have joined must claim their prize first
        config = null;  // the property Config then loads it again
        bool isDue = !IsActive && IsDue(Config);

        // Ask the server when the race begins and ends. The answer arrives later, and is used when the map opens the next time.
        run.Get<RocketTournamentLiveOpsAdapter>().CollectLiveOpsDataOnce();

        if (isDue) run.Watch(ConnectAndBegin(), "beginning a race");
        SwitchToClaimIfOver();
    }

    /// <summary>Whether the race is running and the player can take part: past the required level, and its prize not claimed yet.</summary>
    bool IsDue(RocketTournamentConfig race)
    {
        var info = race.GeneratorInfo;
        double now = (run.Clock.Utc - DateTimeOffset.UnixEpoch).TotalSeconds;
        bool isOpen = info.StartTime < now && now < info.EndTimeLocal;
        bool isClaimed = info.EndTimeLocal == ClaimedEnd;
        return isOpen && !isClaimed && MainContainer.MetaInventory.LastLevel > info.StartLevel;
    }

    async Task ConnectAndBegin()
    {
        if (!await RaceServer.Connect())
        {
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: Failed To Create Session");
            return;
        }
        bool isStillDue = !IsActive && IsDue(Config);
        if (isStillDue) ForceActiveTournament();
    }

    /// <summary>Starts the race of the current configuration, without checking whether it is due.</summary>
    public void ForceActiveTournament()
    {
        var race = Config;
        RunningConfig = race;
        IsActive = true;
        StartTime = ContestTimes.FromUnixSeconds(race.GeneratorInfo.StartTime);
        FinishTime = ContestTimes.FromUnixSeconds(race.GeneratorInfo.EndTimeLocal);
    }

    /// <summary>
    /// Marks the race as over when its time is up, so that the player can claim the prize. Call this before showing the remaining time.
    /// </summary>
    public void SwitchToClaimIfOver()
    {
        if (IsUserJoined && !MustClaim && IsClaimDueByThisClock) MustClaim = true;
    }

    bool IsClaimDueByThisClock => IsPast(ExpectedEnd + claimDelay);

    /// <summary>A missing end time counts as past.</summary>
    bool IsPast(DateTimeOffset? moment) => moment == null || run.Clock.Utc > moment;

    /// <summary>Asks the server whether the race is over, and lets the player claim the prize if it is.</summary>
    /// <returns>False if the race is still running, or the server didn't answer.</returns>
    internal async Task<bool> AskWhetherRanksAreFinal()
    {
        bool hasRaceBegun = run.Clock.Utc >= ContestTimes.FromUnixSeconds(Config.GeneratorInfo.StartTime);
        if (!hasRaceBegun) return false;

        // If the server has lost the player's group, for example after a restore from a backup, this computer's clock decides.
        bool? areFinal = await RaceServer.AskWhetherRanksAreFinal(group: Name!, answerIfServerLostGroup: IsClaimDueByThisClock);
        if (areFinal == null) return false;
        if (!IsUserJoined) return false;  // the player left the race while we waited

        // If the race is over by this computer's clock only, the clock is fast. Show a later end, so that the player can go on.
        if (areFinal == false && IsClaimDueByThisClock) raceEnd.ExtendIfOver();
        if (MustClaim != areFinal) MustClaim = areFinal.Value;  // only saved if it changes
        return areFinal.Value;
    }

    /// <summary>Whether items from the next level count for the ticket or the race.</summary>
    public bool CanCollectItem()
    {
        if (!IsActive) return false;
        if (IsUserJoined) return !MustClaim && !IsTimeUp;
        return !IsJoinToTournamentActive;  // when the player has seen the full ticket, they must join before items count again
    }

    /// <summary>Whether the ticket is full, and the player hasn't seen that yet.</summary>
    internal bool HasUnseenFullTicket => IsActive && !IsUserJoined && !IsJoinToTournamentActive && ItemCollected >= TicketSize;

    /// <summary>
    /// Adds the items of a won level: to the ticket before the player joins a race, and to the race score afterwards. They are saved
    /// together with the win. The map sends them to the server later.
    /// </summary>
    public void Collect(int items)
    {
        if (!IsActive) return;
        if (IsPreRequirmentPassed) Upload.Add(items);
        else ItemCollected += items;
    }

    /// <summary>Sends the pending score to the server, and reads the player's rank. Does nothing once the final rank is known.</summary>
    public async Task UpdateCurrentUserRank()
    {
        if (!IsUserJoined) return;
        bool isRaceOver = MustClaim;  // the player must claim the prize when the race is over
        bool knowsFinalRank = isRaceOver && IsUpdatedDataAfterFinishTime && Upload.PendingPoints == 0;
        if (knowsFinalRank) return;

        // First ask whether the ranks are final, then read the player's rank. The other way round, the rank could still change in between.
        bool areRanksFinal = await AskWhetherRanksAreFinal();
        if (!IsUserJoined) return;
        bool hasArrived = await Upload.Send(readsRank: true);
        if (hasArrived && areRanksFinal && IsUserJoined) IsUpdatedDataAfterFinishTime = true;
    }

    /// <summary>Chooses a group with a free place. Nothing calls it, because the server chooses the group.</summary>
    public static Nakama.IApiTournament? FindBestTournamentToJoin(IEnumerable<Nakama.IApiTournament> groups) =>
        groups.FirstOrDefault(group => group.Size < group.MaxSize && group.CanEnter);

    /// <summary>
    /// Called when the map opens. Shows the ranking every time while the player has a prize to claim, otherwise once a day.
    /// </summary>
    public void CheckAndRequestPopups()
    {
        if (!IsActive || !IsUserJoined) return;
        if (MustClaim) MetaPopupWrapper.RequestToShowPopup(PopupName.RocketTournamentLeaderboard);
        else MetaPopupWrapper.RequestToShowPopup(PopupName.RocketTournamentLeaderboard, automaticOpeningInterval, LastAutomaticOpeningKey);
    }

    /// <summary>Deletes the saved data of the race and the ticket. The next race can start afterwards.</summary>
    public void ResetTournamentState()
    {
        NotificationController.NotifIdRocketTournamentEnd.Cancel();
        Upload.EndContest();
        CleatAfterFinished();  // deletes the saved data of the ticket (the name means "clear")
        ClearAllPrefs();
        raceEnd.Reset();
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.RocketTournamentLeaderboard}");
        config = null;
    }
}
