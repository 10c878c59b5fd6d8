using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

static class PackagesSetup
{
    const FeaturesType AllPackagesKey = FeaturesType.SpecialOffers, SpecialPackageKey = FeaturesType.SpecialOffer;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<StartingPackagePopup>(StartingPackagePopup.Path);
        templates.Register<RegularPackagePopup>(RegularPackagePopup.Path);
        templates.Register<SpecialPackagePopup>(SpecialPackagePopup.Path);
        templates.Register<OfferPanel>(OfferPanel.Path);

        var starter = run.Get<StartingPackage>();
        var regular = run.Get<RegularPackage>();
        var special = run.Get<SpecialPackage>();
        foreach (var package in (SpecialOffer[])[starter, regular, special])
            run.Get<ShopSockets>().Sellers.Add(AllPackagesKey, new(package.Seller, package.Settle));

        var map = run.Get<MapSockets>();
        map.Built.Add(AllPackagesKey, root => root.Add<SOController>());
        map.Entered.Add(AllPackagesKey, () => MetaContainer.SpecialOfferController!.CheckOffers());

        // These keys decide the order of the icons on the map.
        map.OfferIcons.Add(FeaturesType.StarterPack, () => OfferIcons.MakeStarter(starter));
        map.OfferIcons.Add(FeaturesType.RegularOffer, () => OfferIcons.Make(regular, "map-regular-offer"));
        map.OfferIcons.Add(SpecialPackageKey, () => OfferIcons.Make(special, "map-special-offer"));
    }
}
