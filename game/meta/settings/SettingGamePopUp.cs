using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The older settings, with everything on one page: music and sound, the profile, and links to the makers. Links without an address are
/// left out. No button opens this dialog.
/// </summary>
public sealed class SettingGamePopUp : BasePopup
{
    public const string Path = "popups/setting-game";
    const string GiftCodePath = "popups/gift-code";
    const int MusicChangesForGiftCode = 6;
    const float Width = 1000, EntryWidth = 280;

    /// <summary>Counts the changes of the music switch. Opening the dialog counts as the first one.</summary>
    int musicChangeCount = 1;

    protected override bool HidesUnderOtherDialogs => true;

    static PopupManager Popups => MainContainer.PopupManager;
    static MetaSettingData Addresses => MetaSettingData.Current;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Title, CloseSelf,
        Row(Theme.Gap,
            SettingTab.Switch("music", LocalizationTerms.Meta.Popup.Setting.Music, AppSettingPref.GetMusic, OnMusicValueChange),
            SettingTab.Switch("sound", LocalizationTerms.Meta.Popup.Setting.Sound, AppSettingPref.GetSFX, AppSettingPref.SetSFX)).Fill(),
        Grid(3, Theme.Gap,
            Entry(LiveOps.TournamentAvaterConfig.Current.OwnPicture, LocalizationTerms.OlderSettings.Profile, ShowProfilePopup)
                .Named("profile"),
            Entry("support", LocalizationTerms.OlderSettings.Support, ShowSupport),
            Entry("info", LocalizationTerms.OlderSettings.Creators, CreatorsPopup.ShowSoon),
            Addresses.AboutWembleInstagramLink == ""
                ? null
                : Entry("heart", LocalizationTerms.Meta.Popup.InstaHeartPopup.OurPage, OpenInstagram),
            Addresses.TelegramLink == "" ? null : Entry("news", LocalizationTerms.Meta.Popup.Setting.ContactUs.Telegram, OpenTelegram),
            CheatTabButton.Logo(EntryWidth))).Wide(Width);

    static Button Entry(string picture, string name, Action open) => SettingTab.Entry(picture, name, open).Wide(EntryWidth);

    /// <summary>Sets the music. Switching it several times also opens the dialog for gift codes.</summary>
    void OnMusicValueChange(bool isOn)
    {
        AppSettingPref.SetMusic(isOn);
        musicChangeCount++;
        if (musicChangeCount % MusicChangesForGiftCode != 0) return;
        bool hasGiftCodeDialog = Run.Get<Templates>().Has(GiftCodePath);
        if (hasGiftCodeDialog) Popups.ShowDialog<BasePopup>(GiftCodePath);
    }

    void ShowProfilePopup()
    {
        Popups.RemoveDialog(this);
        Popups.ShowDialog<BasePopup>(LiveOps.ProfilePopup.Path);
    }

    /// <summary>Opens a mail to the support. On a computer without a mail program, a dialog shows the address instead.</summary>
    void ShowSupport()
    {
        string mailtoLink = SupportMail.MailtoLink(Addresses.SupportEmail);
        if (mailtoLink == "") ShowAddress();
        else Run.Get<Device>().Open(mailtoLink, ShowAddress);

        static void ShowAddress() => Popups.ShowDialog<SupportPopup>(SupportPopup.Path);
    }

    void OpenInstagram()
    {
        bool hasOpenedOffer = Run.Get<MapSockets>().SocialPageOffers.AnySaysYes();
        if (!hasOpenedOffer) ServerWords.OpenWebPage(Addresses.AboutWembleInstagramLink);
    }

    static void OpenTelegram() => AddressPopup.Open(Addresses.TelegramLink);
}
