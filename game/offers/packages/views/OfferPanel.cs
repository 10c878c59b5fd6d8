using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>For developers: a list of all regular offers. A click opens the offer's dialog.</summary>
sealed class OfferPanel : BasePopup
{
    public const string Path = "popups/offer-panel";

    RegularPackage Regular => Run.Get<RegularPackage>();

    protected override Component Build() =>
        Panel(Look.Normal, "Offers", CloseSelf, Grid(4, Theme.Inner, Each(Regular.GetAllModels(), OfferButton))).Wide(1440);

    Button OfferButton(SOModel model) =>
        Button(model.id, () => Open(model), ButtonLook.Secondary).Size(320, 88).Named(model.id);

    /// <summary>Opens the offer's dialog. Its buy button gives the goods for free, because only developers see this panel.</summary>
    void Open(SOModel model)
    {
        CloseNow();
        var dialog = SOPopUp.Show(Regular, new(model, LocalTime.Now));
        dialog.OnBuy = () =>
        {
            var sale = SpecialOfferPurchaseManager.CreateFreeSale(SpecialOfferPurchaseManager.PurchaseOf(model));
            SpecialOfferPurchaseManager.PurchaseSuccess(sale, model);
            SpecialOfferPurchaseManager.ShowGift(sale);
        };
    }
}
