using Wemble.LiveOps;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.ChampionsPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Invites the player to the current Champions' Contest, and joins it when they press the button.</summary>
sealed class TournamentStartPopup : BasePopup
{
    public const string Path = "popups/start-tournament";

    ResponseChallengeInfo? contest = JoinableContest;
    bool isJoining;

    /// <summary>Join as soon as the dialog opens. Set when the player has already pressed a join button in another dialog.</summary>
    public bool JoinsAutomatically { get; set; }

    public override bool ShowsCoinBalance => Rules.HasEntryCoin;
    protected override bool HidesUnderOtherDialogs => true;
    static TournamentServerConfig Rules => TournamentServerConfig.Current;
    static bool MustPayEntry => Rules.HasEntryCoin && !IsUserPayEntry;

    protected override Component Build() => ContestParts.Entry(
        Rules.IsShowdownGameMode ? LocalizationTerms.Fixed.Tournament.CashTitle : LocalizationTerms.Fixed.Tournament.Title, CloseSelf,
        new ChampionsWindow(TimeLeft()).View,
        Speech(Rules.IsShowdownGameMode
            ? LocalizationTerms.Fixed.Tournament.CashDescription : LocalizationTerms.Fixed.Tournament.Description).Sized(40).Fill(),
        Column(Theme.Inner,
            Hint(TournamentLogic.ScorePicture, Rules.IsCustomItemCollect
                ? LocalizationTerms.Contest.Champions.RuleItems : LocalizationTerms.Contest.Champions.Rule1),
            Hint(Run.Get<Pictures>().Of("prize-chest-1"), LocalizationTerms.Contest.Champions.Rule4)).Inset().Fill(),
        Button(Row(14, Text(LocalizationTerms.General.Utils.Start), MustPayEntry
            ? Icon("coin", 60) : null, MustPayEntry ? Text(Digits(Rules.EntryCoin)) : null), OnButtonPressed)
            .AtLeast(420).Named(MustPayEntry ? "pay" : "go on"));

    /// <summary>The text of the clock. Null if there is no contest to join.</summary>
    Func<string>? TimeLeft()
    {
        if (contest == null) return null;
        var end = ContestTimes.FromUnixSeconds(contest.FinishTime);
        return () => ContestParts.TimeUntil(end);
    }

    static Component Hint(Picture picture, string words) =>
        Row(Theme.Gap, Icon(picture, 96), Speech(words).Sized(32).To(Side.Start).Wide(520));

    protected override void Started() => Run.Watch(LoadContest(), "opening the contest");

    /// <summary>Asks the server for a contest if none is saved. Then joins it if JoinsAutomatically is set.</summary>
    async Task LoadContest()
    {
        if (IsUserAddedToTournament)
        {
            OpenRanking();
            return;
        }
        if (contest == null)
        {
            bool hasAnswer = await TournamentLogic.Current.FetchNewContest();
            if (IsGone) return;
            if (hasAnswer)
            {
                contest = JoinableContest;
                Rebuild();
            }
        }
        bool canJoin = contest != null && !MustPayEntry && TournamentPref.HasProfile;
        if (JoinsAutomatically && canJoin && !IsGone && !IsClosing) await JoinAfterOtherDialog();
    }

    void OnButtonPressed()
    {
        if (isJoining) return;
        if (MustPayEntry && !TryPayEntry()) return;
        if (!ContestParts.CheckOnlineOrShowError(LocalizationTerms.General.Error.InternetConnection)) return;
        bool asksForProfile = !TournamentPref.HasProfile;  // WithProfile then opens the profile dialog first
        ContestParts.WithProfile(() => Run.Watch(asksForProfile ? JoinAfterOtherDialog() : JoinFromThisDialog(), "joining the contest"));
    }

    /// <summary>Takes the entry fee.</summary>
    /// <returns>False if the player doesn't have enough coins. The shop opens instead.</returns>
    bool TryPayEntry()
    {
        if (MainContainer.MetaInventory.CurrentCoin < Rules.EntryCoin)
        {
            ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.PreMatch);
            return false;
        }
        AnalyticsSourceSink.Sink(Currencies.Coin, Rules.EntryCoin, AnalyticsSourceSink.ItemTypeMainMenu,
            AnalyticsSourceSink.ItemPartTournament);
        MainContainer.MetaInventory.CurrentCoin -= Rules.EntryCoin;
        IsUserPayEntry = true;  // if joining fails, the player doesn't have to pay again
        Rebuild();
        return true;
    }

    Task JoinFromThisDialog() => Join(LocalizationTerms.Fixed.Tournament.ServerIsUpdating, withReminder: false);

    /// <summary>Joins after the player has pressed a join button in another dialog, or has entered a name there.</summary>
    Task JoinAfterOtherDialog() => Join(LocalizationTerms.Fixed.Tournament.NothingToJoin, withReminder: true);

    /// <param name="messageIfNoContest">The error message if there is no contest to join.</param>
    /// <param name="withReminder">Whether the player gets a reminder before the contest ends.</param>
    async Task Join(string messageIfNoContest, bool withReminder)
    {
        if (isJoining) return;
        if (!ContestParts.CheckOnlineOrShowError(LocalizationTerms.General.Error.InternetConnection)) return;
        isJoining = true;
        string? errorMessage = await Waiting.For(() => JoinAtServer(messageIfNoContest, withReminder));
        isJoining = false;
        if (IsGone) return;
        if (errorMessage != null) PurchaseFeedback.ShowFailure(errorMessage);
        else if (IsUserAddedToTournament) OpenRanking();
        else Rebuild();  // the player must pay an entry fee first: show it on the button
    }

    /// <returns>An error message for the player. Null if they have joined, or must pay the entry fee first.</returns>
    async Task<string?> JoinAtServer(string messageIfNoContest, bool withReminder)
    {
        if (JoinableContest == null)
        {
            bool hasAnswer = await TournamentLogic.Current.FetchNewContest();  // sets JoinableContest
            if (!hasAnswer) return LocalizationTerms.Fixed.Tournament.ServerIsUpdating;
        }
        contest = JoinableContest;
        if (string.IsNullOrWhiteSpace(contest?.Name)) return messageIfNoContest;  // the server needs the name to join
        if (MustPayEntry || IsUserAddedToTournament) return null;
        bool hasJoined = await TournamentLogic.Current.Join(contest, withReminder);
        return hasJoined ? null : LocalizationTerms.General.Error.LoadingData;
    }

    void OpenRanking()
    {
        MainContainer.PopupManager.RequestPopupForced(() =>
            MainContainer.PopupManager.ShowDialog<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path));
        CloseNow();
    }
}
