using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Joins, founds and leaves teams. A waiting dialog is shown meanwhile. After a success the teams' dialog opens again.</summary>
static class ClanJoiningHandler
{
    static ClanController Client => ClanController.Current;
    static bool IsFounder => Client.Models.MyTeam is { } team && (team.FounderID ?? team.OwnerID) == Client.Models.Me.ID;

    /// <summary>Whether the player has founded the team and the game hasn't taken the coins for it yet.</summary>
    static bool HasUnpaidTeam => IsFounder && !ClanPrefs.IsTeamPaid(Client.Models.MyTeam!.ID);

    static void ReopenTeams(Action<ClanGamePopup>? opened = null) => ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup(opened);

    public static async Task<ClanFailureResponse?> TryJoiningTeam(string id)
    {
        var failure = await Waiting.For(SendRequest);
        if (failure != null) return failure;

        if (IsMember()) ReopenTeams();
        else ReopenTeams(ShowThatTeamMustAcceptPlayer);
        return null;

        Task<ClanFailureResponse?> SendRequest()
        {
            var request = Client.Teams.RequestToJoin(id, whenJoined: DelayFirstHeartRequest);
            return FailureOf(request, unless: IsMember);  // if only the reply was lost, the player may be a member nevertheless
        }
        bool IsMember() => Client.Models.MyTeam?.ID == id;
    }

    /// <summary>Shows the text "They have your request. If they say yes, you're in."</summary>
    static void ShowThatTeamMustAcceptPlayer(ClanGamePopup dialog) => dialog.OpeningMessage = LocalizationTerms.Clan.Refusal.AlreadyAsked;

    /// <summary>New members have to wait before they can ask the team for hearts.</summary>
    static void DelayFirstHeartRequest() => ClanLifeRequestTimeLocalStorage.StartWait(ClanConfig.Hearts.WaitTimeForFirstHeartRequest);

    /// <summary>
    /// Waits for a request. If it fails, the server may nevertheless have done what was requested, now or after an earlier try, and only
    /// the reply was lost. So the player's team is fetched again.
    /// </summary>
    /// <param name="unless">Tells whether the server has done what was requested.</param>
    /// <returns>Null if the request has succeeded, or if <paramref name="unless"/> is true after all.</returns>
    static async Task<ClanFailureResponse?> FailureOf(Task<ClanFailureResponse?> request, Func<bool> unless)
    {
        var failure = await request;
        if (failure == null) return null;
        bool isTeamKnown = await Client.Teams.RefreshMyTeam() == null;
        return isTeamKnown && unless() ? null : failure;
    }

    /// <summary>Founds a team. The coins are only taken when the server has created it.</summary>
    public static async Task FoundTeam(TeamDraft draft)
    {
        bool isFounded = await ClanErrorUtilities.TrySend(() => FailureOf(SendFounding(draft), unless: () => HasUnpaidTeam));
        if (!isFounded) return;
        EndFounding(isFounded: true);
        ReopenTeams();
    }

    /// <summary>
    /// Asks the server to create a team. Before that, saves that the founding is pending. If the game ends before the reply comes, but the
    /// server has created the team, the player pays when they open the teams again.
    /// </summary>
    static async Task<ClanFailureResponse?> SendFounding(TeamDraft draft)
    {
        bool wasPending = ClanPrefs.IsFoundingPending;  // true if an earlier request to create a team had no reply
        ClanPrefs.IsFoundingPending = true;
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        if (!isSaved)
        {
            ClanPrefs.IsFoundingPending = wasPending;
            return ClanFailureResponse.Unsaved;
        }
        return await Client.Teams.CreateTeam(draft);
    }

    /// <summary>
    /// Takes the coins for a team that was founded shortly before the game ended. Called whenever the teams open, after the player's team
    /// was fetched.
    /// </summary>
    public static void FinishInterruptedFounding() => EndFounding(isFounded: HasUnpaidTeam);

    /// <summary>Ends the founding that is pending, if any. If the server has created the team, the player pays for it.</summary>
    /// <param name="isFounded">Whether the server has created the team.</param>
    static void EndFounding(bool isFounded)
    {
        if (isFounded && Client.Models.MyTeam is { } team) ClanPrefs.SetTeamPaid(team.ID);
        if (!ClanPrefs.IsFoundingPending) return;  // the player has already paid, or hasn't founded a team
        ClanPrefs.IsFoundingPending = false;
        if (isFounded) PayForTeam();
    }

    static void PayForTeam()
    {
        AnalyticsSourceSink.Sink(Currencies.Coin, ClanConfig.Teams.CreateTeamCoinCost, AnalyticsSourceSink.ItemTypeMisc, "Clan");
        MainContainer.MetaInventory.CurrentCoin -= ClanConfig.Teams.CreateTeamCoinCost;
        ClanPrefs.HasReceivedTeamJoiningReward = true;  // founders never get that reward
    }

    public static async Task Leave()
    {
        static bool HasNoTeam() => Client.Models.MyTeam == null;
        bool hasLeft = await ClanErrorUtilities.TrySend(() => FailureOf(Client.Teams.LeaveTeam(), unless: HasNoTeam));
        if (hasLeft) ReopenTeams();
    }

    /// <summary>
    /// Gives the reward for joining a team, once, when the player is a member for the first time. Founders don't get it, also not later.
    /// </summary>
    /// <returns>Null if there is no reward now.</returns>
    public static Debt? OweJoiningReward()
    {
        if (ClanPrefs.HasReceivedTeamJoiningReward || Client.Models.MyTeam == null) return null;
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        return IsFounder ? null : Run.Current.Get<OwedRewards>().Owe(null, ClanConfig.Teams.TeamJoiningReward);
    }
}
