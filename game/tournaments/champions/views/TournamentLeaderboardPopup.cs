using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.ChampionsPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// The ranking of the Champions' Contest. Its button starts the next level, or claims the prize when the contest is over.
/// </summary>
sealed class TournamentLeaderboardPopup : ContestTablePopup
{
    public const string Path = "popups/tournament";
    const int MaxRows = 100;
    const double HintSeconds = 5, ErrorSeconds = 3;

    readonly List<RewardInfo> prizes = JoinedContest?.RewardContent.rewardConfig.reward ?? [];
    readonly bool isForCash = TournamentLogic.Rules.IsShowdownGameMode;
    readonly Picture scorePicture = TournamentLogic.ScorePicture;
    ChampionsWindow window = null!;

    protected override int Progress => TournamentPref.CurrentGoldMedal;
    protected override int LastShownProgress { get => LastMedalCount; set => LastMedalCount = value; }

    protected override Component Build()
    {
        TournamentLogic.Current.SwitchToClaimIfOver();
        window = new(TimeLeft);
        window.View.Holding(BuildMessageBubble());
        string nextLevel = ContestParts.Format(LocalizationTerms.Fixed.Tournament.Level, Digits(TournamentPref.CurrentLevel));
        var words = Text("").Shows(() => IsClaimMode, isOver => isOver ? LocalizationTerms.General.Utils.Claim : nextLevel);
        return BuildLayout(isForCash ? LocalizationTerms.Fixed.Tournament.CashTitle : LocalizationTerms.Fixed.Tournament.Title,
            TournamentConfig.Current.Gifts(),
            Run.Get<Pictures>().Of("try-medal-1"), window.View, Button(words, PlayOrClaim).Named(IsClaimMode ? "go on" : "play"), Rules);
    }

    static string TimeLeft()
    {
        TournamentLogic.Current.SwitchToClaimIfOver();
        return ContestParts.TimeUntil(IsClaimMode ? null : TournamentLogic.Current.ExpectedEnd);
    }

    /// <summary>
    /// A speech bubble that disappears after a few seconds. It shows the error of the last score upload, or else explains how to win
    /// medals.
    /// </summary>
    static Component? BuildMessageBubble()
    {
        string? error = TournamentLogic.Current.Error;
        if (error == null && IsClaimMode) return null;
        string words = error ?? LocalizationTerms.Contest.Champions.Notice;
        double seconds = error == null ? HintSeconds : ErrorSeconds;
        const double growSeconds = .5, shrinkSeconds = .5;
        var bubble = Bubble(Speech(words).Sized(30).Wide(430)).At(.5f, 0, 0, 14);
        bubble.GrowIn(growSeconds).With(Ease.OutBack);
        bubble.Object.Later(growSeconds + seconds, () => bubble.Object.ScaleTo(0, shrinkSeconds).With(Ease.InBack));
        return bubble;
    }

    /// <summary>The explanations that the info button shows.</summary>
    IEnumerable<Rule> Rules() =>
    [
        TournamentLogic.HasAnySpecialItem ? new(LocalizationTerms.Contest.Champions.RuleItems, scorePicture.Name)
            : new(LocalizationTerms.Contest.Champions.Rule1, "try-medal-1", "try-medal-2", "try-medal-3", "try-medal-4"),
        new(LocalizationTerms.Contest.Champions.Rule2, "try-medal-1", "gift-purple-1"),
        TournamentLogic.Rules.IsCustomItemCollect
            ? new(LocalizationTerms.Contest.Champions.RuleBonus, "rocket", scorePicture.Name, scorePicture.Name)
            : new(LocalizationTerms.Contest.Champions.Rule3, "emblem-hard", "cup", "cup"),
        new(LocalizationTerms.Contest.Champions.Rule4, "prize-chest-1", "prize-chest-2", "prize-chest-3"),
    ];

    protected override async Task Load()
    {
        if (!IsUserAddedToTournament)
        {
            CloseNow();
            return;
        }

        ShowOwnRowBelowTable();  // the player sees it while the ranking is loaded
        if (!NetUtil.HasInternetConnection())
        {
            ShowLoadError(LocalizationTerms.General.Error.InternetConnection);
            return;
        }

        // The ranking needn't wait for this, because ShowRanking counts unsent cups too.
        Run.Watch(Run.Get<CupUpload>().Send(), "sending cups");

        var answer = await TournamentApi.LeaderboardData(CurrentTournamentName, MaxRows);
        if (IsGone || HasClaimedPrize) return;
        if (answer.Data != null)
        {
            ShowRanking(answer.Data);
            return;
        }

        // If the server has no ranking of an ended contest any more, the player may still get the prize. So try to claim it.
        if (answer.Failure == TournamentApi.NotFound && IsClaimMode) await Claim();
        else ShowLoadError(LocalizationTerms.General.Error.LoadingData);
    }

