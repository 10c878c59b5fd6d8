using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.ChallengePref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The champions' table. Its button plays the next level, and after the end claims the prize.</summary>
sealed class TournamentLeaderboardPopup : ContestTablePopup
{
    public const string Path = "popups/tournament";
    const int Rows = 100;
    const double NoticeSeconds = 5, ErrorSeconds = 3;

    readonly List<RewardInfo> prizes = Running?.RewardContent.rewardConfig.reward ?? [];
    readonly bool isForCash = TournamentLogic.Rules.IsShowdownGameMode;
    readonly Picture counted = TournamentLogic.Counted;
    ChampionsWindow window = null!;

    protected override int Count => TournamentPref.CurrentGoldMedal;
    protected override int CountSeen { get => LastMedalCount; set => LastMedalCount = value; }

    protected override Component Build()
    {
        TournamentLogic.Current.NoticeEnd();
        window = new(TimeLeft);
        window.Part.Holding(Notice());
        var words = Text("").Shows(() => IsClaimMode, isOver => isOver ? LocalizationTerms.General.Utils.Claim : LevelName.Of(0, isOfTournament: true));
        return Home(isForCash ? LocalizationTerms.Fixed.Tournament.CashTitle : LocalizationTerms.Fixed.Tournament.Title, TournamentConfig.Current.Gifts(),
            Run.Get<Pictures>().Of("try-medal-1"), window.Part, Button(words, PlayLevel).Named(IsClaimMode ? "go on" : "play"), Rules);
    }

    static string TimeLeft()
    {
        TournamentLogic.Current.NoticeEnd();
        return ContestParts.TimeUntil(IsClaimMode ? null : TournamentLogic.Current.End);
    }

    /// <summary>For a few seconds: what went wrong with the last score, or else how medals are won.</summary>
    static Component? Notice()
    {
        string? error = TournamentLogic.Current.Error;
        if (error == null && IsClaimMode) return null;
        var bubble = Bubble(Speech(error ?? LocalizationTerms.Contest.Champions.Notice).Sized(30).Wide(430)).At(.5f, 0, 0, 14).PopsIn(after: .5);
        bubble.Object.Later(.5 + (error == null ? NoticeSeconds : ErrorSeconds), () => bubble.Object.ScaleTo(0, .4).With(Ease.InBack));
        return bubble;
    }

    IEnumerable<Rule> Rules() =>
    [
        TournamentLogic.HasAnySpecialItem ? new(LocalizationTerms.Contest.Champions.RuleItems, counted.Name)
            : new(LocalizationTerms.Contest.Champions.Rule1, "try-medal-1", "try-medal-2", "try-medal-3", "try-medal-4"),
        new(LocalizationTerms.Contest.Champions.Rule2, "try-medal-1", "gift-purple-1"),
        TournamentLogic.Rules.IsCustomItemCollect ? new(LocalizationTerms.Contest.Champions.RuleBonus, "rocket", counted.Name, counted.Name)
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
        PinOwnRow();
        if (!NetUtil.HasInternetConnection())
        {
            FailToLoad(LocalizationTerms.General.Error.InternetConnection);
            return;
        }
        Run.Watch(Run.Get<CupUpload>().Send(), "sending cups");
        var answer = await TournamentApi.LeaderboardData(CurrentTournamentName, Rows);
        if (IsGone || IsClaiming) return;
        if (answer.Data is { } board) ShowAdapterItems(board);
        else if (answer.Failure == TournamentApi.NotFound && IsClaimMode) await Claim();
        else FailToLoad(LocalizationTerms.General.Error.LoadingData);
    }

    void ShowAdapterItems(ResponseLeaderBoard board)
    {
        TournamentClaim.KeepRank(board);
        var own = board.rankData.Find(row => row.GlobalUniqueId == TournamentPref.GetUserId());
        if (own != null && !IsClaimMode) own.Score = TournamentLogic.Cups;
        if (own != null && string.IsNullOrWhiteSpace(TournamentPref.Avatar)) TournamentPref.Avatar = own.Avatar;
        TableLine[] lines = [.. board.rankData.OrderByDescending(row => row.Score).Select((row, i) => LineOf(i + 1, row, row == own))];
        if (own == null) PinOwnRow();
        else CurrentPosition = lines.First(line => line.IsOwn).Rank;
        Show(lines);
        window.Show(lines);
    }

    void PinOwnRow() =>
        Table.Pin(LineOf(CurrentPosition, new() { Rank = CurrentPosition, Username = TournamentPref.Username ?? "", Avatar = TournamentPref.Avatar ?? "", Score = TournamentLogic.Cups }, isOwn: true));

    /// <param name="place">The row's place in the table. The prize depends on the server's rank instead, which several players can share.</param>
    TableLine LineOf(int place, RankData row, bool isOwn) =>
        ContestParts.Line(place, row.Username, row.Avatar, row.Score, isOwn) with { ScorePicture = counted, Prize = PrizeOf(row.Rank) };

    TablePrize? PrizeOf(int rank)
    {
        int index = prizes.FindIndex(prize => prize.Covers(rank));
        string? cash = !isForCash || rank > Rows ? null
            : rank == 1 ? LocalizationTerms.General.Popup.Tournament.ShowdownReward1 : LocalizationTerms.General.Popup.Tournament.ShowdownReward2;
        return index < 0 || prizes[index].RewardItems.Count == 0 ? null : new(ContestParts.PrizePicture(index), prizes[index].RewardItems, cash);
    }

    void PlayLevel()
    {
        if (IsClaiming || !ContestParts.NeedsNetwork(LocalizationTerms.General.Popup.Tournament.InternetErr)) return;
        TournamentLogic.Current.NoticeEnd();
        if (IsClaimMode) Run.Watch(Claim(), "claiming the contest's prize");
        else TournamentLevels.ShowLevelStart().OnClose = () => MainContainer.PopupManager.RequestDialog<TournamentLeaderboardPopup>(Path);
    }

    async Task Claim()
    {
        IsClaiming = true;
        var settled = await Waiting.For(TournamentClaim.ClaimUserReward);
        IsClaiming = settled.IsOver;
        if (IsGone) return;
        // What follows opens first, so that nothing that waits for its turn comes between.
        if (settled.IsOver) Present.ShowAll(settled.Presents, Complain);
        else Complain();
        if (settled.IsOver) CloseNow();

        void Complain()
        {
            if (settled.Complaint != null) PurchaseFeedback.ShowFailure(settled.Complaint);
        }
    }
}
