using System.Globalization;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The game's name and version, and whom it has to thank.</summary>
sealed class AboutUsTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.AboutUs.Title;

    public override bool HasNews
    {
        get => AppSettingPref.GetAboutUsNewNotifications();
        set => AppSettingPref.SetAboutUsTabNewNotifications(value);
    }

    public override Component Build() => Column(20,
        CheatTabButton.Logo(420),
        Speech(LocalizationTerms.Meta.Popup.Setting.AboutUs.Credits).Sized(32).Coloured(Theme.SoftInk).Wide(Width),
        Row(Theme.Inner,
            CopyLine(Version, BuildInfo.GetDefault().VersionLine(), 400),
            Button(LocalizationTerms.Meta.Popup.Setting.AboutUs.Creators, CreatorsPopup.ShowSoon, ButtonLook.Secondary).Size(280, 96).Named("creators"),
            OtherGame(LocalizationTerms.Meta.Popup.Setting.OtherGames.FirstGameImage, Addresses.FirstOtherGameStoreLink),
            OtherGame(LocalizationTerms.Meta.Popup.Setting.OtherGames.SecondGameImage, Addresses.SecondOtherGameStoreLink)));

    static Button? OtherGame(string picture, string address) => address == "" ? null : Leading(IconButton(picture, () => OpenAddress(address), ButtonLook.Slot, size: 104));

    static string Version =>
        PersianUtil.ToLocalizeNumbers(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.Setting.AboutUs.Version, BuildInfo.GetDefault().versionName));
}
