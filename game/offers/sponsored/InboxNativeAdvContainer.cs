using Wemble.AdsAnalytics;
using Wemble.Online;

namespace Wemble.Offers;

/// <summary>The offer below the day's tasks.</summary>
public sealed class InboxNativeAdvContainer(Run run)
    : SponsoredOffer<InboxNativeAdvModel>(run, "InboxNativeAdv_LiveOps", "inbox_native_adv_liveOps_event_id")
{
    public Picture BackGroundSprite => Pictures[0];

    protected override bool IsDue => base.IsDue && MainContainer.MetaInventory.LastLevel >= Model.MinLevel;

    protected override void Visited(SinkAndSourceData gained)
    {
        ServerWords.Visit(Model.LinkUrl);
        AdjustEvents.Sponsor<SponsorTaskBarClickEvent>(Event.LiveOpsId, gained);
    }
}
