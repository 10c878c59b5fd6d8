namespace Wemble.Offers;

public sealed class SpecialPackagePopup : SOPopUp
{
    public const string Path = "popups/special-package";

    protected override Component Build() => Stand("ribbon-purple", "offer-niche-special", Model.rakes > 0 ? "shop-bundle-5" : "shop-bundle-2",  // a rake leans in the cart
        Person("baker-crisp", 740).At(0, 1, 6, -50), Blinking("offer-lights", .6));
}
