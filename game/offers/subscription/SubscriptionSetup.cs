using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Offers;

static class SubscriptionSetup
{
    const FeaturesType Me = FeaturesType.Subscription;

    public static void Register(Run run)
    {
        run.Get<MaxHeartLogic>().Register(Me, SubscriptionMaxHeart.Make);
        var map = run.Get<MapSockets>();
        map.Built.Add(Me, root => root.Add(new MaxHeartIncreaseHandler(Me)));
        map.CoinBadges.Add(Me, () => SubscriptionLogic.CanGetDailyReward() ? Kit.Badge(() => 1, size: 40).Named("subscription") : null);
    }
}
