namespace Wemble.AdsAnalytics;

/// <summary>
/// One advert that is being shown. It passes the network's callbacks on to the game, and makes sure that the game gets each of them once.
/// Networks may call back late, twice, in any order or never. A watched video is rewarded once, even if the network has reported a failure
/// or an early end before.
/// </summary>
sealed class AdShow(Run run, AdvertiseServices network, AdPlace place,
    Action? opened, Action<AdvertiseServices>? rewardedOrClicked, Action? closed, Action<AdErrorType>? failed)
{
    bool isRewardedOrClicked;

    /// <summary>True after a reward, a closing or a failure. The game isn't told of any further closing or failure then.</summary>
    bool isEndHandled;

    public bool HasOpened { get; private set; }

    /// <summary>True until the network's first callback.</summary>
    public bool IsOpening => !HasOpened && !isEndHandled;

    public AdCallbacks Callbacks => new(OnOpened, OnRewardedOrClicked, OnClosed, OnFailed);

    /// <summary>
    /// Waits until the advert opens. If the network doesn't call back in time, the advert counts as failed, but the game is still told if
    /// it opens or brings a reward later.
    /// </summary>
    /// <returns>Whether the advert has opened.</returns>
    public async Task<bool> WaitUntilOpened(double maxSeconds)
    {
        await AdMediationTaskHelper.WaitForConditionAsync(() => !IsOpening, maxSeconds);
        if (IsOpening) OnFailed(AdErrorType.Unknown);
        return HasOpened;
    }

    void OnOpened()
    {
        if (HasOpened) return;
        HasOpened = true;
        run.Note($"AdMediation: '{network}' opened '{place}' ad.");
        opened?.Invoke();
    }

    /// <summary>Called when the player has earned the reward of a video, or has clicked on an advert that has no reward.</summary>
    void OnRewardedOrClicked()
    {
        if (isRewardedOrClicked) return;
        OnOpened();  // in case the network didn't report that the advert opened
        isRewardedOrClicked = true;
        if (place.IsRewarded) isEndHandled = true;  // after the reward, nothing happens when the player closes the video
        run.Note(RewardOrClickNote);
        rewardedOrClicked?.Invoke(network);
    }

    string RewardOrClickNote => place.IsRewarded
        ? $"AdMediation: '{network}' rewarded for '{place}' ad."
        : $"AdMediation: '{network}' rewarded for ad '{place}'";

    void OnClosed()
    {
        if (isEndHandled) return;
        OnOpened();
        isEndHandled = true;
        closed?.Invoke();
    }

    public void OnFailed(AdErrorType error)
    {
        if (isEndHandled) return;
        isEndHandled = true;
        run.Note($"AdMediation: '{network}' failed to show ad '{place}'");
        failed?.Invoke(error);
    }
}
