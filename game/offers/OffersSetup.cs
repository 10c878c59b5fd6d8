namespace Wemble.Offers;

/// <summary>Registers all offers with the run.</summary>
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
