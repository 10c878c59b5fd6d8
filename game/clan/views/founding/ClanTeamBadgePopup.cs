using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A logo and a colour to choose. Nothing is sent before the form is.</summary>
sealed class ClanTeamBadgePopup : ClanPopup
{
    public const string Path = "popups/clan-badge";

    TeamBadge badge;
    Action<TeamBadge> confirmed = _ => { };

    public void Setup(TeamBadge current, Action<TeamBadge> onAvatarConfirmation) => (badge, confirmed) = (current, onAvatarConfirmation);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.Title, Close,
        TeamAvatarImage.Make(320).Follows(() => badge),
        Stepper.Make("logo", Text(LocalizationTerms.Clan.Badge.Logo), 560, by => badge = badge.StepLogo(by)).Part,
        Stepper.Make("colour", Text(LocalizationTerms.Clan.Badge.Colour), 560, by => badge = badge.StepColour(by)).Part,
        Button(LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.SubmitButton, Confirm).AtLeast(400).Named("go on"));

    void Confirm()
    {
        confirmed(badge);
        Close();
    }
}
