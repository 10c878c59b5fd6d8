using System.Net;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Wemble.AdsAnalytics;

/// <summary>The one way of all services' reports to the server. Until <see cref="Begin"/> they wait in memory, and none is stored or sent.</summary>
public sealed class ReportSender : IDisposable
{
    const string UsualPath = "/v1/api/reports/";
    const double UsualSeconds = 10, LongestSeconds = 300, AnswerSeconds = 30;

    readonly Run run;
    readonly Queue<Report> fresh = new();
    Outbox? outbox;
    Task lastWork = Task.CompletedTask;
    double dueAt, secondsAfterFailure;
    bool isSending;

    public ReportSender(Run run)
    {
        this.run = run;
        run.Get<EventJournal>().Added += e => Take(Report.Of(e, run.Clock.Utc));
        run.Get<ResourceJournal>().Added += e => Take(Report.Of(e, run.Clock.Utc));
    }

    /// <summary>How many lie in the outbox.</summary>
    public int Unsent { get; private set; }

    void Take(Report report)
    {
        if (outbox == null && fresh.Count == Outbox.Most) fresh.Dequeue();
        fresh.Enqueue(report);
    }

    /// <summary>The player has agreed, or needn't.</summary>
    internal void Begin()
    {
        outbox = new(run.Setup.Data, RandomNumberGenerator.GetHexString(32, lowercase: true));
        dueAt = run.Clock.Real + UsualSeconds;
    }

    internal void Frame()
    {
        if (fresh.Count > 0) run.Watch(Store(), "storing reports");
        bool isFull = Unsent >= Outbox.MostInABatch && secondsAfterFailure == 0;
        if (!isSending && Unsent > 0 && (isFull || run.Clock.Real >= dueAt)) run.Watch(Send(), "sending reports");
    }

    Task Store()
    {
        Report[] reports = [.. fresh];
        fresh.Clear();
        return Change(box => box.Add(reports));
    }

    async Task Send()
    {
        isSending = true;
        bool isDone = false;
        try
        {
            (string Json, long Last)? batch = null;
            await Change(box => batch = box.NextBatch());
            if (batch is not var (json, last) || !await Post(json)) return;
            isDone = await Change(box => box.RemoveUpTo(last));
        }
        finally
        {
            secondsAfterFailure = isDone ? 0 : Math.Clamp(2 * secondsAfterFailure, UsualSeconds, LongestSeconds);
            dueAt = run.Clock.Real + Math.Max(UsualSeconds, secondsAfterFailure);
            isSending = false;
        }
    }

    /// <returns>True when the batch need not be sent again: it was taken, or never will be.</returns>
    async Task<bool> Post(string json)
    {
        var address = ServerAddresses.Of(ServerAddresses.Current.Reports is { Length: > 0 } set ? set : UsualPath);
        if (!run.Get<Web>().IsReachable(address)) return false;
        try
        {
            await run.Get<Web>().PostJson(address, json, TimeSpan.FromSeconds(AnswerSeconds));
            return true;
        }
        catch (HttpRequestException e) when (e.StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.RequestEntityTooLarge)
        {
            run.Note($"A batch of reports was refused, and is dropped: {e.Message}");
            return true;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException) { return false; }
    }

    async Task<bool> Change(Action<Outbox> work)
    {
        try
        {
            Unsent = await InTurn(work);
            return true;
        }
        catch (SqliteException e)
        {
            run.Note($"The reports' file failed: {e.Message}");
            return false;
        }
    }

    /// <summary>One after another, off the run's thread. A simulated game does it at once: it must repeat to the frame.</summary>
    Task<int> InTurn(Action<Outbox> work)
    {
        if (!run.Setup.RealTime) return Task.FromResult(Do(work));
        var done = lastWork.ContinueWith(_ => Do(work), TaskScheduler.Default);
        lastWork = done;
        return done;
    }

    int Do(Action<Outbox> work)
    {
        try
        {
            work(outbox!);
            return outbox!.Count;
        }
        catch (SqliteException e)
        {
            outbox!.Recover(e);
            throw;
        }
    }

    /// <summary>What the last frame and the quitting have reported goes out with the next start.</summary>
    public void Dispose()
    {
        if (outbox == null) return;
        run.Watch(Store(), "storing reports");
        lastWork.ContinueWith(_ => outbox.Dispose(), default, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default).GetAwaiter().GetResult();
    }
}
