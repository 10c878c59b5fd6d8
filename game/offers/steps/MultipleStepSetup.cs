using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

static class MultipleStepSetup
{
    const FeaturesType Feature = FeaturesType.MultipleStepOffer;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<MultipleStepSpecialOfferPopup>(MultipleStepSpecialOfferPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(Feature, new(MultipleStepSpecialOfferLogic.Seller, MultipleStepSpecialOfferLogic.Settle));
        run.Get<MapSockets>().StartIcons.Add(Feature, MakeIcon);
    }

    static Component MakeIcon() => Parts.Part(name: "offer-steps", new MapIcon("map-steps", MultipleStepSpecialOfferPopup.Request)
    {
        IsThere = () => MultipleStepSpecialOfferPref.IsActive && GameConfigRepository.IsShopActive,
        UpperText = MultipleStepSpecialOfferLogic.TimeLeft,
    });
}
