using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Events;

static class SponsorReports
{
    public static RewardSource Letter => new(AnalyticsSourceSink.ItemTypeMisc, "DynamicLetter");

    public static void LetterViewed(LiveOpsDataModel<DynamicLetterModel> letter) => AdjustEvents.Sponsor<SponsorLetterViewEvent>(letter.LiveOpsId);
    public static void LetterClicked(LiveOpsDataModel<DynamicLetterModel> letter) =>
        AdjustEvents.Sponsor<SponsorLetterClickEvent>(letter.LiveOpsId, SinkAndSourceData.Of([new RewardItem(RewardType.Coin, letter.Data.CoinAmount)]));
    public static void BillboardClicked(int liveOpsId) => AdjustEvents.Sponsor<SponsorBillboardClickEvent>(liveOpsId);
}
