using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Offers;

static class ProgressiveStartingOfferSetup
{
    const FeaturesType Me = FeaturesType.ProgressiveStartingOffer;

    public static void Register(Run run)
    {
        var van = run.Get<ProgressiveStartingOfferLogic>();
        var map = run.Get<MapSockets>();
        map.Built.Add(Me, _ => van.IsShown = false);
        map.Entered.Add(Me, van.CheckForActivision);
        map.LeftIcons.Add(Me, () => ProgressiveOfferButton.Make("parcel-van", () => van.IsShown));
    }
}
