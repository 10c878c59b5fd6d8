using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// Lets the player choose the logo and the colour of a badge. The badge isn't sent to the server here, but later with the form of the team.
/// </summary>
sealed class ClanTeamBadgePopup : ClanPopup
{
    public const string Path = "popups/clan-badge";

    TeamBadge badge;
    Action<TeamBadge> badgeConfirmed = _ => { };

    public void Setup(TeamBadge currentBadge, Action<TeamBadge> onConfirmed)
    {
        badge = currentBadge;
        badgeConfirmed = onConfirmed;
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.Title, Close,
        TeamAvatarImage.Make(320).Follows(() => badge),
        Stepper.Make("logo", Text(LocalizationTerms.Clan.Badge.Logo), 560, step => badge = badge.StepLogo(step)).Part,
        Stepper.Make("colour", Text(LocalizationTerms.Clan.Badge.Colour), 560, step => badge = badge.StepColour(step)).Part,
        Button(LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.SubmitButton, Confirm).AtLeast(400).Named("go on"));

    void Confirm()
    {
        badgeConfirmed(badge);
        Close();
    }
}
