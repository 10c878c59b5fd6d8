namespace Wemble.AdsAnalytics;

/// <summary>Who waits for a placement's request and show. Each is told once.</summary>
sealed class PendingAd
{
    Action? opened, earned, closed;
    Action<AdErrorType>? failed;

    public Action? Finished { get; set; }

    public void Expect(AdCallbacks show) => (opened, earned, closed, failed) = show;

    public void Finish()
    {
        var finished = Finished;
        Finished = null;
        finished?.Invoke();
    }

    public void Open() => Interlocked.Exchange(ref opened, null)?.Invoke();
    public void Close() => Interlocked.Exchange(ref closed, null)?.Invoke();
    public void Fail(AdErrorType error) => Interlocked.Exchange(ref failed, null)?.Invoke(error);

    /// <summary>No close follows a reward.</summary>
    public void Earn()
    {
        closed = null;
        Interlocked.Exchange(ref earned, null)?.Invoke();
    }
}