    void ShowRanking(ResponseLeaderBoard board)
    {
        TournamentClaim.StoreRank(board);
        var own = board.rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId());
        if (own != null)
        {
            // Cups that are still being sent count here too, so the player can rank higher than on the server.
            if (!IsClaimMode) own.Score = TournamentLogic.Cups;
            if (string.IsNullOrWhiteSpace(TournamentPref.Avatar)) TournamentPref.Avatar = own.Avatar;
        }
        var sortedRows = board.rankData.OrderByDescending(row => row.Score);
        TableLine[] lines = [.. sortedRows.Select((row, index) => BuildRow(place: index + 1, row, isOwn: row == own))];
        if (own == null) ShowOwnRowBelowTable();
        ShowTable(lines);
        window.ShowPortraits(lines);
    }

    /// <summary>Shows the player's own row below the table, using the saved rank and score.</summary>
    void ShowOwnRowBelowTable()
    {
        var own = new RankData
        {
            Rank = CurrentPosition,
            Username = TournamentPref.Username ?? "",
            Avatar = TournamentPref.Avatar ?? "",
            Score = TournamentLogic.Cups,
        };
        Table.PinOwnRow(BuildRow(CurrentPosition, own, isOwn: true));
    }

    /// <param name="place">The row's place in the table. The prize depends on the server's rank, which players may share.</param>
    TableLine BuildRow(int place, RankData row, bool isOwn)
    {
        var line = ContestParts.Line(place, row.Username, row.Avatar, row.Score, isOwn);
        return line with { ScorePicture = scorePicture, Prize = PrizeOf(row.Rank) };
    }

    TablePrize? PrizeOf(int rank)
    {
        int index = prizes.FindIndex(prize => prize.Covers(rank));
        if (index < 0) return null;
        var items = prizes[index].RewardItems;
        if (items.Count == 0) return null;

        return new(ContestParts.PrizePicture(index), items, Words: TextBelowRewards(rank));
    }

    string? TextBelowRewards(int rank)
    {
        if (!isForCash || rank > MaxRows) return null;
        return rank == 1
            ? LocalizationTerms.General.Popup.Tournament.ShowdownReward1 : LocalizationTerms.General.Popup.Tournament.ShowdownReward2;
    }

    /// <summary>Called by the main button. Starts the next level, or claims the prize if the contest is over.</summary>
    void PlayOrClaim()
    {
        if (HasClaimedPrize) return;
        bool isOnline = ContestParts.CheckOnlineOrShowError(LocalizationTerms.General.Popup.Tournament.InternetErr);
        if (!isOnline) return;
        TournamentLogic.Current.SwitchToClaimIfOver();
        if (IsClaimMode)
        {
            Run.Watch(Claim(), "claiming the contest's prize");
            return;
        }
        var panel = TournamentLevels.ShowLevelStart();
        panel.OnClose = () => MainContainer.PopupManager.RequestDialog<TournamentLeaderboardPopup>(Path);
    }

    async Task Claim()
    {
        // The claim also gives the gifts of the progress bar. HasClaimedPrize stops the bar, or the player would get these gifts twice.
        HasClaimedPrize = true;
        var result = await Waiting.For(TournamentClaim.ClaimUserReward);
        HasClaimedPrize = result.IsFinal;  // if it isn't final, the player can claim the prize later
        if (IsGone) return;
        if (!result.IsFinal)
        {
            ShowErrorIfAny();
            return;
        }
        // Open the next dialog before closing this one, or another waiting dialog would open first.
        bool hasWonNothing = result.Presents.Count == 0 && result.ErrorMessage == null;
        if (hasWonNothing) PurchaseFeedback.ShowFailure(LocalizationTerms.Contest.Champions.NoPrize);
        else Present.ShowAll(result.Presents, onAllShown: ShowErrorIfAny);
        CloseNow();

        // There may be both presents and an error: if the server refuses the prize, the player still gets the gifts for collected medals.
        void ShowErrorIfAny()
        {
            if (result.ErrorMessage != null) PurchaseFeedback.ShowFailure(result.ErrorMessage);
        }
    }
}
