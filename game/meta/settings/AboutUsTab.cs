using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The page of the settings with the credits and the makers' other games.</summary>
sealed class AboutUsTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.AboutUs.Title;

    public override bool HasBadge
    {
        get => AppSettingPref.GetAboutUsNewNotifications();
        set => AppSettingPref.SetAboutUsTabNewNotifications(value);
    }

    public override Component Build() => Column(20,
        CheatTabButton.Logo(420),
        Speech(LocalizationTerms.Meta.Popup.Setting.AboutUs.Credits).Sized(32).Coloured(Theme.SoftInk).Wide(Width),
        Row(Theme.Inner,
            Button(LocalizationTerms.Meta.Popup.Setting.AboutUs.Creators, CreatorsPopup.ShowSoon, ButtonLook.Secondary)
                .Size(280, 96).Named("creators"),
            OtherGame(LocalizationTerms.Meta.Popup.Setting.OtherGames.FirstGameImage, Addresses.FirstOtherGameStoreLink),
            OtherGame(LocalizationTerms.Meta.Popup.Setting.OtherGames.SecondGameImage, Addresses.SecondOtherGameStoreLink)));

    static Button? OtherGame(string picture, string address) => address == ""
        ? null
        : WithLeaveSound(IconButton(picture, () => OpenAddress(address), ButtonLook.Slot, size: 104));
}
