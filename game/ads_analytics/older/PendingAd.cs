namespace Wemble.AdsAnalytics;

/// <summary>
/// The callbacks for one placement's video: one for the request, and those for the show. The methods of this class call each at most once,
/// even if the network reports an event twice.
/// </summary>
sealed class PendingAd
{
    Action? opened, rewarded, closed;
    Action<AdErrorType>? failed;

    /// <summary>Called when the request for a video ends.</summary>
    public Action? RequestFinished { get; set; }

    /// <summary>Sets the callbacks for the next show.</summary>
    public void SetCallbacks(AdCallbacks callbacks) => (opened, rewarded, closed, failed) = callbacks;

    public void OnRequestFinished()
    {
        var callback = RequestFinished;
        RequestFinished = null;
        callback?.Invoke();
    }

    public void OnFailedToLoad(AdErrorType error)
    {
        OnRequestFinished();
        OnFailed(error);
    }

    // Exchange removes the callback before it is called, so that it can't be called again.
    public void OnOpened() => Interlocked.Exchange(ref opened, null)?.Invoke();
    public void OnClosed() => Interlocked.Exchange(ref closed, null)?.Invoke();
    public void OnFailed(AdErrorType error) => Interlocked.Exchange(ref failed, null)?.Invoke(error);

    public void OnRewarded()
    {
        closed = null;  // after a reward, the caller isn't told that the video was closed
        Interlocked.Exchange(ref rewarded, null)?.Invoke();
    }
}
