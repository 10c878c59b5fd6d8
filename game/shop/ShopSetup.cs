using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Shop;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class ShopSetup
{
    public static void Register(Run run)
    {
        run.Get<CloudSockets>().KeysThatStay.Add(FeaturesType.Shop, OrderJournal.Key);
        run.Get<Templates>().Register<ShopBundlePopup>(ShopBundlePopup.Path);
        run.Get<Templates>().Register<HeartPopup>(HeartPopup.Path);
    }
}
