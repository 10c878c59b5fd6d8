using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Leads to the claw by way of the shop. It has no place on the map while the claw's own icon stands there.</summary>
static class LuckyClawMetaIcon
{
    public static MapIcon Make(LuckyClawLogic claw) => Parts.Part("claw-in-shop", new MapIcon("icon-claw", Open) { IsThere = () => claw.IsActive && claw.IsMetaActive() });

    static void Open()
    {
        ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaSpecialIcon);
        (MainContainer.PopupManager.Top as ShopBundlePopup)?.MoreButton();
    }
}
