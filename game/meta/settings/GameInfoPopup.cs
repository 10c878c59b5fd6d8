using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Shows the game's version, which the player can copy into a mail to the support.</summary>
public sealed class GameInfoPopup : MessagePopup
{
    public const string Path = "popups/game-info";

    protected override Component Build()
    {
        string version = BuildInfo.GetDefault().VersionLine();
        string email = MetaSettingData.Current.SupportEmail;
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.GameInfo, CloseSelf,
            Logo(360),
            Heading(LocalizationTerms.General.GameInfo.BuildVersion),
            CopyLine(version, version, TextWidth),
            email == "" ? null : Button(
                LocalizationTerms.Meta.Popup.Setting.ContactUs.SupportEmail,
                () => AddressPopup.Open(SupportMail.MailtoLink(email), email),
                ButtonLook.Secondary));
    }
}
