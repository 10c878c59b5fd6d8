using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Into a team and out of it, behind the waiting dialog. After a success the teams open anew.</summary>
static class ClanJoiningHandler
{
    static ClanController Client => ClanController.Current;
    static bool IsFounder => Client.Models.MyTeam is { } team && (team.FounderID ?? team.OwnerID) == Client.Models.Me.ID;

    /// <summary>Of a team that isn't paid for yet.</summary>
    static bool IsNewFounder => IsFounder && !ClanPrefs.IsFoundingSettled(Client.Models.MyTeam!.ID);

    static void Reopen(Action<ClanGamePopup>? opened = null) => ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup(opened);

    public static async Task<ClanFailureResponse?> TryJoiningTeam(string id)
    {
        bool IsIn() => Client.Models.MyTeam?.ID == id;
        static void StartWait() => ClanLifeRequestTimeLocalStorage.StartWait(ClanConfig.Hearts.WaitTimeForFirstHeartRequest);
        if (await Waiting.For(() => UnlessItIsSo(Client.Teams.RequestToJoin(id, joined: StartWait), IsIn)) is { } failure) return failure;
        if (IsIn()) Reopen(dialog => dialog.FirstTab = ClanTabState.ChatTab);
        else Reopen(dialog => dialog.News = LocalizationTerms.Clan.Refusal.AlreadyAsked);
        return null;
    }

    /// <summary>What failed may have been done all the same, now or by an earlier try whose reply was lost: the server is asked where the player stands.</summary>
    static async Task<ClanFailureResponse?> UnlessItIsSo(Task<ClanFailureResponse?> call, Func<bool> isSo) =>
        await call is { } failure && (await Client.Teams.RefreshMyTeam() != null || !isSo()) ? failure : null;

    /// <summary>The coins are taken only when the team stands.</summary>
    public static async Task Found(TeamDraft draft)
    {
        if (!await ClanErrorUtilities.Succeeds(() => UnlessItIsSo(SendFounding(draft), () => IsNewFounder))) return;
        SettleFounding(stands: true);
        Reopen();
    }

    static async Task<ClanFailureResponse?> SendFounding(TeamDraft draft)
    {
        bool earlier = ClanPrefs.IsFoundingUnpaid;
        ClanPrefs.IsFoundingUnpaid = true;
        if (!await Run.Current.Get<Prefs>().TryFlush())
        {
            ClanPrefs.IsFoundingUnpaid = earlier;
            return ClanFailureResponse.Unsaved;
        }
        return await Client.Teams.CreateTeam(draft);
    }

    /// <summary>At each opening, when the player's team has just been fetched: the game may have ended before the answer came.</summary>
    public static void SettleFounding() => SettleFounding(IsNewFounder);

    static void SettleFounding(bool stands)
    {
        if (stands && Client.Models.MyTeam is { } team) ClanPrefs.SetFoundingSettled(team.ID);
        if (!ClanPrefs.IsFoundingUnpaid) return;
        ClanPrefs.IsFoundingUnpaid = false;
        if (!stands) return;
        AnalyticsSourceSink.Sink(Currencies.Coin, ClanConfig.Teams.CreateTeamCoinCost, AnalyticsSourceSink.ItemTypeMisc, "Clan");
        MainContainer.MetaInventory.CurrentCoin -= ClanConfig.Teams.CreateTeamCoinCost;
        ClanPrefs.HasReceivedTeamJoiningReward = true;
    }

    public static async Task Leave()
    {
        if (await ClanErrorUtilities.Succeeds(() => UnlessItIsSo(Client.Teams.LeaveTeam(), () => Client.Models.MyTeam == null))) Reopen();
    }

    /// <summary>When the player is first seen in a team, however they got in. A founder has used up the right to it.</summary>
    public static Debt? OweJoiningReward()
    {
        if (ClanPrefs.HasReceivedTeamJoiningReward || Client.Models.MyTeam == null) return null;
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        return IsFounder ? null : Run.Current.Get<OwedRewards>().Owe(null, ClanConfig.Teams.TeamJoiningReward);
    }
}
