using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;

namespace Wemble.Gifts;

static class InstaHeartSetup
{
    const FeaturesType Me = FeaturesType.InstaHeart;

    public static void Register(Run run)
    {
        var map = run.Get<MapSockets>();
        map.CornerIcons.Add(Me, InstaHeartIconView.MakeWhenDue);
        map.SocialPageOffers.Add(Me, InstaHeartIconView.ShowPopupWhenDue);
    }
}
