using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Shows any team, with a button to join it.</summary>
sealed class ClanTeamInfoPopup : TeamSheetPopup
{
    public const string Path = "popups/clan-team";

    string shownTeamId = "";

    public static void Open(string id) => Show<ClanTeamInfoPopup>(Path).shownTeamId = id;

    protected override Team? Team => Client.Models.TargetTeam;
    protected override Task<ClanFailureResponse?> Refresh() => Client.Teams.RefreshTargetTeam(shownTeamId);

    protected override Button MakeSideButton(Team team)
    {
        bool isOwn = Client.Models.MyTeam?.ID == shownTeamId;
        string label = LocalizationTerms.Clan.Tabs.JoinTeam.Button;
        if (team.IsRequested) label = LocalizationTerms.Clan.Shared.Joining.RequestSent;
        if (isOwn) label = LocalizationTerms.Clan.Error.Joining.ThisIsYourTeam;

        // The button is declared first, because its own action uses it: errors are shown above it.
        Button button = null!;
        button = ClanParts.SideButton(label, () => Run.Watch(Join(button), "joining a team"), ButtonLook.Primary).Named("join team");
        button.Usable = !isOwn && !team.IsRequested;
        return button;
    }

    async Task Join(Button button)
    {
        if (Client.Models.MyTeam != null)
        {
            ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.Joining.FirstLeaveYourOwnTeam, button);
            return;
        }
        var failure = await ClanJoiningHandler.TryJoiningTeam(shownTeamId);
        if (failure != null) ClanErrorUtilities.ShowAnimatedError(failure, button);
    }
}
