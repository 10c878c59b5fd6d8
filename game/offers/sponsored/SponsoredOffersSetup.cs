using Wemble.Meta;

namespace Wemble.Offers;

static class SponsoredOffersSetup
{
    const FeaturesType Feature = FeaturesType.SponsoredOffers;

    public static void Register(Run run)
    {
        var offerOnMap = run.Get<TavrinNativeAdContainer>();
        var offerBelowTasks = run.Get<InboxNativeAdvContainer>();
        var map = run.Get<MapSockets>();
        run.Get<Templates>().Register<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path);
        map.Entered.Add(Feature, offerOnMap.Load);
        map.Entered.Add(Feature, offerBelowTasks.Load);
        map.CornerIcons.Add(Feature, () => TavrinNativeAdIcon.Make(offerOnMap));
        map.RowsBelowTasks.Add(Feature, () => InboxNativeAdvView.Make(offerBelowTasks));
    }
}
