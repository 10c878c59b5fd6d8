using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

static class InterstitialRemovalSetup
{
    const FeaturesType Me = FeaturesType.InterstitialRemoval;

    public static void Register(Run run)
    {
        var removal = run.Get<InterstitialRemovalController>();
        run.Get<Templates>().Register<InterstitialRemovalPopup>(InterstitialRemovalPopup.Path);
        run.Get<ShopSockets>().Sellers.Add(Me, new(InterstitialRemovalController.Seller, removal.Settle));
        var map = run.Get<MapSockets>();
        map.Entered.Add(Me, () =>
        {
            removal.RefreshConfig();
            MetaContainer.MetaPopupWrapper!.OnReadyToShowPopups += removal.TryToRequestPopup;
        });
        map.CornerIcons.Add(Me, () => Parts.Part("no-adverts", new MapIcon("map-no-adverts", removal.OpenPopup) { IsThere = removal.CanShow }));
    }
}
