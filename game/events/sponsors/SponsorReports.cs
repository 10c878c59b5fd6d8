using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Events;

/// <summary>Reports what the player does with the sponsors' letters and billboards.</summary>
static class SponsorReports
{
    public static void LetterViewed(LiveOpsDataModel<DynamicLetterModel> letter) =>
        AdjustEvents.Sponsor<SponsorLetterViewEvent>(letter.LiveOpsId);

    public static void LetterClicked(LiveOpsDataModel<DynamicLetterModel> letter)
    {
        var coins = new RewardItem(RewardType.Coin, letter.Data.CoinAmount);
        AdjustEvents.Sponsor<SponsorLetterClickEvent>(letter.LiveOpsId, SinkAndSourceData.Of([coins]));
    }

    public static void BillboardClicked(int liveOpsId) => AdjustEvents.Sponsor<SponsorBillboardClickEvent>(liveOpsId);
}
