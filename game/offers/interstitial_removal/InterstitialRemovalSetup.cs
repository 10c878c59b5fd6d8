using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

static class InterstitialRemovalSetup
{
    const FeaturesType Feature = FeaturesType.InterstitialRemoval;

    public static void Register(Run run)
    {
        var removal = run.Get<InterstitialRemovalController>();
        run.Get<Templates>().Register<InterstitialRemovalPopup>(InterstitialRemovalPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(Feature, new(InterstitialRemovalController.Seller, removal.Settle));
        var map = run.Get<MapSockets>();
        map.Entered.Add(Feature, () =>
        {
            removal.RefreshConfig();
            MetaContainer.MetaPopupWrapper!.OnReadyToShowPopups += removal.TryToRequestPopup;  // the wrapper is new each time
        });
        map.CornerIcons.Add(Feature, MakeIcon);

        Component MakeIcon() =>
            Parts.Part(name: "no-adverts", new MapIcon("map-no-adverts", removal.OpenPopup) { IsThere = removal.CanShow });
    }
}
