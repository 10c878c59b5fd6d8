namespace Wemble.AdsAnalytics;

/// <summary>
/// One advert. Its network may tell of it late, twice, in any order or not at all: it opens once, a film that was watched pays
/// once whatever was said before, and of its other endings only the first is told.
/// </summary>
sealed class AdShow(Run run, AdvertiseServices network, AdPlace place, Action? opened, Action<AdvertiseServices>? earned, Action? closed, Action<AdErrorType>? failed)
{
    bool hasEarned, hasEnded;

    public bool HasOpened { get; private set; }

    /// <summary>Nothing has been heard of it yet.</summary>
    public bool IsAwaited => !HasOpened && !hasEnded;

    public AdCallbacks Callbacks => new(Open, Earn, Close, Fail);

    /// <returns>Whether it has opened by then. One that opens later, or only says that it was watched, is heard all the same.</returns>
    public async Task<bool> OpensWithin(double seconds)
    {
        await AdMediationTaskHelper.WaitForConditionAsync(() => !IsAwaited, seconds);
        if (IsAwaited) Fail(AdErrorType.Unknown);
        return HasOpened;
    }

    void Open()
    {
        if (HasOpened) return;
        HasOpened = true;
        run.Note($"AdMediation: '{network}' opened '{place}' ad.");
        opened?.Invoke();
    }

    void Earn()
    {
        if (hasEarned) return;
        Open();
        (hasEarned, hasEnded) = (true, hasEnded || place.IsRewarded);
        run.Note(place.IsRewarded ? $"AdMediation: '{network}' rewarded for '{place}' ad." : $"AdMediation: '{network}' rewarded for ad '{place}'");
        earned?.Invoke(network);
    }

    void Close()
    {
        if (hasEnded) return;
        Open();
        hasEnded = true;
        closed?.Invoke();
    }

    public void Fail(AdErrorType error)
    {
        if (hasEnded) return;
        hasEnded = true;
        run.Note($"AdMediation: '{network}' failed to show ad '{place}'");
        failed?.Invoke(error);
    }
}
