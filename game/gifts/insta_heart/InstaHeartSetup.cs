using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Gifts;

/// <summary>Adds the Insta heart: players who open the game's page can have one more heart from then on.</summary>
static class InstaHeartSetup
{
    const FeaturesType ThisFeature = FeaturesType.InstaHeart;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InstaHeartPopup>(InstaHeartPopup.Path);
        run.Get<MaxHeartLogic>().Register(ThisFeature, () => new(ThisFeature, InstaHeartPref.VisitedInstaOnce, addedMaxHeart: 1));
        var map = run.Get<MapSockets>();
        map.Built.Add(ThisFeature, root => root.Add(new MaxHeartIncreaseHandler(ThisFeature)));
        map.CornerIcons.Add(ThisFeature, InstaHeartIconView.MakeIfOffered);
        map.SocialPageOffers.Add(ThisFeature, ShowPopupIfOffered);
    }

    /// <summary>
    /// Called when the player opens the game's page elsewhere, for example in the settings. Shows the dialog if the player can still get
    /// the heart.
    /// </summary>
    static bool ShowPopupIfOffered()
    {
        if (!InstaHeartConfig.Current.IsOffered()) return false;
        InstaHeartPopup.Show();
        return true;
    }
}
