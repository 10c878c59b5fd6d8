using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Any team, and the way into it.</summary>
sealed class ClanTeamInfoPopup : TeamSheetPopup
{
    public const string Path = "popups/clan-team";

    string id = "";

    public static void Open(string id) => Show<ClanTeamInfoPopup>(Path).id = id;

    protected override Team? Team => Client.Models.TargetTeam;
    protected override Task<ClanFailureResponse?> Refresh() => Client.Teams.RefreshTargetTeam(id);

    protected override Button MakeButton(Team team)
    {
        bool isOwn = Client.Models.MyTeam?.ID == id;
        string words = isOwn ? LocalizationTerms.Clan.Error.Joining.ThisIsYourTeam
            : team.IsRequested ? LocalizationTerms.Clan.Shared.Joining.RequestSent : LocalizationTerms.Clan.Tabs.JoinTeam.Button;
        Button button = null!;
        button = ClanParts.SideButton(words, () => Run.Watch(Join(button), "joining a team"), ButtonLook.Primary).Named("join team");
        button.Usable = !isOwn && !team.IsRequested;
        return button;
    }

    async Task Join(Button button)
    {
        if (Client.Models.MyTeam != null) ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.Joining.FirstLeaveYourOwnTeam, button);
        else if (await ClanJoiningHandler.TryJoiningTeam(id) is { } failure) ClanErrorUtilities.ShowAnimatedError(failure, button);
    }
}
