using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The page of the settings with the makers' mail address and web pages. Links without an address are left out.
/// </summary>
sealed class ContactUsTab : BaseTab
{
    const int MaxLinksWithGreeting = 3;

    public override string Title => LocalizationTerms.Meta.Popup.Setting.ContactUs.Title;

    public override bool HasContent => Addresses is not
    {
        SupportEmail: "", AboutWembleInstagramLink: "", TavrinInstagramLink: "", LinkedinLink: "", FacebookLink: "",
    };

    public override bool PlaysSoundAtEveryTap => true;

    public override bool HasBadge
    {
        get => AppSettingPref.GetContactUsNewNotifications();
        set => AppSettingPref.SetContactUsTabNewNotifications(value);
    }

    public override Component Build()
    {
        Button?[] links =
        [
            Link(
                "support", LocalizationTerms.Meta.Popup.Setting.ContactUs.SupportEmail, SupportMail.MailtoLink(Addresses.SupportEmail),
                Addresses.SupportEmail),
            Link("icon-share", LocalizationTerms.Meta.Popup.InstaHeartPopup.OurPage, Addresses.AboutWembleInstagramLink),
            Link("icon-share", LocalizationTerms.Meta.Popup.Setting.ContactUs.CompanyInstagram, Addresses.TavrinInstagramLink),
            Link("icon-share", LocalizationTerms.Meta.Popup.Setting.ContactUs.CompanyLinkedIn, Addresses.LinkedinLink),
            WithUsualSound(Link("icon-share", LocalizationTerms.Meta.Popup.Setting.ContactUs.Facebook, Addresses.FacebookLink)),
        ];
        bool hasRoomForGreeting = links.Count(link => link != null) <= MaxLinksWithGreeting;
        return Row(30,
            Figure("mr-stamp", 520, "talk").Wide(370),
            Column(
                hasRoomForGreeting ? Theme.Gap : 10,
                [hasRoomForGreeting ? Bubble(LocalizationTerms.Meta.Popup.Setting.ContactUs.Greeting, Tail.Start, 500) : null, .. links]));
    }

    /// <param name="readableAddress">Shown on the button, so that the player can also write to it from another device.</param>
    static Button? Link(string picture, string text, string address, string? readableAddress = null)
    {
        if (address == "") return null;
        var face = Row(18,
            Icon(picture, 66),
            Column(-6, Text(text).Sized(38), readableAddress == null ? null : Text(readableAddress).Sized(28)));
        var button = Button(face, () => OpenAddress(address, readableAddress), ButtonLook.Secondary);
        return WithLeaveSound(button).Wide(540).High(readableAddress == null ? 92 : 116);
    }

    static Button? WithUsualSound(Button? button)
    {
        button?.Sound = AudioLibrary.BUTTON_NORMAL;
        return button;
    }
}
