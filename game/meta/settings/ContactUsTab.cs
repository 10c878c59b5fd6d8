using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The makers' mail and pages, as far as they have some.</summary>
sealed class ContactUsTab : BaseTab
{
    const int MostBesideGreeting = 3;

    public override string Title => LocalizationTerms.Meta.Popup.Setting.ContactUs.Title;

    public override bool IsThere => Addresses is not { SupportEmail: "", AboutWembleInstagramLink: "", TavrinInstagramLink: "", LinkedinLink: "", TelegramLink: "", FacebookLink: "" };

    public override bool HasNews
    {
        get => AppSettingPref.GetContactUsNewNotifications();
        set => AppSettingPref.SetContactUsTabNewNotifications(value);
    }

    public override Component Build()
    {
        Button?[] links =
        [
            Link("support", LocalizationTerms.Meta.Popup.Setting.ContactUs.SupportEmail, SupportMail.Address(Addresses.SupportEmail), Addresses.SupportEmail),
            Link("share", LocalizationTerms.Meta.Popup.InstaHeartPopup.OurPage, Addresses.AboutWembleInstagramLink),
            Link("share", LocalizationTerms.Meta.Popup.Setting.ContactUs.CompanyInstagram, Addresses.TavrinInstagramLink),
            Link("share", LocalizationTerms.Meta.Popup.Setting.ContactUs.CompanyLinkedIn, Addresses.LinkedinLink),
            Link("share", LocalizationTerms.Meta.Popup.Setting.ContactUs.Telegram, Addresses.TelegramLink),
            Plain(Link("share", LocalizationTerms.Meta.Popup.Setting.ContactUs.Facebook, Addresses.FacebookLink)),
        ];
        bool hasRoom = links.Count(link => link != null) <= MostBesideGreeting;
        return Row(30,
            Figure("mr-stamp", 520, "talk").Wide(370),
            Column(hasRoom ? Theme.Gap : 10, [hasRoom ? Bubble(LocalizationTerms.Meta.Popup.Setting.ContactUs.Greeting, Tail.Start, 500) : null, .. links]));
    }

    static Button? Plain(Button? button)
    {
        button?.Sound = AudioLibrary.BUTTON_NORMAL;
        return button;
    }

    /// <param name="shown">Below the words, for whoever writes from elsewhere.</param>
    static Button? Link(string picture, string words, string address, string? shown = null) => address == "" ? null
        : Leading(Button(Row(18, Icon(picture == "share" ? "icon-share" : picture, 66),
                Column(-6, Text(words).Sized(38), shown == null ? null : Text(shown).Sized(28))),
            () => OpenAddress(address, shown), ButtonLook.Secondary)).Wide(540).High(shown == null ? 92 : 116);
}
