using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>While there is nothing to buy it says how coins are earned.</summary>
public sealed class ShopBundlePopup : MessagePopup
{
    public const string Path = "popups/shop-bundle";

    public static void ShowWithChecked(Action? onFinished, PurchasePageName purchasePageName) =>
        MainContainer.PopupManager.ShowDialog<ShopBundlePopup>(Path).OnClose = onFinished;

    public override bool AsksForCoins => true;

    protected override Component Build() => Notice(LocalizationTerms.General.Popup.NotEnoughCoin.Title, Parts.Icon("coin", 190),
        LocalizationTerms.General.Popup.NotEnoughCoin.Text, Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300));
}
