using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;

namespace Wemble.Gifts;

static class InstaHeartSetup
{
    const FeaturesType Me = FeaturesType.InstaHeart;

    public static void Register(Run run) => run.Get<MapSockets>().CornerIcons.Add(Me, InstaHeartIconView.MakeWhenDue);
}
