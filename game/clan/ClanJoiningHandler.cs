using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Into a team and out of it, behind the waiting dialog. After a success the teams open anew.</summary>
static class ClanJoiningHandler
{
    static ClanController Client => ClanController.Current;

    static void Reopen(Action<ClanGamePopup>? opened = null) => ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup(opened);

    public static async Task<ClanFailureResponse?> TryJoiningTeam(string id)
    {
        bool isIn = false;
        var failure = await Waiting.For(() => Client.Teams.RequestToJoin(id, joined: () =>
        {
            isIn = true;
            ClanLifeRequestTimeLocalStorage.StartWait(ClanConfig.Hearts.WaitTimeForFirstHeartRequest);
        }));
        if (failure != null) return failure;
        if (isIn) Reopen(dialog => dialog.FirstTab = ClanTabState.ChatTab);
        else Reopen(dialog => dialog.News = LocalizationTerms.Clan.Refusal.AlreadyAsked);
        return null;
    }

    /// <summary>The coins are taken only when the team stands.</summary>
    public static async Task Found(TeamDraft draft)
    {
        if (!await ClanErrorUtilities.Succeeds(() => Client.Teams.CreateTeam(draft))) return;
        AnalyticsSourceSink.Sink(Currencies.Coin, ClanConfig.Teams.CreateTeamCoinCost, AnalyticsSourceSink.ItemTypeMisc, "Clan");
        MainContainer.MetaInventory.CurrentCoin -= ClanConfig.Teams.CreateTeamCoinCost;
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        Reopen();
    }

    public static async Task Leave()
    {
        if (await ClanErrorUtilities.Succeeds(Client.Teams.LeaveTeam)) Reopen();
    }

    /// <summary>When he is first seen in a team, however he got in. A founder has used up his right to it.</summary>
    public static Debt? OweJoiningReward()
    {
        if (ClanPrefs.HasReceivedTeamJoiningReward || Client.Models.MyTeam is not { } team) return null;
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        return (team.FounderID ?? team.OwnerID) == Client.Models.Me.ID ? null : Run.Current.Get<OwedRewards>().Owe(null, ClanConfig.Teams.TeamJoiningReward);
    }
}
