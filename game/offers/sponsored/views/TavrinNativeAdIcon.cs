using Wemble.AdsAnalytics;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

/// <summary>The icon of the sponsor's offer on the map. It appears a moment after the map's other icons.</summary>
static class TavrinNativeAdIcon
{
    const double DelaySeconds = 1;

    public static Component Make(TavrinNativeAdContainer offer)
    {
        var clock = Run.Current.Clock;
        double appearsAt = clock.Time + DelaySeconds;
        Sprite? face = null;
        MapIcon icon = null!;
        icon = Part(name: "sponsor", new MapIcon("coin", Open) { Face = MakeFace, IsThere = IsThere });
        return icon;

        // The icon is hidden until the sponsor's picture is loaded. The coin is only used before that.
        Component MakeFace()
        {
            face = Icon(offer.LoadedIcon ?? Run.Current.Get<Pictures>().Of("coin"), MapIcon.Side);
            return face;
        }

        // Whether the icon is shown. Also replaces the coin when the sponsor's picture has been loaded.
        bool IsThere()
        {
            if (offer.IsOpen && face != null && face.Picture != offer.LoadedIcon) icon.Rebuild();
            return offer.IsOpen && clock.Time >= appearsAt;
        }

        void Open()
        {
            if (!offer.IsOpen) return;
            AdjustEvents.Sponsor<SponsorHudViewEvent>(offer.Event.LiveOpsId);
            MainContainer.PopupManager.ShowDialog<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path).Visited = icon.Refresh;
        }
    }
}
