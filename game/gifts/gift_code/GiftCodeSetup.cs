using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Gifts;

static class GiftCodeSetup
{
    const FeaturesType Me = FeaturesType.GiftCode;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<GiftCodePopup>(GiftCodePopup.Path);
        run.Get<MapSockets>().SettingsEntries.Add(Me, () =>
            GiftCodeRequest.IsPossible ? new("gift-code", LocalizationTerms.Meta.Popup.Setting.GiftCode, Open) : null);
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<GiftCodePopup>(GiftCodePopup.Path);
}
