using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Passes;

static class OlderOfferSetup
{
    const FeaturesType Me = FeaturesType.OlderProgressiveOffer;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ProgressiveOfferPopup>(ProgressiveOfferPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(Me, new(ProgressiveOfferLogic.Seller, ProgressiveOfferLogic.Settle));
        run.Get<MapSockets>().Built.Add(Me, root => root.Add(new GardenPrize(() => ProgressiveOfferLogic.IsPrizeDue, ProgressiveOfferLogic.GivePrize)));
        run.Get<MapSockets>().LeftIcons.Add(Me, () => ProgressiveOfferLogic.TakeOwnWindow() ? ProgressiveOfferButton.Make("three packs") : null);
    }
}
