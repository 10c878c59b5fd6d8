using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Offers;

static class ProgressiveStartingOfferSetup
{
    const FeaturesType Feature = FeaturesType.ProgressiveStartingOffer;

    public static void Register(Run run)
    {
        var startingOffer = run.Get<ProgressiveStartingOfferLogic>();
        var map = run.Get<MapSockets>();
        map.Built.Add(Feature, _ => startingOffer.IsShown = false);
        map.Entered.Add(Feature, startingOffer.CheckForActivision);
        map.EndIcons.Add(Feature, () => ProgressiveOfferButton.Make("parcel-van", () => startingOffer.IsShown));
    }
}
