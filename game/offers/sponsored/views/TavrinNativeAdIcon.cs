using Wemble.AdsAnalytics;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

static class TavrinNativeAdIcon
{
    public static Component Make(TavrinNativeAdContainer offer)
    {
        Sprite? face = null;
        MapIcon icon = null!;
        return icon = Part("sponsor", new MapIcon("coin", Open) { Face = () => face = Icon(offer.LoadedIcon ?? Run.Current.Get<Pictures>().Of("coin"), MapIcon.Side), IsThere = IsThere });

        // It may have been built before its picture came.
        bool IsThere()
        {
            if (offer.IsOpen && face != null && face.Picture != offer.LoadedIcon) icon.Rebuild();
            return offer.IsOpen;
        }

        void Open()
        {
            if (!offer.IsOpen) return;
            AdjustEvents.Sponsor<SponsorHudViewEvent>(offer.Event.LiveOpsId);
            MainContainer.PopupManager.ShowDialog<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path).Visited = icon.Refresh;
        }
    }
}
