namespace Wemble.AdsAnalytics;

/// <summary>Waits by the run's clock, which goes on while game time stands still.</summary>
static class AdMediationTaskHelper
{
    const double CheckSeconds = .1, LongestSeconds = 3600;

    /// <summary>Ends as well when the limit is reached, and never fails.</summary>
    public static async Task WaitForConditionAsync(Func<bool> condition, CancellationToken limit)
    {
        while (!condition() && !limit.IsCancellationRequested)
            await Task.Delay(TimeSpan.FromSeconds(CheckSeconds), Run.Current.Clock, limit)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
    }

    public static Task WaitForConditionAsync(Func<bool> condition, double atMostSeconds) => Within(atMostSeconds, async limit =>
    {
        await WaitForConditionAsync(condition, limit);
        return true;
    });

    /// <returns>Null when the time is over, whatever the work says later.</returns>
    public static async Task<bool?> Within(double seconds, Func<CancellationToken, Task<bool>> work)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(Math.Clamp(seconds, 0, LongestSeconds)), Run.Current.Clock);
        try
        {
            bool result = await work(limit.Token).WaitAsync(limit.Token);
            return limit.IsCancellationRequested ? null : result;
        }
        catch (OperationCanceledException) { return null; }
    }
}
