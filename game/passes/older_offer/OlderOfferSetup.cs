using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Registers the dialog of the three packs, and adds their callbacks to the map and the shop.</summary>
static class OlderOfferSetup
{
    const FeaturesType ThisFeature = FeaturesType.OlderProgressiveOffer;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ProgressiveOfferPopup>(ProgressiveOfferPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(ThisFeature, new(ProgressiveOfferLogic.Seller, ProgressiveOfferLogic.Settle));
        run.Get<MapSockets>().Built.Add(ThisFeature, AddToMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, MakeIcon);
    }

    static void AddToMap(SceneObject root) =>
        root.Add(new GardenPrize(isDue: () => ProgressiveOfferLogic.IsPrizeDue, give: ProgressiveOfferLogic.GivePrize));

    static MapIcon? MakeIcon()
    {
        bool canBuyPacks = ProgressiveOfferLogic.TryToPrepareSale();
        return canBuyPacks ? ProgressiveOfferButton.Make("three packs") : null;
    }
}
