using Wemble.Shop;

namespace Wemble.Offers;

public sealed class RegularPackagePopup : SOPopUp
{
    public const string Path = "popups/regular-package";

    /// <summary>It is there at once, without an entrance.</summary>
    protected override void OnCreated() { }

    protected override Component Build() => Stand("ribbon-turquoise", "offer-niche-regular", PictureOf(Model),
        Person("mrs-teaglass", 700).At(0, 1, 30, -50), Blinking("offer-lights", .6));

    /// <summary>Boosters look out of all but the purse.</summary>
    static string PictureOf(SOModel model) => model.packageValue switch
    {
        _ when Array.TrueForAll(model.Things(), thing => thing.IsForAWhile) => "offer-purse",
        <= 2 => "shop-bundle-1",
        <= 4 => "shop-bundle-2",
        5 => "shop-bundle-3",
        _ => "shop-bundle-4",
    };
}
