using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class ShopSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register(ShopBundlePopup.Path, o => o.Add(new ShopBundlePopup()));
        run.Get<MaxHeartLogic>().Register(FeaturesType.Subscription, SubscriptionMaxHeart.Make);
    }
}
