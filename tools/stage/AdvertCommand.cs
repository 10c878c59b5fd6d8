using Wemble.AdsAnalytics;

namespace Wemble.Stage;

/// <summary>Plays one film through a network's own adapter, and prints what its caller hears.</summary>
static class AdvertCommand
{
    public static int Run(Options options)
    {
        if (!Enum.TryParse(options.Words.FirstOrDefault(), ignoreCase: true, out AdvertiseServices network) || network is AdvertiseServices.ADMOB or AdvertiseServices.None)
            return Program.Fail("Which? stage advert adivery|tapsell|chartboost|appodeal");
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        AdvertActs.SetSwitches(run, options);
        run.Get<Device>().IsOnline = true;
        run.Logged += Say;
        var adapter = run.Get<AdSdks>().WithoutMediation(network);
        bool? isRewarded = null;
        adapter.Initialize();
        run.Play(seconds: 1);
        adapter.RequestVideoAd(VideoAdType.Heart, () => Say("finished"));
        run.PlayUntil(() => adapter.IsVideoCached(VideoAdType.Heart), atMost: 5);
        adapter.ShowRewardVideoAd(VideoAdType.Heart, new(() => Say("open"), () => End("reward", true), () => End("close", false), error => End($"error {error}", false)));
        run.PlayUntil(() => isRewarded != null, atMost: 15);
        return isRewarded == true ? 0 : 1;

        void Say(string line) => Console.WriteLine($"{run.Clock.Real,5:0.0}  {line}");

        void End(string line, bool isEarned)
        {
            Say(line);
            isRewarded = isEarned;
        }
    }
}
