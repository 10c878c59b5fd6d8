using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Foundation.FeaturesType;

namespace Wemble.Offers;

static class PackagesSetup
{
    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<StartingPackagePopup>(StartingPackagePopup.Path);
        templates.Register<RegularPackagePopup>(RegularPackagePopup.Path);
        templates.Register<SpecialPackagePopup>(SpecialPackagePopup.Path);
        templates.Register<OfferPanel>(OfferPanel.Path);

        // The feature "SpecialOffers" contains all three packages, and the feature "SpecialOffer" is only the special package. The class
        // SpecialOffer is the base class of all three.
        var starter = run.Get<StartingPackage>();
        var regular = run.Get<RegularPackage>();
        var special = run.Get<SpecialPackage>();
        foreach (var offer in (SpecialOffer[])[starter, regular, special])
            run.Get<ShopSockets>().Sellers.Add(SpecialOffers, new(offer.Seller, offer.Settle));

        var map = run.Get<MapSockets>();
        map.Built.Add(SpecialOffers, root => root.Add<SOController>());
        map.Entered.Add(SpecialOffers, () => MetaContainer.SpecialOfferController!.CheckOffers());
        map.OfferIcons.Add(StarterPack, () => OfferIcons.MakeStarter(starter));
        map.OfferIcons.Add(RegularOffer, () => OfferIcons.Make(regular, "map-regular-offer"));
        map.OfferIcons.Add(FeaturesType.SpecialOffer, () => OfferIcons.Make(special, "map-special-offer"));
    }
}
