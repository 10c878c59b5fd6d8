using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Gifts;

static class InstaHeartSetup
{
    const FeaturesType Me = FeaturesType.InstaHeart;

    public static void Register(Run run) => run.Get<MapSockets>().CornerIcons.Add(Me, InstaHeartIconView.MakeWhenDue);
}
