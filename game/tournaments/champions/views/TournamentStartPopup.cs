using Wemble.LiveOps;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.ChallengePref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Presents the challenge that is offered, and joins it.</summary>
sealed class TournamentStartPopup : BasePopup
{
    public const string Path = "popups/start-tournament";

    ResponseChallengeInfo? challenge = Offer;
    bool isJoining;

    /// <summary>The player has said so already, in the dialog before.</summary>
    public bool JoinsByItself { get; set; }

    public override bool AsksForCoins => Rules.HasEntryCoin;
    protected override bool GivesWay => true;
    static TournamentServerConfig Rules => TournamentServerConfig.Current;
    static bool IsEntryDue => Rules.HasEntryCoin && !IsUserPayEntry;

    protected override Component Build() => ContestParts.Entry(
        Rules.IsShowdownGameMode ? LocalizationTerms.Fixed.Tournament.CashTitle : LocalizationTerms.Fixed.Tournament.Title, CloseSelf,
        new ChampionsWindow(() => challenge == null ? "…" : ContestParts.TimeUntil(ContestTimes.Moment(challenge.FinishTime))).Part,
        Speech(Rules.IsShowdownGameMode ? LocalizationTerms.Fixed.Tournament.CashDescription : LocalizationTerms.Fixed.Tournament.Description).Sized(40).Fill(),
        Column(Theme.Inner,
            Hint(TournamentLogic.Counted, Rules.IsCustomItemCollect ? LocalizationTerms.Contest.Champions.RuleItems : LocalizationTerms.Contest.Champions.Rule1),
            Hint(Run.Get<Pictures>().Of("prize-chest-1"), LocalizationTerms.Contest.Champions.Rule4)).Inset().Fill(),
        Button(Row(14, Text(LocalizationTerms.General.Utils.Start), IsEntryDue ? Icon("coin", 60) : null, IsEntryDue ? Text(Digits(Rules.EntryCoin)) : null), Pressed)
            .AtLeast(420).Named(IsEntryDue ? "pay" : "go on"));

    static Component Hint(Picture picture, string words) => Row(Theme.Gap, Icon(picture, 96), Speech(words).Sized(32).To(Side.Start).Wide(520));

    protected override void Started() => Run.Watch(Open(), "opening the contest");

    async Task Open()
    {
        if (IsUserAddedToTournament)
        {
            GoToTable();
            return;
        }
        if (challenge == null && await TournamentLogic.Current.LookForOffer() && !IsGone)
        {
            challenge = Offer;
            Rebuild();
        }
        if (JoinsByItself && challenge != null && !IsGone && !IsClosing && !IsEntryDue && TournamentPref.HasProfile) await Join(byItself: true);
    }

    void Pressed()
    {
        if (isJoining || (IsEntryDue && !PayEntry())) return;
        if (!ContestParts.NeedsNetwork(LocalizationTerms.General.Error.InternetConnection)) return;
        bool asksForProfile = !TournamentPref.HasProfile;
        ContestParts.WithProfile(() => Run.Watch(Join(byItself: asksForProfile), "joining the contest"));
    }

    /// <summary>It stays paid when joining fails.</summary>
    bool PayEntry()
    {
        if (MainContainer.MetaInventory.CurrentCoin < Rules.EntryCoin)
        {
            ShopBundlePopup.ShowWithChecked(null, PurchasePageName.PreMatch);
            return false;
        }
        AnalyticsSourceSink.Sink(Currencies.Coin, Rules.EntryCoin, AnalyticsSourceSink.ItemTypeMainMenu, AnalyticsSourceSink.ItemPartTournament);
        MainContainer.MetaInventory.CurrentCoin -= Rules.EntryCoin;
        IsUserPayEntry = true;
        Rebuild();
        return true;
    }

    async Task Join(bool byItself)
    {
        if (isJoining) return;
        isJoining = true;
        string? complaint = await Waiting.For(() => AskServer(byItself));
        isJoining = false;
        if (IsGone) return;
        if (complaint != null) PurchaseFeedback.ShowFailure(complaint);
        else if (IsUserAddedToTournament) GoToTable();
        else Rebuild();
    }

    async Task<string?> AskServer(bool byItself)
    {
        // The dialog may have stood open for long, or its first question went unanswered.
        if (Offer == null && !await TournamentLogic.Current.LookForOffer()) return LocalizationTerms.General.Error.LoadingData;
        challenge = Offer;
        if (string.IsNullOrWhiteSpace(challenge?.Name)) return byItself ? LocalizationTerms.Fixed.Tournament.NothingToJoin : LocalizationTerms.Fixed.Tournament.ServerIsUpdating;
        if (IsEntryDue || IsUserAddedToTournament) return null;
        return await TournamentLogic.Current.Join(challenge, reminds: byItself) ? null : LocalizationTerms.General.Error.LoadingData;
    }

    void GoToTable()
    {
        MainContainer.PopupManager.RequestPopupForced(() => MainContainer.PopupManager.ShowDialog<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path));
        CloseNow();
    }
}
