/*
 * Queues callbacks from any thread until Drain calls them on its caller's thread; the semaphore
 * lets WaitForOne sleep until one arrives.
 */
using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>Brings the ends of async work back to the run's thread.</summary>
sealed class Posts(Run run) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> waiting = new();
    readonly SemaphoreSlim arrived = new(0);

    public override void Post(SendOrPostCallback d, object? state)
    {
        waiting.Enqueue((d, state));
        arrived.Release();
    }

    public override SynchronizationContext CreateCopy() => this;

    public void WaitForOne()
    {
        arrived.Wait();
        // Gives back the count that Wait took, because the post is still queued.
        arrived.Release();
    }

    public void Drain()
    {
        // Also runs posts that the work itself adds. If Report rethrows, the later ones stay
        // queued.
        while (waiting.TryDequeue(out var post))
        {
            arrived.Wait(0);
            try { post.Work(post.State); }
            catch (Exception e) { run.Report(e, "posted work"); }
        }
    }
}
