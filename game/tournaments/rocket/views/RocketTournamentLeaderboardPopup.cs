using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The table of the player's group. Once the race is over it claims by itself, after a look at the last ranks.</summary>
sealed class RocketTournamentLeaderboardPopup : ContestTablePopup
{
    public const string Path = "popups/rocket-leaderboard";
    const double LastLookSeconds = 1, SecondsBetweenQuestions = 20;

    readonly League league = RocketTournamentLogic.Current.League;
    readonly Picture counted = RocketTournamentLogic.Current.Counted;
    bool hasTriedToClaim;

    protected override int Count => Score;
    protected override int CountSeen { get => LastScore; set => LastScore = value; }

    protected override Component Build() => Home(LocalizationTerms.Contest.Race.Title, league.Race.Gifts(), counted, new RaceWindow().Part,
        Button(Row(12, Icon(league.SmallEmblem, 92), Text(ContestParts.Fill(LocalizationTerms.Contest.Race.LeagueName, league.Title)).Sized(44).OneLine()),
            ShowLeagueInfo, ButtonLook.Gold).Named("league"), () => RulesOf(league, counted));

    internal static IEnumerable<Rule> RulesOf(League league, Picture counted) =>
    [
        new(RocketTournamentLogic.Current.HowToCollect ?? ContestParts.Fill(LocalizationTerms.Contest.Race.Rule1, RocketTournamentLogic.Current.GetItemTypeString()), counted.Name, counted.Name, counted.Name),
        new(LocalizationTerms.Contest.Race.Rule2, "gift-green-1", "gift-blue-1", "gift-purple-1"),
        new(LocalizationTerms.Contest.Race.Rule3, "prize-chest-1", "prize-chest-2", "prize-chest-3"),
        new(LocalizationTerms.Contest.Race.Rule4, "zone-up", league.SmallEmblem, "zone-down"),
    ];

    void ShowLeagueInfo() => MainContainer.PopupManager.ShowDialog<TournamentPlayerLeagueInfo>(TournamentPlayerLeagueInfo.Path);

    protected override void Started()
    {
        Begin(CheckLeaderboardState());
        Begin(AskForTheLastRanks());
        base.Started();
    }

    protected override async Task Load()
    {
        if (!IsUserJoined)
        {
            CloseNow();
            return;
        }
        Table.Pin(LineOf(new(Username ?? "", TournamentPref.Username ?? "", TournamentPref.Avatar, Rank, Score)));
        var upload = Run.Get<RaceUpload>();
        if (upload.Pending > 0) await upload.Send();
        if (IsGone || !IsUserJoined) return;
        var (records, failure) = await RaceJoin.ListWithOwnRecord(Name!);
        if (IsGone || !IsUserJoined) return;
        if (records != null) Show(records);
        else Failed(failure);
    }

    void Show(List<RaceRecord> records)
    {
        RecordCount = records.Count;
        if (records.Find(record => record.IsOwn) is { } own) Rank = own.Rank;
        Show([.. records.Select((record, i) => league.Mark(LineOf(record), i + 1, records.Count))]);
    }

    void Failed(string? failure)
    {
        FailToLoad(LocalizationTerms.General.Error.LoadingData);
        if (failure == RaceServer.Ended || (failure == RaceServer.NotFound && RocketTournamentLogic.Current.IsTimeUp)) MustClaim = true;
        else if (failure == RaceServer.NotFound)
        {
            var gifts = league.Race.Gifts().TakeReached(Score + Run.Get<RaceUpload>().Pending);
            RocketTournamentLogic.Current.ResetTournamentState();
            Present.ShowAll(gifts);
            CloseNow();
        }
    }

    TableLine LineOf(RaceRecord record) => ContestParts.Line(record.Rank, record.Name, record.Avatar, record.Score, record.IsOwn) with
    {
        ScorePicture = counted,
        Prize = league.PrizeOf(record.Rank) is { RewardItems.Count: > 0 } prize ? new(ContestParts.PrizePicture(prize.SpriteIndex), prize.RewardItems) : null,
    };

    IEnumerator<Wait> CheckLeaderboardState()
    {
        yield return Wait.Until(() => MustClaim);
        yield return Wait.Seconds(LastLookSeconds);
        yield return Wait.Until(() => MainContainer.PopupManager.Top == this);
        if (!hasTriedToClaim && !IsClosing) TryToClaim();
    }

    /// <summary>After the end of the race, asks the server from time to time until the ranks are final.</summary>
    static IEnumerator<Wait> AskForTheLastRanks()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenQuestions);
            if (!MustClaim && RocketTournamentLogic.Current.IsTimeUp) yield return Wait.For(RocketTournamentLogic.Current.UpdateCurrentUserRank());
        }
    }

    /// <summary>Who is in a hurry gets the prize at once.</summary>
    public override void CloseSelf()
    {
        if (MustClaim && !hasTriedToClaim) TryToClaim();
        else base.CloseSelf();
    }

    /// <summary>Once in each visit.</summary>
    void TryToClaim()
    {
        hasTriedToClaim = true;
        if (ContestParts.NeedsNetwork(LocalizationTerms.General.Popup.Tournament.InternetErr)) Run.Watch(Claim(), "claiming the race's prize");
    }

    async Task Claim()
    {
        IsClaiming = true;
        var result = await Waiting.For(RaceClaim.ClaimReward);
        IsClaiming = result != null;
        if (IsGone) return;
        if (result == null)
        {
            if (MustClaim) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.Tournament.ClaimFailed);
            return;
        }
        Present.ShowAll(result.Presents,
            () => MainContainer.PopupManager.ShowDialog<LeagueUpgradePopup>(LeagueUpgradePopup.Path).DisplayLeagueInfo(result.League, result.Next, result.Rank));
        CloseNow();
    }
}
