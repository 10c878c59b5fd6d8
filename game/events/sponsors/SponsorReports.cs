using Wemble.AdsAnalytics;

namespace Wemble.Events;

static class SponsorReports
{
    public static void LetterViewed() => AdjustEvents.Sponsor<SponsorLetterViewEvent>();
    public static void LetterClicked(DynamicLetterModel letter) => AdjustEvents.Sponsor<SponsorLetterClickEvent>();
    public static void BillboardClicked() => AdjustEvents.Sponsor<SponsorBillboardClickEvent>();
}
