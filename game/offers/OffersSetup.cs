namespace Wemble.Offers;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OffersSetup
{
    public static void Register(Run run)
    {
        InterstitialRemovalSetup.Register(run);
        MultipleStepSetup.Register(run);
        PackagesSetup.Register(run);
        ProgressiveStartingOfferSetup.Register(run);
        SponsoredOffersSetup.Register(run);
        SubscriptionSetup.Register(run);
        run.Get<DebugSockets>().Options.Add(FeaturesType.SpecialOffers, new OffersOptions(run));
    }
}
