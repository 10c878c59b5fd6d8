using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Searches teams by a part of their name, or by their code. At first it lists teams with any name.</summary>
sealed class ClanSearchPopup : ClanPopup
{
    public const string Path = "popups/clan-search";

    Field? field;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build()
    {
        var refresher = ClanContentRefresher.Started(() => Client.Teams.RefreshSearchTeamResult(StringUtility.RemoveEmojis(field?.Text)));
        field = Field(900, "", LocalizationTerms.Clan.Find.Placeholder, _ =>
        {
            refresher.TryRefreshContent();
            field?.Activate();  // the player can type another name at once
        });
        return Panel(Look.Normal, LocalizationTerms.Clan.Buttons.JoinTeam.Title, Close,
            Row(Theme.Gap, field, Button(LocalizationTerms.Clan.Tabs.JoinTeam.SearchButton, refresher.TryRefreshContent,
                ButtonLook.Secondary).Size(260, 92).Named("search")),
            ClanList.Make(refresher, () => Client.Models.SearchTeamResult, (team, _) => ClanRowContent.OfTeam(team, withScore: true),
                height: 590, ClanList.TeamRowHeight, LocalizationTerms.Clan.Find.Nothing),
            Portrait.Legend()).Wide(ClanParts.MainWidth + 108).At(.5f, .5f, 0, 30);
    }

    protected override void Started() => Object.Later(0, () => field?.Activate());
}
