using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Offers;

static class ProgressiveStartingOfferSetup
{
    const FeaturesType Feature = FeaturesType.ProgressiveStartingOffer;

    public static void Register(Run run)
    {
        var van = run.Get<ProgressiveStartingOfferLogic>();
        var map = run.Get<MapSockets>();
        map.Built.Add(Feature, _ => van.IsShown = false);
        map.Entered.Add(Feature, van.CheckForActivision);
        map.LeftIcons.Add(Feature, () => ProgressiveOfferButton.Make("parcel-van", () => van.IsShown));
    }
}
