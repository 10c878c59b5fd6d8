using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

static class PackagesSetup
{
    const FeaturesType Feature = FeaturesType.SpecialOffers;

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
        var sellers = run.Get<ShopSockets>().Sellers;
        sellers.Add(Feature, new(starter.Seller, starter.Settle));
        sellers.Add(Feature, new(regular.Seller, regular.Settle));
        sellers.Add(Feature, new(special.Seller, special.Settle));

        var map = run.Get<MapSockets>();
        map.Built.Add(Feature, root => root.Add<SOController>());
        map.Entered.Add(Feature, () => MetaContainer.SpecialOfferController!.CheckOffers());

        // The map orders its icons by feature, so each package is a feature of its own here.
        map.StartIcons.Add(FeaturesType.StarterPack, () => OfferIcons.MakeStarter(starter));
        map.StartIcons.Add(FeaturesType.RegularOffer, () => OfferIcons.Make(regular, "map-regular-offer"));
        map.StartIcons.Add(FeaturesType.SpecialOffer, () => OfferIcons.Make(special, "map-special-offer"));
    }
}
