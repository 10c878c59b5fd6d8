using Wemble.Meta;

namespace Wemble.Offers;

static class SponsoredOffersSetup
{
    const FeaturesType Me = FeaturesType.SponsoredOffers;

    public static void Register(Run run)
    {
        var (onMap, inInbox, map) = (run.Get<TavrinNativeAdContainer>(), run.Get<InboxNativeAdvContainer>(), run.Get<MapSockets>());
        run.Get<Templates>().Register<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path);
        map.Entered.Add(Me, onMap.Ask);
        map.Entered.Add(Me, inInbox.Ask);
        map.CornerIcons.Add(Me, () => TavrinNativeAdIcon.Make(onMap));
        map.TaskCards.Add(Me, () => InboxNativeAdvView.Make(inInbox));
    }
}
