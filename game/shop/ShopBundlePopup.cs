using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>While there is nothing to buy it says how coins are earned.</summary>
public sealed class ShopBundlePopup : MessagePopup
{
    public const string Path = "popups/shop-bundle";

    public static void ShowWithChecked(Action? onFinished, PurchasePageName purchasePageName)
    {
        var shop = MainContainer.PopupManager.ShowDialog<ShopBundlePopup>(Path);
        (shop.OnClose, shop.isShort) = (onFinished, purchasePageName is not (PurchasePageName.MetaSpecialIcon or PurchasePageName.MetaShopIcon));
    }

    /// <summary>False: the player has only tapped the coins.</summary>
    bool isShort = true;

    public override bool AsksForCoins => true;

    protected override Component Build() => Notice(
        isShort ? LocalizationTerms.General.Popup.NotEnoughCoin.Title : LocalizationTerms.General.Popup.Coins.Title, Parts.Icon("coin", 190),
        isShort ? LocalizationTerms.General.Popup.NotEnoughCoin.Text : LocalizationTerms.General.Popup.Coins.Text,
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300));
}
