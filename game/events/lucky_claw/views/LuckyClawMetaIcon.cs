using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>
/// An icon for the map that opens the shop, in which the player finds the claw. Not used now, because the map has an icon that opens the
/// claw itself.
/// </summary>
static class LuckyClawMetaIcon
{
    public static MapIcon Make(LuckyClawLogic claw) => Parts.Part(name: "claw-in-shop", new MapIcon("icon-claw", Open)
    {
        IsThere = () => claw.IsActive && claw.IsMetaActive(),  // open today, and meant to be on the map
    });

    static void Open()
    {
        // Opens the shop, or the older one if the server says so.
        ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaSpecialIcon);

        // The shop shows the claw's card only after a tap on its "more" button. The older shop has no such button.
        (MainContainer.PopupManager.Top as ShopBundlePopup)?.MoreButton();
    }
}
