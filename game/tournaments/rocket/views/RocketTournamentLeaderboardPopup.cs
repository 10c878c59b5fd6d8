using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// The ranking of the player's group in the Rocket Race. When the race is over, it shows the final ranks for a second, then claims the
/// prize automatically.
/// </summary>
sealed class RocketTournamentLeaderboardPopup : ContestTablePopup
{
    public const string Path = "popups/rocket-leaderboard";
    const double FinalRanksSeconds = 1;
    const double SecondsBetweenRankRequests = 20;

    readonly League league = RocketTournamentLogic.Current.League;
    readonly Picture scorePicture = RocketTournamentLogic.Current.ScorePicture;
    bool hasTriedToClaim;

    protected override int Progress => Score;
    protected override int LastShownProgress { get => LastScore; set => LastScore = value; }

    protected override Component Build() =>
        BuildLayout(LocalizationTerms.Contest.Race.Title, league.Config.Gifts(), scorePicture, new RaceWindow().View, LeagueButton(),
            () => RulesOf(league, scorePicture));

    Component LeagueButton()
    {
        string leagueName = ContestParts.Format(LocalizationTerms.Contest.Race.LeagueName, league.Title);
        var face = Row(12, Icon(league.SmallEmblem, 92), Text(leagueName).Sized(44).OneLine());
        return Button(face, ShowLeagueInfo, ButtonLook.Gold).Named("league");
    }

    internal static IEnumerable<Rule> RulesOf(League league, Picture scorePicture)
    {
        var logic = RocketTournamentLogic.Current;
        string howToCollect = logic.HowToCollect ?? ContestParts.Format(LocalizationTerms.Contest.Race.Rule1, logic.GetItemTypeString());
        return
        [
            new(howToCollect, scorePicture.Name, scorePicture.Name, scorePicture.Name),
            new(LocalizationTerms.Contest.Race.Rule2, "gift-green-1", "gift-blue-1", "gift-purple-1"),
            new(LocalizationTerms.Contest.Race.Rule3, "prize-chest-1", "prize-chest-2", "prize-chest-3"),
            new(LocalizationTerms.Contest.Race.Rule4, "zone-up", league.SmallEmblem, "zone-down"),
        ];
    }

    void ShowLeagueInfo() => MainContainer.PopupManager.ShowDialog<TournamentPlayerLeagueInfo>(TournamentPlayerLeagueInfo.Path);

    protected override void Started()
    {
        Begin(ClaimWhenOver());
        Begin(RequestFinalRanks());
        base.Started();
    }

    protected override async Task Load()
    {
        if (!IsUserJoined)
        {
            CloseNow();
            return;
        }
        string accountName = RocketTournamentPref.Username ?? "";
        string chosenName = TournamentPref.Username ?? "";  // TournamentPref has the player's name and portrait for the whole game
        var own = new RaceRecord(accountName, Name: chosenName, TournamentPref.Avatar, Rank, Score);
        Table.PinOwnRow(BuildRow(own));  // the player sees it while the ranking is loaded
        var upload = Run.Get<RaceUpload>();
        if (upload.PendingPoints > 0) await upload.Send();
        if (IsGone || !IsUserJoined) return;
        var (records, failure) = await RaceJoin.ListWithOwnRecord(group: Name!);  // Name is the server's name for the player's group
        if (IsGone || !IsUserJoined) return;
        if (records != null) ShowRanking(records);
        else HandleLoadError(failure);
    }

    void ShowRanking(List<RaceRecord> records)
    {
        PlayerCount = records.Count;
        var own = records.Find(record => record.IsOwn);
        if (own != null) Rank = own.Rank;
        ShowTable([.. records.Select((record, i) => league.HighlightZone(BuildRow(record), i + 1, records.Count))]);
    }

    /// <summary>
    /// Called when the server didn't send the ranking. If the race is over, the player can claim the prize. Otherwise they can try again.
    /// </summary>
    void HandleLoadError(string? failure)
    {
        ShowLoadError(LocalizationTerms.General.Error.LoadingData);
        bool isRaceUnknown = failure == RaceServer.NotFound;
        bool isOver = failure == RaceServer.Ended || (isRaceUnknown && RocketTournamentLogic.Current.IsTimeUp);
        if (isOver) MustClaim = true;
    }

    TableLine BuildRow(RaceRecord record)
    {
        var line = ContestParts.Line(record.Rank, record.Name, record.Avatar, record.Score, record.IsOwn);
        return line with { ScorePicture = scorePicture, Prize = PrizeOf(record.Rank) };
    }

    TablePrize? PrizeOf(int rank)
    {
        var prize = league.PrizeOf(rank);
        if (prize == null || prize.RewardItems.Count == 0) return null;
        return new(ContestParts.PrizePicture(prize.SpriteIndex), prize.RewardItems);
    }

    /// <summary>Waits for the end of the race, then claims the prize.</summary>
    IEnumerator<Wait> ClaimWhenOver()
    {
        yield return Wait.Until(() => MustClaim);
        yield return Wait.Seconds(FinalRanksSeconds);
        yield return Wait.Until(() => MainContainer.PopupManager.Top == this);
        if (!hasTriedToClaim && !IsClosing) TryToClaim();
    }

    /// <summary>
    /// When the race's time is up, asks the server again and again for the player's final rank, so that they get the prize at once.
    /// </summary>
    static IEnumerator<Wait> RequestFinalRanks()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenRankRequests);
            bool isWaitingForFinalRank = !MustClaim && RocketTournamentLogic.Current.IsTimeUp;
            if (isWaitingForFinalRank) yield return Wait.For(RocketTournamentLogic.Current.UpdateCurrentUserRank());
        }
    }

    /// <summary>If the race is over and the prize wasn't claimed yet, closing the dialog claims it first.</summary>
    public override void CloseSelf()
    {
        if (MustClaim && !hasTriedToClaim) TryToClaim();
        else base.CloseSelf();
    }

    /// <summary>Claims the prize. Called only once each time the dialog opens.</summary>
    void TryToClaim()
    {
        hasTriedToClaim = true;
        bool isOnline = ContestParts.CheckOnlineOrShowError(LocalizationTerms.General.Popup.Tournament.InternetErr);
        if (isOnline) Run.Watch(Claim(), "claiming the race's prize");
    }

    async Task Claim()
    {
        // The claim also gives the gifts of the progress bar. HasClaimedPrize stops the bar, or the player would get these gifts twice.
        HasClaimedPrize = true;
        var result = await Waiting.For(RaceClaim.ClaimReward);
        HasClaimedPrize = result != null;
        if (IsGone) return;
        if (result == null)
        {
            // MustClaim is false if the server has answered that the race is still running. Then there is no prize yet, and no error.
            if (MustClaim) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.Tournament.ClaimFailed);
            return;
        }
        Present.ShowAll(result.Presents, ShowNextLeague);
        CloseNow();

        void ShowNextLeague()
        {
            var dialog = MainContainer.PopupManager.ShowDialog<LeagueUpgradePopup>(LeagueUpgradePopup.Path);
            dialog.DisplayLeagueInfo(result.League, result.NextLeagueNumber, result.Rank);
        }
    }
}
