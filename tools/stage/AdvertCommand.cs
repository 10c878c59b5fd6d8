using Wemble.AdsAnalytics;

namespace Wemble.Stage;

/// <summary>
/// <c>stage advert NETWORK</c>: shows one rewarded video through the adapter of an advert network, and prints each callback of the adapter.
/// </summary>
static class AdvertCommand
{
    public static int Run(Options options)
    {
        bool isKnown = Enum.TryParse(options.Words.FirstOrDefault(), ignoreCase: true, out AdvertiseServices network);
        bool hasAdapter = network is not (AdvertiseServices.ADMOB or AdvertiseServices.None);  // the game has no code for AdMob
        if (!isKnown || !hasAdapter) return Program.Fail("Which? stage advert adivery|tapsell|chartboost|appodeal");
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        AdvertActs.SetStandInSwitches(run, options);
        run.Get<Device>().IsOnline = true;  // offline, some adapters load no video
        run.Logged += Print;
        var adapter = run.Get<AdSdks>().WithoutMediation(network);
        bool? isRewarded = null;  // null until the video has ended or failed
        adapter.Initialize();
        run.Play(seconds: 1);
        adapter.RequestVideoAd(VideoAdType.Heart, () => Print("finished"));  // the request has ended, with or without a video
        run.PlayUntil(() => adapter.IsVideoCached(VideoAdType.Heart), atMost: 5);
        adapter.ShowRewardVideoAd(VideoAdType.Heart, new(
            Opened: () => Print("open"),
            RewardedOrClicked: () => End("reward", hasReward: true),
            Closed: () => End("close", hasReward: false),  // only called if the player gets no reward
            Failed: error => End($"error {error}", hasReward: false)));
        run.PlayUntil(() => isRewarded != null, atMost: 15);
        return isRewarded == true ? 0 : 1;

        void Print(string line) => Console.WriteLine($"{run.Clock.Real,5:0.0}  {line}");

        void End(string line, bool hasReward)
        {
            Print(line);
            isRewarded = hasReward;
        }
    }
}
