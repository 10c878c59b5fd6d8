using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Gifts;

static class WelcomeBackSetup
{
    const FeaturesType Me = FeaturesType.WelcomeBack;

    public static void Register(Run run) => run.Get<MapSockets>().Greeted.Add(Me, name =>
    {
        if (name == nameof(PopupName.Welcomeback)) WelcomeBackRewardData.CountGiven();
    });
}
