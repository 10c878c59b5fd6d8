using Wemble.AdsAnalytics;

namespace Wemble.Tests.AdsAnalytics;

/// <summary>
/// Stands in for the libraries of two advert networks, and behaves as badly as they may: it fails, answers late, repeats an answer while
/// the next film runs, or doesn't answer at all. But only one film runs at a time, and its end is reported before the next one opens. Two
/// calls for the same placement bring only one film, if the first one hasn't opened yet.
/// </summary>
sealed class FickleLibrary(Run run, int seed) : IAdiverySdk, ITapsellSdk
{
    static readonly TimeSpan shortestFilm = TimeSpan.FromSeconds(15);

    readonly Random chance = new(seed);
    readonly HashSet<string> loaded = [], coming = [];
    bool isTelling;

    public event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;
    public event Action<string, bool>? RewardedClosed;
    public event Action<string, string>? Error;

    /// <summary>How often the game has asked for a film to be loaded or shown.</summary>
    public int Calls { get; private set; }

    /// <summary>How many films were watched to the end and reported as such to the game.</summary>
    public int Watched { get; private set; }

    /// <summary>Whether a film covers the game.</summary>
    public bool IsRunning { get; private set; }

    bool Happens(double probability) => chance.NextDouble() < probability;
    Task Wait(double maxSeconds) => Task.Delay(TimeSpan.FromSeconds(.1 + chance.NextDouble() * maxSeconds), run.Clock);

    /// <summary>Reports something to the game, but sometimes not at all, twice, or once more some seconds later.</summary>
    void Tell(Action report)
    {
        if (Happens(.1)) return;
        report();
        if (Happens(.2)) report();
        if (Happens(.2)) run.Watch(RepeatLater(), "the same news");

        async Task RepeatLater()
        {
            await Wait(6);
            report();
        }
    }

    async Task Load(Action succeeded, Action failed)
    {
        Calls++;
        await Wait(Happens(.2) ? 10 : 1);
        Tell(Happens(.8) ? succeeded : failed);
    }

    async Task Play(string id, Action opened, Action<bool> ended, Action<string> failed)
    {
        if (Happens(.1)) Tell(() => failed("It would not open."));
        await Wait(Happens(.3) ? 20 : 1);
        while (IsRunning || isTelling) await Wait(1);
        coming.Remove(id);
        if (Happens(.1)) return;
        IsRunning = isTelling = true;
        Tell(opened);
        await Task.Delay(shortestFilm, run.Clock);
        if (Happens(.3)) Tell(() => failed("No fill for the next one."));
        await Wait(15);
        IsRunning = false;
        if (Happens(.3)) await Wait(15);
        bool isWatched = Happens(.7);
        bool isTold = false;
        Tell(() =>
        {
            if (isWatched && !isTold) Watched++;
            isTold = true;
            ended(isWatched);
        });
        isTelling = false;
    }

    void IAdiverySdk.Configure(string appId) { }
    bool IAdiverySdk.IsLoaded(string id) => loaded.Contains(id);
    void IAdiverySdk.PrepareInterstitialAd(string id) => (InterstitialClicked + InterstitialClosed)?.Invoke(id);

    void IAdiverySdk.PrepareRewardedAd(string id) => run.Watch(Load(
        () =>
        {
            loaded.Add(id);
            Loaded?.Invoke(id);
        },
        () => Error?.Invoke(id, Happens(.5) ? "load failed" : "no fill")), "loading");

    void IAdiverySdk.Show(string id)
    {
        Calls++;
        loaded.Remove(id);
        if (coming.Add(id))
            run.Watch(Play(id, () => Shown?.Invoke(id), isWatched => RewardedClosed?.Invoke(id, isWatched),
                reason => Error?.Invoke(id, reason)), "a film");
    }

    void ITapsellSdk.Initialize(string appKey, Action<string> succeeded, Action<string> failed) => succeeded("Tapsell");
    void ITapsellSdk.SetGdprConsent(bool isGranted) { }

    void ITapsellSdk.Request(string zoneId, bool isRewarded, Action<TapsellAd> delivered, Action<string> failed) =>
        run.Watch(Load(() => delivered(new($"{Calls}", zoneId)), () => failed("no fill")), "loading");

    void ITapsellSdk.Show(TapsellAd ad, Action opened, Action? rewarded, Action closed, Action<string> failed)
    {
        Calls++;
        run.Watch(Play(ad.ResponseId, opened, isWatched => (!isWatched ? closed : Happens(.5) ? rewarded + closed : closed + rewarded)!(),
            failed), "a film");
    }
}
