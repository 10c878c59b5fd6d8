namespace Wemble.Offers;

/// <summary>The dialog of the special package.</summary>
public sealed class SpecialPackagePopup : SOPopUp
{
    public const string Path = "popups/special-package";

    /// <summary>One of the two pictures shows a rake, so it is used only if the package contains rakes.</summary>
    string PictureName => Model.rakes > 0 ? "shop-bundle-5" : "shop-bundle-2";

    protected override Component Build() => MakeContent("ribbon-purple", "offer-niche-special", PictureName,
        Person("baker-crisp", 740).At(0, 1, 6, -50), Blinking("offer-lights", .6));
}
