namespace Wemble.Shop;

/// <summary>Waits for an answer that a store gives by an event. One that comes when nobody waits is dropped.</summary>
sealed class Pending<T>(IStoreSdk store)
{
    TaskCompletionSource<T>? answer;

    /// <param name="silence">The result where the store stays silent.</param>
    public async Task<T> For(Action ask, T silence)
    {
        var mine = answer = new();
        try
        {
            ask();
            return await store.Await(mine.Task, silence);
        }
        finally
        {
            if (answer == mine) answer = null;
        }
    }

    public void Answer(T result)
    {
        var waiting = answer;
        answer = null;
        waiting?.SetResult(result);
    }
}
