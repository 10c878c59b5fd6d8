using Wemble.Meta;

namespace Wemble.Gifts;

static class GiftCodeSetup
{
    const FeaturesType ThisFeature = FeaturesType.GiftCode;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<GiftCodePopup>(GiftCodePopup.Path);
        run.Get<MapSockets>().SettingsEntries.Add(ThisFeature, () =>
            GiftCodeRequest.IsPossible ? new("gift-code", LocalizationTerms.Meta.Popup.Setting.GiftCode, Open) : null);
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<GiftCodePopup>(GiftCodePopup.Path);
}
