using Wemble.Offers;
using Wemble.Shop;

namespace Wemble.Stage;

static class OfferActs
{
    [Act("starter-pack")]
    static void Starter(Run run) => Show(run, run.Get<StartingPackage>());

    [Act("special-offer")]
    static void Special(Run run) => Show(run, run.Get<SpecialPackage>());

    [Act("regular-offer")]
    static void Regular(Run run)
    {
        SODatabase.StartingOffer("").Expire();
        Show(run, run.Get<RegularPackage>());
    }

    static void Show(Run run, SpecialOffer offer)
    {
        OpenMap(run);
        SOPopUp.Show(offer, offer.Activate()!);
    }

    /// <summary>The developers' list of the regular offers.</summary>
    [Act("offer-panel")]
    static void Panel(Run run)
    {
        OpenMap(run);
        new OffersOptions(run).DrawOffers();
    }

    /// <summary>In its week, with the first step bought.</summary>
    [Act("offer-steps")]
    static void Steps(Run run)
    {
        GoToTheLongestNight(run);
        MultipleStepSpecialOfferPref.SetIsPurchased(MultipleStepSpecialOfferLogic.Steps[0].marketSku);
        OpenMap(run);
        MultipleStepSpecialOfferPopup.Request();
    }

    [Act("offer-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        GoToTheLongestNight(run);
        OpenMap(run);
        run.Get<RegularPackage>().Init();
        foreach (var offer in (SpecialOffer[])[run.Get<StartingPackage>(), run.Get<RegularPackage>(), run.Get<SpecialPackage>()]) offer.ShowIcon(offer.Activate()!);
    }

    [Act("parcel-van", OpensDialog = false)]
    static void Van(Run run)
    {
        Meta.StoryRehearsal.StartAt(Meta.StoryRehearsal.TheEnd);
        MainContainer.MetaInventory.LastLevel = 88;
        OpenMap(run);
    }

    [Act("no-adverts")]
    static void Removal(Run run)
    {
        MainContainer.MetaInventory.LastLevel = 36;
        OpenMap(run);
        run.Get<InterstitialRemovalController>().OpenPopup();
    }

    /// <summary>For sale; with <c>--day N</c> on that day of its running; with <c>--shop</c> on its shelf.</summary>
    [Act("subscription", Samples = ["", "--day 1", "--day 23", "--shop", "--shop --day 1", "--shop --day 2"])]
    static void Subscription(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 31;
        OpenMap(run);
        if (options.Has("day"))
        {
            SubscriptionLogic.Activate();
            run.Clock.Shift(TimeSpan.FromDays(options.Int("day", 1) - 1));
        }
        if (options.Has("shop")) ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaShopIcon);
        else SubscriptionCardPopup.Show();
    }

    /// <summary>The subscription and both passes share the first shelf; with <c>--claim</c> the card runs.</summary>
    [Act("shop-three-cards", Samples = ["", "--claim"])]
    static void ThreeCards(Run run, Options options)
    {
        SeasonActs.Join(run);
        PassWeekActs.OpenMapOn(run, DayOfWeek.Sunday, 18);
        if (options.Has("claim")) SubscriptionLogic.Activate();
        ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaShopIcon);
    }

    static void GoToTheLongestNight(Run run)
    {
        run.Clock.Shift(MultipleStepCampaign.Current.Ends.AddDays(-3.5) - run.Clock.Now.DateTime);
        MainContainer.MetaInventory.LastLevel = 36;
    }

    static void OpenMap(Run run)
    {
        Acts.OpenMap(run);
        Till.Open();
    }
}
