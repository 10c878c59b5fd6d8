using Wemble.Host;

namespace Wemble.Offers;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OffersSetup
{
    public static void Register(Run run)
    {
        SponsoredOffersSetup.Register(run);
        SubscriptionSetup.Register(run);
    }
}
