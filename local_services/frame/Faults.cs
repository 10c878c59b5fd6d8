using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>
/// Simulates trouble with a server, for tests. The faults are added by code, or listed in faults.json in the server's data folder. They
/// can't be set by a request.
/// </summary>
public sealed class Faults(string? file)
{
    readonly List<Fault> faults = [];
    readonly Random random = new(1);
    DateTime lastWriteTime;

    public void Add(Fault fault)
    {
        lock (faults) faults.Add(fault);
    }

    public void Clear()
    {
        lock (faults) faults.Clear();
    }

    /// <summary>Answers a request. If a fault affects it, the answer is late, cut off, or replaced by an error.</summary>
    /// <exception cref="HttpRequestException">A fault simulates a broken connection.</exception>
    internal async Task<Reply> AnswerWithSimulatedFaults(
        Request request, Func<Task<Reply>> answer, TimeProvider clock, CancellationToken cancel)
    {
        var fault = TakeFault(request.Path);
        if (fault == null) return await answer();
        if (fault.IsNameUnknown) throw new HttpRequestException(HttpRequestError.NameResolutionError, "The name is not known.");
        if (fault.IsUnreachable) throw new HttpRequestException(HttpRequestError.ConnectionError, "The connection was refused.");
        var delay = fault.NeverAnswers ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(fault.LateSeconds);
        await Task.Delay(delay, clock, cancel);
        var reply = fault.Status == null
            ? await answer()
            : Reply.Of(new { message = "The server is in trouble." }, fault.Status.Value);
        if (fault.LosesReply) throw new HttpRequestException(HttpRequestError.ResponseEnded, "The connection broke.");
        if (fault.BytesPerSecond > 0)
        {
            double transferSeconds = (double)reply.Body.Length / fault.BytesPerSecond.Value;
            await Task.Delay(TimeSpan.FromSeconds(transferSeconds), clock, cancel);
        }
        return fault.IsCutInHalf ? reply with { Body = reply.Body[..(reply.Body.Length / 2)] } : reply;
    }

    /// <summary>Chooses the fault that the server simulates for this request, if any, and counts it.</summary>
    Fault? TakeFault(string path)
    {
        lock (faults)
        {
            ReadFileIfChanged();
            var fault = faults.Find(candidate =>
                !IsUsedUp(candidate) && Affects(candidate, path) && random.NextDouble() < candidate.Share);
            if (fault != null) fault.Times--;
            return fault;
        }
    }

    static bool IsUsedUp(Fault fault) => fault.Times <= 0;  // never if Times is null

    static bool Affects(Fault fault, string path)
    {
        string start = fault.Path.StartsWith('/') ? fault.Path : Routes.Api + fault.Path;
        return path.StartsWith(start, StringComparison.Ordinal);
    }

    void ReadFileIfChanged()
    {
        if (file == null || File.GetLastWriteTimeUtc(file) == lastWriteTime) return;

        bool isFirstReading = lastWriteTime == default;
        if (!isFirstReading) faults.Clear();  // the first reading keeps the faults that a test has added
        lastWriteTime = File.GetLastWriteTimeUtc(file);
        if (!File.Exists(file)) return;
        try { faults.AddRange(JsonSerializer.Deserialize<Fault[]>(File.ReadAllText(file), Json.Options) ?? []); }
        catch (Exception e) when (e is JsonException or IOException) { Console.Error.WriteLine($"{file} can't be read: {e.Message}"); }
    }
}
