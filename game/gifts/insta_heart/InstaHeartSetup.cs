using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Gifts;

static class InstaHeartSetup
{
    const FeaturesType Me = FeaturesType.InstaHeart;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InstaHeartPopup>(InstaHeartPopup.Path);
        run.Get<MaxHeartLogic>().Register(Me, () => new(Me, InstaHeartPref.VisitedInstaOnce, addedMaxHeart: 1));
        var map = run.Get<MapSockets>();
        map.Built.Add(Me, root => root.Add(new MaxHeartIncreaseHandler(Me)));
        map.CornerIcons.Add(Me, InstaHeartIconView.MakeWhenDue);
        map.SocialPageOffers.Add(Me, ShowPopupWhenDue);
    }

    /// <summary>Other ways to the game's page earn the heart too.</summary>
    static bool ShowPopupWhenDue()
    {
        if (!InstaHeartConfig.Current.IsOffered()) return false;
        InstaHeartPopup.Show();
        return true;
    }
}
