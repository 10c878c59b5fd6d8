using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;

namespace Wemble.Gifts;

static class WelcomeBackSetup
{
    const FeaturesType Me = FeaturesType.WelcomeBack;

    public static void Register(Run run) => run.Get<MapSockets>().Greeted.Add(Me, name =>
    {
        if (name == nameof(PopupName.Welcomeback)) WelcomeBackRewardData.CountGiven();
    });
}
