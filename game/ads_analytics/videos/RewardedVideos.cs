using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Films that end with a reward. There are none yet, so nothing offers them; a test can switch on films that are over at once.
/// </summary>
public sealed class RewardedVideos(Run run)
{
    public bool EndAtOnce { get; set; }

    /// <summary>The offer may be seen.</summary>
    public bool CanShowAd(VideoAdType place) => EndAtOnce;

    /// <summary>The player sees the offer.</summary>
    public void ReportReady(VideoAdType place) => Report("ready", place);

    public void RequestAndShowAdv(VideoAdType place, Action rewarded)
    {
        if (!CanShowAd(place)) return;
        rewarded();
        Report("complete", place);
    }

    void Report(string name, VideoAdType place) => run.Get<EventJournal>().Add(new("Film", name, $"{place}"));
}
