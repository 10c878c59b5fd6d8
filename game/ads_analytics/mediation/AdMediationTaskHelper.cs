namespace Wemble.AdsAnalytics;

/// <summary>Waits for ad networks. The waits use the run's clock, which also goes on while the game is paused.</summary>
static class AdMediationTaskHelper
{
    const double CheckSeconds = .1, MaxTimeoutSeconds = 3600;

    /// <summary>Waits until the condition is true or the wait is cancelled. Cancelling it doesn't throw.</summary>
    public static async Task WaitForConditionAsync(Func<bool> condition, CancellationToken cancellation)
    {
        while (!condition() && !cancellation.IsCancellationRequested)
            await Task.Delay(TimeSpan.FromSeconds(CheckSeconds), Run.Current.Clock, cancellation)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
    }

    /// <summary>Waits until the condition is true, but no longer than the given time.</summary>
    public static Task WaitForConditionAsync(Func<bool> condition, double maxSeconds) => WithTimeout(maxSeconds, async cancellation =>
    {
        await WaitForConditionAsync(condition, cancellation);
        return true;
    });

    /// <returns>The result of the work, or null if it wasn't done in time.</returns>
    public static async Task<bool?> WithTimeout(double seconds, Func<CancellationToken, Task<bool>> work)
    {
        // The time may come from a configuration. The timer throws if it is negative or far too long.
        var timeout = TimeSpan.FromSeconds(Math.Clamp(seconds, 0, MaxTimeoutSeconds));
        using var cancellation = new CancellationTokenSource(timeout, Run.Current.Clock);
        try
        {
            // The work should end when it is cancelled. If it doesn't, WaitAsync stops waiting for it.
            bool result = await work(cancellation.Token).WaitAsync(cancellation.Token);
            return cancellation.IsCancellationRequested ? null : result;  // some work ends with a result although it was cancelled
        }
        catch (OperationCanceledException) { return null; }
    }
}
