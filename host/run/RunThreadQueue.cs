using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>
/// Collects callbacks from other threads, such as the continuations of async methods, and calls them on the run's thread.
/// </summary>
sealed class RunThreadQueue(Run run) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> waiting = new();

    /// <summary>Counts the waiting callbacks, so that a thread can sleep until there is one.</summary>
    readonly SemaphoreSlim waitingCount = new(0);

    public override void Post(SendOrPostCallback d, object? state)
    {
        waiting.Enqueue((d, state));
        waitingCount.Release();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Blocks until a callback is waiting. The callback stays in the queue.</summary>
    public void WaitForWork()
    {
        waitingCount.Wait();
        waitingCount.Release();  // Wait has reduced the count, but the callback is still in the queue
    }

    public void RunAll()
    {
        while (waiting.TryDequeue(out var next))
        {
            waitingCount.Wait(0);  // counts down without blocking, so that WaitForWork doesn't count this callback any more
            try { next.Callback(next.State); }
            catch (Exception e) { run.Report(e, "posted work"); }
        }
    }
}
