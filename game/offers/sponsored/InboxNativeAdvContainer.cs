using Wemble.AdsAnalytics;
using Wemble.Online;

namespace Wemble.Offers;

/// <summary>The sponsor's offer that is shown below the day's tasks.</summary>
public sealed class InboxNativeAdvContainer(Run run)
    : SponsoredOffer<InboxNativeAdvModel>(run, "InboxNativeAdv_LiveOps", "inbox_native_adv_liveOps_event_id")
{
    public Picture BackGroundSprite => Pictures[0];

    protected override bool IsAvailable => base.IsAvailable && MainContainer.MetaInventory.LastLevel >= Model.MinLevel;

    protected override void OpenWebPageAndReport(SinkAndSourceData gained)
    {
        ServerWords.OpenWebPage(Model.LinkUrl);
        AdjustEvents.Sponsor<SponsorTaskBarClickEvent>(Event.LiveOpsId, gained);
    }
}
