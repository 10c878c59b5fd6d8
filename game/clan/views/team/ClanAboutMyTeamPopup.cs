using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Shows the player's own team, with a button to leave it.</summary>
sealed class ClanAboutMyTeamPopup : TeamSheetPopup
{
    public const string Path = "popups/clan-my-team";

    public static void Open() => Show<ClanAboutMyTeamPopup>(Path);

    protected override Team? Team => Client.Models.MyTeam;
    protected override Task<ClanFailureResponse?> Refresh() => Client.Teams.RefreshMyTeam();
    protected override string Format(string text) => ClanWords.WithoutEmojis(text);

    protected override Button MakeSideButton(Team team) =>
        ClanParts.SideButton(LocalizationTerms.Clan.Tabs.AboutMyTeam.LeftTeam, AskToLeave, ButtonLook.Danger).Named("leave");

    void AskToLeave() => Ask(LocalizationTerms.Clan.Tabs.LeaveTeamTitle, LocalizationTerms.Clan.Tabs.LeaveTeamMessage,
        () => Run.Watch(ClanJoiningHandler.Leave(), "leaving the team"));
}
