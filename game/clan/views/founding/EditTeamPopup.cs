using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Lets the leader change the team. After it is closed, the teams' dialog opens again.</summary>
sealed class EditTeamPopup : ClanPopup
{
    public const string Path = "popups/clan-edit";

    Button confirm = null!;

    public Team Team { get; set; } = new();

    protected override Component Build()
    {
        var form = new TeamForm(Team);
        confirm = Button(LocalizationTerms.Clan.Tabs.Confirm, () => Run.Watch(Save(form.Draft), "editing the team"))
            .AtLeast(400).Named("save");
        return Sheet(LocalizationTerms.Clan.Tabs.EditTeam, form.Page(confirm));
    }

    async Task Save(TeamDraft draft)
    {
        var failure = await Waiting.For(() => Client.Teams.EditTeam(draft));
        if (failure != null) ClanErrorUtilities.ShowAnimatedError(failure, confirm);
        else if (!IsGone) CloseSelf();
    }

    public override void CloseSelf()
    {
        PlayCloseSFX();
        ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup();  // first removes all dialogs of the teams, also this one
    }
}
