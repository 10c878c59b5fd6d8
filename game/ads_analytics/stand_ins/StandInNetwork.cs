namespace Wemble.AdsAnalytics;

/// <summary>
/// Behaves like an ad network, without any connection: it waits for a moment as if it loaded an advert, and shows one of the game's own
/// films. Its switches make it fail in the ways in which real networks fail.
/// </summary>
sealed class StandInNetwork(Run run, StandInSwitches switches)
{
    const double ErrorAfterSeconds = 2;

    /// <summary>The ids of the placements for which an advert is loaded.</summary>
    readonly HashSet<string> loadedIds = [];
    readonly Random random = new(run.Setup.Seed);

    public bool IsLoaded(string id) => loadedIds.Contains(id);

    /// <param name="started">Called with false if the start has failed.</param>
    public void Start(Action<bool> started) =>
        CallBack(() => started(!switches.StartFails), delaySeconds: switches.StartSeconds);

    /// <param name="finished">Called with true if an advert was loaded.</param>
    public void Load(string id, Action<bool> finished)
    {
        if (switches.NeverAnswers) return;
        bool isFilled = IsLoaded(id) || random.NextDouble() < switches.FillRate;
        CallAfter(switches.LoadSeconds, () =>
        {
            if (isFilled) loadedIds.Add(id);
            CallBack(() => finished(isFilled));
        });
    }

    /// <param name="ended">Called with true if the film was watched to its end.</param>
    public void Show(string id, bool isRewarded, Action opened, Action clicked, Action<bool> ended, Action<string> failed)
    {
        if (switches.NeverAnswers) return;
        bool wasLoaded = loadedIds.Remove(id);
        string? errorBeforeOpening = wasLoaded ? switches.ErrorBeforeOpening : "Nothing is in the cache";
        if (errorBeforeOpening != null)
        {
            CallBack(() => failed(errorBeforeOpening));
            return;
        }

        CallBack(opened);
        var film = run.Get<FilmPlayer>().Play(isRewarded,
            clicked: () => CallBack(clicked),
            ended: isWatched => CallBack(() => ended(isWatched)));

        string? errorAfterOpening = switches.ErrorAfterOpening;
        if (errorAfterOpening == null) return;
        CallAfter(ErrorAfterSeconds, () =>
        {
            bool wasRunning = film?.TryToEnd() == true;  // there is no film if adverts end at once in this run
            if (wasRunning) CallBack(() => failed(errorAfterOpening));
        });
    }

    /// <summary>Calls back once, or twice if a tester has switched that on, because some real networks call back twice.</summary>
    void CallBack(Action callback, double delaySeconds = 0) =>
        CallAfter(delaySeconds, switches.AnswersTwice ? callback + callback : callback);

    void CallAfter(double seconds, Action action)
    {
        if (seconds <= 0) action();
        else run.Watch(WaitAndCall(seconds, action), "an ad network's stand-in");
    }

    async Task WaitAndCall(double seconds, Action action)
    {
        await Task.Delay(TimeSpan.FromSeconds(seconds), run.Clock);
        action();
    }
}
