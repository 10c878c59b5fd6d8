using System.Collections.Concurrent;

namespace Wemble.Host;

/// <summary>Brings the ends of async work back to the run's thread.</summary>
sealed class RunThreadQueue(Run run) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> waiting = new();
    readonly SemaphoreSlim arrived = new(0);

    public override void Post(SendOrPostCallback d, object? state)
    {
        waiting.Enqueue((d, state));
        arrived.Release();
    }

    public override SynchronizationContext CreateCopy() => this;

    public void WaitForWork()
    {
        arrived.Wait();
        arrived.Release();
    }

    public void RunAll()
    {
        while (waiting.TryDequeue(out var post))
        {
            arrived.Wait(0);
            try { post.Work(post.State); }
            catch (Exception e) { run.Report(e, "posted work"); }
        }
    }
}
