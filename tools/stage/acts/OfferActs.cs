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
        SODatabase.StartingOffer("").Expire();  // the regular offers only come when the starter pack is over
        Show(run, run.Get<RegularPackage>());
    }

    static void Show(Run run, SpecialOffer offer)
    {
        OpenMap(run);
        SOPopUp.Show(offer, offer.Activate()!);
    }

    /// <summary>The list of the regular offers in the developer options.</summary>
    [Act("offer-panel")]
    static void Panel(Run run)
    {
        OpenMap(run);
        new OffersOptions(run).DrawOffers();
    }

    /// <summary>The offer for the longest night of the year, which has several steps. The player has bought the first one.</summary>
    [Act("offer-steps")]
    static void Steps(Run run)
    {
        GoToTheLongestNightOffer(run);
        MultipleStepSpecialOfferPref.SetIsPurchased(MultipleStepSpecialOfferLogic.Steps[0].marketSku);
        OpenMap(run);
        MultipleStepSpecialOfferPopup.Request();
    }

    [Act("offer-icons", OpensDialog = false)]
    static void Icons(Run run)
    {
        GoToTheLongestNightOffer(run);
        OpenMap(run);
        run.Get<RegularPackage>().Init();  // the map only does this when the starter pack is over
        SpecialOffer[] offers = [run.Get<StartingPackage>(), run.Get<RegularPackage>(), run.Get<SpecialPackage>()];
        foreach (var offer in offers) offer.ShowIcon(offer.Activate()!);
    }

    /// <summary>The map with the icon of the parcel van, an offer of three packs that the player can buy one after the other.</summary>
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

    /// <summary>
    /// The subscription's dialog, which offers it for sale. With <c>--day N</c> the player has bought it, and it is day N of the
    /// subscription. With <c>--shop</c> the shop opens instead, where the subscription is a card.
    /// </summary>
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
        if (options.Has("shop")) ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaShopIcon);
        else SubscriptionCardPopup.Show();
    }

    /// <summary>
    /// The shop while the subscription and both passes are for sale: they share the first shelf. <c>--claim</c>: the player has the
    /// subscription and can claim today's gift.
    /// </summary>
    [Act("shop-three-cards", Samples = ["", "--claim"])]
    static void ThreeCards(Run run, Options options)
    {
        SeasonActs.Join(run);
        PassWeekActs.OpenMapDuringMiniPass(run);
        if (options.Has("claim")) SubscriptionLogic.Activate();
        ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaShopIcon);
    }

    /// <summary>Moves the clock to the middle of the offer for the longest night of the year.</summary>
    static void GoToTheLongestNightOffer(Run run)
    {
        run.Clock.Shift(MultipleStepCampaign.Current.Ends.AddDays(-3.5) - run.Clock.Now.DateTime);
        MainContainer.MetaInventory.LastLevel = 36;  // high enough for this offer
    }

    /// <summary>Opens the map, with a store that accepts every payment at once.</summary>
    static void OpenMap(Run run)
    {
        Acts.OpenMap(run);
        Till.Open();
    }
}
