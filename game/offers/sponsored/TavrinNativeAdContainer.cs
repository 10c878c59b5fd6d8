using Wemble.AdsAnalytics;
using Wemble.Online;

namespace Wemble.Offers;

/// <summary>The sponsor's offer that has an icon on the map.</summary>
public sealed class TavrinNativeAdContainer(Run run)
    : SponsoredOffer<TavrinNativeAdModel>(run, "TavrinNativeAd_LiveOps", "tavrin_native_ad_liveOps_event_id")
{
    public Picture? LoadedIcon => Pictures.FirstOrDefault();
    public Picture LoadedImage => Pictures[1];
    public Picture LoadedRewardIcon => Pictures[2];

    protected override void OpenWebPageAndReport(SinkAndSourceData gained)
    {
        if (Model.LinkUri == "") return;
        AdjustAnalytics.SendEvent(Model.AnalyticToken);
        AdjustEvents.Sponsor<SponsorHudClickEvent>(Event.LiveOpsId, gained);
        ServerWords.OpenWebPage(Model.LinkUri);
    }
}
