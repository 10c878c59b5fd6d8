using System.Net;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Collects the reports to all services, stores them in the <see cref="Outbox"/> and sends them to the server in batches. Until
/// <see cref="Begin"/> is called, they are only kept in memory.
/// </summary>
public sealed class ReportSender : IDisposable
{
    const string DefaultPath = "/v1/api/reports/";
    const double SecondsBetweenBatches = 10, MaxRetrySeconds = 300, RequestTimeoutSeconds = 30;

    readonly Run run;

    /// <summary>Reports that aren't in the outbox yet.</summary>
    readonly Queue<Report> newReports = new();

    /// <summary>Null until <see cref="Begin"/> is called.</summary>
    Outbox? outbox;
    Task lastOutboxTask = Task.CompletedTask;
    double nextSendTime;

    /// <summary>How long to wait before the next try. 0 unless the last batch has failed.</summary>
    double retrySeconds;
    bool isSending;

    public ReportSender(Run run)
    {
        this.run = run;
        run.Get<EventJournal>().Added += e => Add(Report.Of(e, run.Clock.Utc));
        run.Get<ResourceJournal>().Added += e => Add(Report.Of(e, run.Clock.Utc));
    }

    /// <summary>The number of reports in the outbox.</summary>
    public int UnsentCount { get; private set; }

    void Add(Report report)
    {
        // Before the player's consent, the memory is limited too: the oldest report is dropped.
        if (outbox == null && newReports.Count == Outbox.MaxReports) newReports.Dequeue();
        newReports.Enqueue(report);
    }

    /// <summary>Called when the player has agreed to the reports, or doesn't need to.</summary>
    internal void Begin()
    {
        string installationId = RandomNumberGenerator.GetHexString(32, lowercase: true);
        outbox = new(run.Setup.Data, installationId);
        nextSendTime = run.Clock.Real + SecondsBetweenBatches;
    }

    /// <summary>Called in each frame. Stores new reports, and sends a batch if it is time or if a full batch is waiting.</summary>
    internal void Frame()
    {
        if (newReports.Count > 0) run.Watch(StoreNewReports(), "storing reports");
        if (isSending || UnsentCount == 0) return;
        bool isFullBatchDue = UnsentCount >= Outbox.MaxReportsPerBatch && retrySeconds == 0;
        if (isFullBatchDue || run.Clock.Real >= nextSendTime) run.Watch(SendBatch(), "sending reports");
    }

    Task StoreNewReports()
    {
        Report[] reports = [.. newReports];
        newReports.Clear();
        return UseOutbox(box => box.Add(reports));
    }

    async Task SendBatch()
    {
        isSending = true;
        bool isDone = false;
        try
        {
            (string Json, long LastNumber)? batch = null;
            await UseOutbox(box => batch = box.NextBatch());
            if (batch == null) return;  // Frame() has checked that reports are waiting, so the outbox's file must have failed
            var (json, lastNumber) = batch.Value;
            if (!await Post(json)) return;
            isDone = await UseOutbox(box => box.RemoveUpTo(lastNumber));
        }
        finally
        {
            // After each failure in a row, wait twice as long.
            retrySeconds = isDone ? 0 : Math.Clamp(2 * retrySeconds, SecondsBetweenBatches, MaxRetrySeconds);
            nextSendTime = run.Clock.Real + Math.Max(SecondsBetweenBatches, retrySeconds);
            isSending = false;
        }
    }

    /// <returns>True if the batch can be deleted: the server has accepted it, or has refused it and would always do so.</returns>
    async Task<bool> Post(string json)
    {
        string? configuredAddress = ServerAddresses.Current.Reports;
        var address = ServerAddresses.Of(string.IsNullOrEmpty(configuredAddress) ? DefaultPath : configuredAddress);
        if (!run.Get<Web>().IsReachable(address)) return false;
        try
        {
            await run.Get<Web>().PostJson(address, json, TimeSpan.FromSeconds(RequestTimeoutSeconds));
            return true;
        }
        catch (HttpRequestException e) when (e.StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.RequestEntityTooLarge)
        {
            run.Note($"A batch of reports was refused, and is dropped: {e.Message}");
            return true;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException) { return false; }
    }

    /// <summary>Reads or changes the outbox, and then updates <see cref="UnsentCount"/>.</summary>
    /// <returns>False if the outbox's file has failed.</returns>
    async Task<bool> UseOutbox(Action<Outbox> work)
    {
        try
        {
            UnsentCount = await QueueOutboxWork(work);
            return true;
        }
        catch (SqliteException e)
        {
            run.Note($"The reports' file failed: {e.Message}");
            return false;
        }
    }

    /// <summary>
    /// Does the work on another thread, after all earlier work on the outbox is done. Simulated runs do it at once on their own thread, so
    /// that they can be repeated exactly.
    /// </summary>
    /// <returns>The number of reports that are in the outbox afterwards.</returns>
    Task<int> QueueOutboxWork(Action<Outbox> work)
    {
        if (!run.Setup.RealTime) return Task.FromResult(DoOutboxWork(work));
        var task = lastOutboxTask.ContinueWith(_ => DoOutboxWork(work), TaskScheduler.Default);
        lastOutboxTask = task;
        return task;
    }

    int DoOutboxWork(Action<Outbox> work)
    {
        try
        {
            work(outbox!);
            return outbox!.Count;
        }
        catch (SqliteException e)
        {
            outbox!.DeleteIfBroken(e);
            throw;
        }
    }

    /// <summary>Stores the reports of the last frame. They are sent after the next start of the game.</summary>
    public void Dispose()
    {
        if (outbox == null) return;
        run.Watch(StoreNewReports(), "storing reports");  // sets lastOutboxTask

        // Wait until the reports are stored. The outbox must also be closed if storing has failed.
        lastOutboxTask.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        outbox.Dispose();
    }
}
