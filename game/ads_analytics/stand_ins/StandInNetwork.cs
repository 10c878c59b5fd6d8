namespace Wemble.AdsAnalytics;

/// <summary>An ad network without a network: it loads for a moment, and shows the town's own films.</summary>
sealed class StandInNetwork(Run run, StandInSwitches switches)
{
    const double ErrorAfterSeconds = 2;

    readonly HashSet<string> loaded = [];
    readonly Random chance = new(run.Setup.Seed);

    public bool IsLoaded(string id) => loaded.Contains(id);

    public void Start(Action<bool> started) => Answer(switches.StartSeconds, () => started(!switches.StartFails));

    public void Load(string id, Action<bool> filled)
    {
        if (switches.NeverAnswers) return;
        bool fills = IsLoaded(id) || chance.NextDouble() < switches.FillRate;
        After(switches.LoadSeconds, () =>
        {
            if (fills) loaded.Add(id);
            Answer(0, () => filled(fills));
        });
    }

    /// <param name="ended">True: it was watched to its end.</param>
    public void Show(string id, bool isRewarded, Action opened, Action clicked, Action<bool> ended, Action<string> failed)
    {
        if (switches.NeverAnswers) return;
        if ((loaded.Remove(id) ? switches.ErrorBeforeOpening : "Nothing is in the cache") is { } refusal)
        {
            Answer(0, () => failed(refusal));
            return;
        }
        Answer(0, opened);
        var film = run.Get<Cinema>().Play(isRewarded, () => Answer(0, clicked), isWatched => Answer(0, () => ended(isWatched)));
        if (switches.ErrorAfterOpening is not { } error) return;
        After(ErrorAfterSeconds, () =>
        {
            if (film?.BreakOff() == true) Answer(0, () => failed(error));
        });
    }

    void Answer(double seconds, Action answer) => After(seconds, switches.AnswersTwice ? answer + answer : answer);

    void After(double seconds, Action next)
    {
        if (seconds <= 0) next();
        else run.Watch(Later(seconds, next), "an ad network's stand-in");
    }

    async Task Later(double seconds, Action next)
    {
        await Task.Delay(TimeSpan.FromSeconds(seconds), run.Clock);
        next();
    }
}
